import { type MouseEvent, useRef } from 'react';

/**
 * Whoever opens something by a double click means one press: the second lands on whatever has come under
 * the pointer, and is none for it. Neither does it take the focus away from what is typed next.
 */
export function useOwnPresses() {
  const isPressed = useRef(false);
  const keepOut = (event: MouseEvent) => {
    if (!event.currentTarget.contains(event.target as Node)) return;
    if (event.detail < 2) isPressed.current = true;
    if (isPressed.current) return;
    event.preventDefault();
    event.stopPropagation();
  };
  return { onMouseDownCapture: keepOut, onClickCapture: keepOut };
}
