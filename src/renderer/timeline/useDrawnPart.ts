import { watchView } from '@renderer/kit';
import { useCallback, useLayoutEffect, useState } from 'react';

/** The part of a scrolled area that is drawn, in pixels from its upper left corner. */
export interface DrawnPart {
  left: number;
  right: number;
  top: number;
  bottom: number;
}

/** So much is drawn beyond the edges of the view, and it is drawn again after so long a way. */
const STEP = 240;

/** Narrower than this, a thing has no words that could move along. */
const LEAST_FOR_WORDS = 120;

/** Whether the left edge of the view may go through it, so that its words have to move along. */
export function isCut({ left, width }: { left: number; width: number }, part: DrawnPart): boolean {
  const isAtEdge = left < part.left + 2 * STEP && left + width > part.left + STEP;
  return width > LEAST_FOR_WORDS && isAtEdge;
}

/** What is in view, with a little around it. `measure` looks again at once, before the next picture. */
export function useDrawnPart(scroller: HTMLElement | null) {
  const [part, setPart] = useState<DrawnPart>({ left: 0, right: 0, top: 0, bottom: 0 });

  const measure = useCallback(() => {
    if (!scroller) return;
    const { scrollLeft, scrollTop, clientWidth, clientHeight } = scroller;
    const next = {
      left: before(scrollLeft),
      right: after(scrollLeft + clientWidth),
      top: before(scrollTop),
      bottom: after(scrollTop + clientHeight),
    };
    setPart((now) => (isSame(now, next) ? now : next));
  }, [scroller]);

  useLayoutEffect(() => {
    if (!scroller) return;
    measure();
    return watchView(scroller, measure);
  }, [scroller, measure]);

  return { part, measure };
}

const before = (px: number) => (Math.floor(px / STEP) - 1) * STEP;
const after = (px: number) => (Math.ceil(px / STEP) + 1) * STEP;

function isSame(a: DrawnPart, b: DrawnPart): boolean {
  return a.left === b.left && a.right === b.right && a.top === b.top && a.bottom === b.bottom;
}
