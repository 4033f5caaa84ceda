import { useCtrlPan } from '@renderer/kit';
import { MINUTES_PER_DAY } from '@shared/calendar/clock';
import { useLayoutEffect, useRef, useState } from 'react';
import type { LaneSettings } from './laneLayout';
import { useDrawnPart } from './useDrawnPart';

/** Where the lanes are scrolled to. They open with the campaign clock in the middle. */
export function useLaneScroll(nowMin: number, { pxPerDay, headWidth }: LaneSettings) {
  const [scroller, setScroller] = useState<HTMLElement | null>(null);
  const { part, measure } = useDrawnPart(scroller);
  useCtrlPan(scroller, (dx, dy) => scroller?.scrollBy(-dx, -dy));

  const leftFor = (day: number) => day * pxPerDay - (scroller!.clientWidth - headWidth) / 2;
  /** The day to bring into the middle, without a way there, once the lanes are drawn. */
  const middleDay = useRef<number | null>(nowMin / MINUTES_PER_DAY);
  useLayoutEffect(() => {
    if (!scroller || middleDay.current === null) return;
    scroller.scrollLeft = leftFor(middleDay.current);
    middleDay.current = null;
    measure();
  });

  return {
    setScroller,
    part,
    jumpToNow: () =>
      scroller?.scrollTo({ left: leftFor(nowMin / MINUTES_PER_DAY), behavior: 'smooth' }),
    scrollDays: (days: number) => scroller?.scrollBy({ left: days * pxPerDay, behavior: 'smooth' }),
    /** To be called before the zoom changes: what is in the middle stays there. */
    keepMiddle: () => {
      if (scroller) middleDay.current = (scroller.scrollLeft - leftFor(0)) / pxPerDay;
    },
  };
}
