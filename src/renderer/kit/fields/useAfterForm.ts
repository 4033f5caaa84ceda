import { useRef } from 'react';

/**
 * Whether a button comes back after the form it opened. It then takes the keyboard, so that Enter
 * opens the form for the next one.
 */
export function useAfterForm(isOpen: boolean): boolean {
  const wasOpen = useRef(false);
  if (isOpen) wasOpen.current = true;
  return wasOpen.current;
}
