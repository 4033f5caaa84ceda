import { useEffect, useRef } from 'react';

/**
 * Calls `onNew` when a new value is in the page, the first one included. An effect by itself would also
 * run whenever the board or the timeline is shown again, and move what was left in its place.
 */
export function useOnNew<Value>(value: Value, onNew: (before: Value | undefined) => void): void {
  const latest = useRef(onNew);
  latest.current = onNew;
  const known = useRef<Value>(undefined);
  useEffect(() => {
    const before = known.current;
    known.current = value;
    if (value !== before) latest.current(before);
  }, [value]);
}
