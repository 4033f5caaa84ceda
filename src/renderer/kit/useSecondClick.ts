import { type MouseEvent, useRef } from 'react';

const PRESSED = 'button, [role="button"], a[href]';

/**
 * For `onClickCapture` of a page whose parts come and go with each press: the second half of a double click
 * isn't meant for a button that has come up under the hand meanwhile.
 */
export function useSecondClick(): (event: MouseEvent) => void {
  const pressed = useRef<Element | null>(null);
  return (event) => {
    const on = (event.target as Element).closest(PRESSED);
    if (event.detail <= 1) pressed.current = on;
    else if (on && on !== pressed.current) {
      event.preventDefault();
      event.stopPropagation();
    }
  };
}
