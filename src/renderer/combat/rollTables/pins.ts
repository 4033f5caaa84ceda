import { readStored, writeStored } from '@renderer/store/preferences/storage';
import { useState } from 'react';

const KEY = 'cv-roll-pins';

/** The tables that are kept at hand on this computer. */
export function usePins() {
  const [pins, setPins] = useState(readPins);
  const change = (next: readonly string[]) => {
    setPins(next);
    writeStored(KEY, next);
  };
  return {
    pins,
    pin: (id: string) => change([...pins.filter((one) => one !== id), id]),
    toggle: (id: string) =>
      change(pins.includes(id) ? pins.filter((one) => one !== id) : [...pins, id]),
  };
}

function readPins(): readonly string[] {
  const stored = readStored<unknown>(KEY, []);
  return Array.isArray(stored) ? stored.filter((id) => typeof id === 'string') : [];
}
