import { campaignMemory } from '@renderer/store/campaignMemory';
import type { DeskKinds } from '../kinds/deskKind';
import type { DeskWindow } from './deskWindow';

/** By window: what it shows of a campaign. */
type Shown = Record<string, Record<string, unknown>>;

interface InCampaign {
  wins: Shown;
  layouts: Record<string, Shown>;
}

const NOTHING: InCampaign = { wins: {}, layouts: {} };

/**
 * The desk is the same for all campaigns, but the cards and notes that its windows have open belong to one:
 * they are kept beside it.
 */
const memory = campaignMemory('cv-desk-shown', NOTHING);

type Desk = { wins: DeskWindow[]; layouts: ReadonlyMap<string, DeskWindow[]> };

/** Keeps what is shown of this campaign; answers the desk without it. */
export function keepWithCampaign<Any extends Desk>(desk: Any, kinds: DeskKinds): Any {
  const parts = [...desk.layouts].map(([name, wins]) => [name, parted(wins, kinds)] as const);
  const { wins, shown } = parted(desk.wins, kinds);
  memory.set({
    wins: shown,
    layouts: Object.fromEntries(parts.map(([name, { shown }]) => [name, shown])),
  });
  return { ...desk, wins, layouts: new Map(parts.map(([name, { wins }]) => [name, wins])) };
}

/** The stored desk with what was shown of this campaign. Earlier versions kept that in the desk itself. */
export function shownOfCampaign<Any extends Desk>(desk: Any, kinds: DeskKinds): Any {
  const kept = memory.get();
  if (kept === NOTHING) return desk;
  const joined = (wins: DeskWindow[], shown: Shown = {}) =>
    parted(wins, kinds).wins.map((window) => ({ ...window, ...shown[window.id] }));
  return {
    ...desk,
    wins: joined(desk.wins, kept.wins),
    layouts: new Map(
      [...desk.layouts].map(([name, wins]) => [name, joined(wins, kept.layouts[name])]),
    ),
  };
}

function parted(all: DeskWindow[], kinds: DeskKinds): { wins: DeskWindow[]; shown: Shown } {
  const shown: Shown = {};
  const wins = all.map((window) => {
    const fields = kinds[window.kind].ofCampaign ?? [];
    const isOfCampaign = ([field]: [string, unknown]) => fields.includes(field);
    const entries = Object.entries(window);
    const own = entries.filter(isOfCampaign);
    if (own.length === 0) return window;
    shown[window.id] = Object.fromEntries(own);
    return Object.fromEntries(entries.filter((entry) => !isOfCampaign(entry))) as DeskWindow;
  });
  return { wins, shown };
}
