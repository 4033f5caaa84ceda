import { useSyncExternalStore } from 'react';

/** A look preference in a view: its value, which follows every change, also those of other windows. */
export function usePreference<T extends string | number | boolean>(
  changedEvent: string,
  read: () => T,
): T {
  return useSyncExternalStore((onChange) => {
    const events = [changedEvent, 'storage'];
    for (const event of events) window.addEventListener(event, onChange);
    return () => {
      for (const event of events) window.removeEventListener(event, onChange);
    };
  }, read);
}
