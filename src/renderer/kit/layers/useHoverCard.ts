import { useEffect, useRef, useState } from 'react';

/** How long the pointer rests before a card opens, and stays away before it closes. */
const OPEN_MS = 350;
const CLOSE_MS = 200;

/** Whether a card about something is open, and at which element: a moment after the pointer came or left. */
export function useHoverCard() {
  const [at, setAt] = useState<HTMLElement | null>(null);
  const timer = useRef(0);
  useEffect(() => () => clearTimeout(timer.current), []);

  const keep = () => clearTimeout(timer.current);
  const turnAfter = (ms: number, element: HTMLElement | null) => {
    keep();
    timer.current = window.setTimeout(() => setAt(element), ms);
  };
  const turn = (element: HTMLElement | null) => {
    keep();
    setAt(element);
  };
  return {
    at,
    show: (element: HTMLElement) => turnAfter(OPEN_MS, element),
    hide: () => turnAfter(CLOSE_MS, null),
    /** The pointer has come to the card itself. */
    keep,
    /** For a press: at once. */
    toggle: (element: HTMLElement) => turn(at ? null : element),
    close: () => turn(null),
  };
}
