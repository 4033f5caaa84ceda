import { onStoredElsewhere, readStored, writeStored } from '@renderer/store/preferences/storage';
import { windowStore } from '@renderer/store/stores';

const KEY = 'cv-roll-pins';

/** The tables that are kept at hand on this computer. */
export const usePins = windowStore(readPins);

onStoredElsewhere([KEY], () => usePins.setState(readPins(), true));

/** At the end of them. */
export const pin = (id: string): void =>
  change((pins) => [...pins.filter((one) => one !== id), id]);

export const togglePin = (id: string): void =>
  change((pins) => (pins.includes(id) ? pins.filter((one) => one !== id) : [...pins, id]));

function change(next: (pins: readonly string[]) => readonly string[]): void {
  const pins = next(usePins.getState());
  usePins.setState(pins, true);
  writeStored(KEY, pins);
}

function readPins(): readonly string[] {
  const stored = readStored<unknown>(KEY, []);
  return Array.isArray(stored) ? stored.filter((id) => typeof id === 'string') : [];
}
