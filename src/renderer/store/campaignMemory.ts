import { create } from 'zustand';
import { readStored, writeStored } from './preferences/storage';
import { useWindow } from './useWindow';

interface CampaignMemory<Value> {
  get(): Value;
  set(value: Value): void;
  /** For components. */
  useValue(): Value;
}

/**
 * What belongs to a campaign and is kept on this computer beside it, such as a line that is half
 * written: it outlives the program, and each campaign has its own. Where it may go with the window,
 * `campaignStore` is enough.
 */
export function campaignMemory<Value>(key: string, start: Value): CampaignMemory<Value> {
  const values = new Map<string, Value>();
  const useVersion = create<{ version: number }>(() => ({ version: 0 }));
  const campaignNow = () => useWindow.getState().info?.folder ?? '';
  const get = () => {
    const campaign = campaignNow();
    const known = values.get(campaign);
    if (known !== undefined) return known;
    const value = readStored<Value | null>(`${key}.${campaign}`, null) ?? start;
    values.set(campaign, value);
    return value;
  };
  return {
    get,
    set(value) {
      const campaign = campaignNow();
      values.set(campaign, value);
      writeStored(`${key}.${campaign}`, value === start ? null : value);
      useVersion.setState(({ version }) => ({ version: version + 1 }));
    },
    useValue() {
      useVersion();
      return get();
    },
  };
}
