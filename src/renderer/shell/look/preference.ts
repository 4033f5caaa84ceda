import { useSyncExternalStore } from 'react';

/** A look preference in a view: its value, which follows every change made in this window. */
export function usePreference<T extends string | number | boolean>(
  changedEvent: string,
  read: () => T,
): T {
  return useSyncExternalStore((onChange) => {
    window.addEventListener(changedEvent, onChange);
    return () => window.removeEventListener(changedEvent, onChange);
  }, read);
}
