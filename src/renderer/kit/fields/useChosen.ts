import { type RefObject, useEffect, useRef } from 'react';

/**
 * Tells what was chosen in a slider or a colour field once the choosing is over. React's `onChange`
 * speaks all the while; the browser's own event only at the end.
 */
export function useChosen(onChosen: (value: string) => void): RefObject<HTMLInputElement | null> {
  const input = useRef<HTMLInputElement>(null);
  const latest = useRef(onChosen);
  latest.current = onChosen;
  useEffect(() => {
    const element = input.current!;
    const tell = () => latest.current(element.value);
    element.addEventListener('change', tell);
    return () => element.removeEventListener('change', tell);
  }, []);
  return input;
}
