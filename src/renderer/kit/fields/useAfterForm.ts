import { type RefObject, useLayoutEffect, useRef } from 'react';

/**
 * For a button that gives way to the form it opens. When it comes back it has the keyboard, so that
 * Enter opens the form for the next one; unless the game master has gone on elsewhere by then.
 */
export function useAfterForm(isOpen: boolean): RefObject<HTMLButtonElement | null> {
  const button = useRef<HTMLButtonElement>(null);
  const wasOpen = useRef(false);
  useLayoutEffect(() => {
    // The focus was lost with the form.
    if (wasOpen.current && document.activeElement === document.body) button.current?.focus();
    wasOpen.current = isOpen;
  }, [isOpen]);
  return button;
}
