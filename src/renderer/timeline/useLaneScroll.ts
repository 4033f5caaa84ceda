import { glide, useCtrlPan } from '@renderer/kit';
import { useOnNew } from '@renderer/kit/useOnNew';
import { MINUTES_PER_DAY } from '@shared/calendar/clock';
import { useLayoutEffect, useRef, useState } from 'react';
import { type ActBlock, type DayScale, type Lane, minuteToPx } from './laneLayout';
import { useDrawnPart } from './useDrawnPart';
import { useWordsInSight } from './useWordsInSight';

/** What is left free around an act that comes into view, in pixels. */
const MARGIN = 12;
const DAY_ROW_HEIGHT = 50;

/** Where the lanes are scrolled to. They open with the campaign clock in the middle. */
export function useLaneScroll(nowMin: number, scale: DayScale, headWidth: number, room: number) {
  const [scroller, setScroller] = useState<HTMLElement | null>(null);
  const { part, measure } = useDrawnPart(scroller);
  useWordsInSight(scroller, headWidth);
  useCtrlPan(scroller, (dx, dy) => scroller?.scrollBy(-dx, -dy));

  useLayoutEffect(() => {
    // The browser's own way there leaves an act under the column of names.
    const onFocus = ({ target }: FocusEvent) => {
      const act = target as HTMLElement;
      if (act.matches('.act:focus-visible')) {
        act.scrollIntoView({ block: 'nearest', inline: 'nearest' });
      }
    };
    scroller?.addEventListener('focusin', onFocus);
    return () => scroller?.removeEventListener('focusin', onFocus);
  }, [scroller]);

  const halfWidth = () => (scroller!.clientWidth - headWidth) / 2;
  const leftFor = (minute: number) => minuteToPx(minute, scale) - halfWidth();
  /** Where the lanes stand until somebody scrolls them away from now. */
  const atNow = useRef<number>(undefined);
  /** Now in the middle, or nearly: unless the days are wide, the view begins with a whole one. */
  const leftForNow = () => {
    atNow.current = leftFor(nowMin);
    const { pxPerDay } = scale;
    if (pxPerDay < halfWidth()) {
      const furthest = Math.floor((scroller!.scrollWidth - scroller!.clientWidth) / pxPerDay);
      atNow.current = Math.min(Math.round(atNow.current / pxPerDay), furthest) * pxPerDay;
    }
    return atNow.current;
  };
  /** The minute to bring into the middle, without a way there, once the lanes are drawn. */
  const middleMin = useRef<number | null>(nowMin);
  useLayoutEffect(() => {
    if (!scroller || middleMin.current === null) return;
    scroller.scrollLeft = middleMin.current === nowMin ? leftForNow() : leftFor(middleMin.current);
    middleMin.current = null;
    measure();
  });

  /** What is seen stays in its place when the lanes begin on another day. */
  const { firstDay, pxPerDay } = scale;
  const shownFrom = useRef(firstDay);
  useLayoutEffect(() => {
    if (scroller) scroller.scrollLeft += (shownFrom.current - firstDay) * pxPerDay;
    shownFrom.current = firstDay;
  }, [scroller, firstDay, pxPerDay]);

  const jumpToNow = () => scroller?.scrollTo({ left: leftForNow(), behavior: glide() });

  /** In a window that grows or shrinks, too, now stays in the middle. */
  useOnNew(room, () => {
    if (!scroller || atNow.current === undefined) return;
    const { scrollLeft, scrollWidth, clientWidth } = scroller;
    const isAtNow = Math.abs(scrollLeft - Math.min(atNow.current, scrollWidth - clientWidth)) < 1;
    if (isAtNow) scroller.scrollLeft = leftForNow();
  });

  /** Who sees the line of now still sees it when the clock has moved on. */
  useOnNew(nowMin, (before) => {
    if (!scroller || before === undefined) return;
    const isSeen = (minute: number) => {
      const left = minuteToPx(minute, scale) - scroller.scrollLeft;
      return left >= 0 && left < scroller.clientWidth - headWidth;
    };
    if (isSeen(before) && !isSeen(nowMin)) jumpToNow();
  });

  return {
    setScroller,
    part,
    jumpToNow,
    scrollDays: (days: number) => scroller?.scrollBy({ left: days * pxPerDay, behavior: glide() }),
    /** Brings an act into view: into what its own panel leaves of it. */
    reveal: ({ left, top, width, height }: Omit<ActBlock, 'act'>) => {
      if (!scroller) return;
      const { scrollLeft, scrollTop, clientWidth, clientHeight } = scroller;
      scroller.scrollTo({
        left: scrollShowing(left, width, scrollLeft, clientWidth - headWidth),
        top: scrollShowing(top, height, scrollTop, clientHeight - DAY_ROW_HEIGHT),
        behavior: glide(),
      });
    },
    /** To be called before the zoom changes: what is in the middle stays there. */
    keepMiddle: () => {
      if (!scroller) return;
      const day = firstDay + (scroller.scrollLeft + halfWidth()) / pxPerDay;
      middleMin.current = day * MINUTES_PER_DAY;
    },
  };
}

/** The least way to what begins there and is so long; of what is longer than the room, its beginning. */
function scrollShowing(start: number, length: number, scrolled: number, room: number): number {
  const first = start - MARGIN;
  const last = start + length + MARGIN - room;
  return Math.min(first, Math.max(scrolled, last));
}

/** An act that has just been selected comes into view, also when it has just been added. */
export function useInView(
  selection: { actId: string } | null,
  lanes: Lane[],
  reveal: ReturnType<typeof useLaneScroll>['reveal'],
): void {
  const boxOf = ({ top, blocks }: Lane) => {
    const block = blocks.find(({ act }) => act.id === selection?.actId);
    return block ? { ...block, top: top + block.top } : [];
  };
  // In a folded lane it has no box yet.
  const [box] = lanes.flatMap(boxOf);
  useOnNew(box ? selection : null, () => box && reveal(box));
}
