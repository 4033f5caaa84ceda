import { type RefObject, useCallback, useEffect, useLayoutEffect, useState } from 'react';
import { watchView } from './watchView';

/** Rows are drawn and left out so many at a time, and as many stand ready beyond the view. */
const STEP = 10;

/**
 * Which rows of a list have to be drawn: those in view. Whatever is around the list scrolls. `tops` tells
 * where each of them begins, and the last one ends, unless all are alike.
 */
export function useRowsInView(
  list: RefObject<HTMLElement | null>,
  count: number,
  tops?: readonly number[],
): { from: number; to: number } {
  const [drawn, setDrawn] = useState({ from: 0, to: STEP });

  const measure = useCallback(() => {
    const { top, height } = list.current!.getBoundingClientRect();
    if (height === 0) return; // its screen is hidden
    const view = scrollerOf(list.current!).getBoundingClientRect();
    /** The row at that height of the window, whatever the zoom. */
    const rowAt = (y: number) => {
      const share = Math.min(Math.max(0, (y - top) / height), 1);
      if (!tops) return share * count;
      const below = tops.findIndex((rowTop) => rowTop > share * tops.at(-1)!);
      return below < 0 ? count : below - 1;
    };
    const from = Math.max(0, Math.floor(rowAt(view.top) / STEP) - 1) * STEP;
    const to = (Math.ceil(rowAt(view.bottom) / STEP) + 1) * STEP;
    setDrawn((now) => (now.from === from && now.to === to ? now : { from, to }));
  }, [list, count, tops]);

  // What stands above the list may have changed with any render.
  useLayoutEffect(measure);
  useEffect(() => watchView(scrollerOf(list.current!), measure), [list, measure]);
  return drawn;
}

function scrollerOf(element: HTMLElement): HTMLElement {
  const parent = element.parentElement;
  if (!parent) return document.documentElement;
  return /auto|scroll/.test(getComputedStyle(parent).overflowY) ? parent : scrollerOf(parent);
}
