import { watchView } from '@renderer/kit';
import { useLayoutEffect } from 'react';

/** In less room than this how an act stands no longer fits beside its name. */
const NARROW_PX = 140;
/** In less room than this not even its name does. */
const LEAST_PX = 90;
/** In less room than this neither does the name of a day. */
const DAY_PX = 105;
/** Before the words of a day begin. */
const DAY_PADDING = 9;

/**
 * Where an act begins before the view does, its words stand in the part of it that is seen, or vanish
 * where it is too narrow. The flag of now stands to the right of its line, as far as there is room.
 */
export function useWordsInSight(scroller: HTMLElement | null, headWidth: number): void {
  // After each drawing: new acts may have come into view.
  useLayoutEffect(() => {
    if (scroller) keepWordsInSight(scroller, headWidth);
  });
  useLayoutEffect(
    () => (scroller ? watchView(scroller, () => keepWordsInSight(scroller, headWidth)) : undefined),
    [scroller, headWidth],
  );
}

function keepWordsInSight(scroller: HTMLElement, headWidth: number): void {
  const flag = scroller.querySelector<HTMLElement>('.now-flag');
  if (flag) {
    const room = scroller.scrollLeft + scroller.clientWidth - headWidth - boxOf(flag)[0];
    flag.style.translate = room > 0 ? `min(0px, ${room}px - 100%)` : '';
  }
  for (const words of scroller.querySelectorAll<HTMLElement>('.act-text')) {
    const [left, width] = boxOf(words.parentElement!);
    const unseen = Math.max(0, scroller.scrollLeft - left);
    const indent = unseen > 0 ? `${Math.max(0, Math.min(unseen, width - LEAST_PX))}px` : '';
    if (words.style.paddingLeft !== indent) words.style.paddingLeft = indent;
    const seen = width - unseen;
    const room = !unseen || seen >= NARROW_PX ? '' : seen >= LEAST_PX ? 'name' : 'none';
    setRoom(words, room);
  }
  for (const day of scroller.querySelectorAll<HTMLElement>('.day')) {
    const [left, width] = boxOf(day);
    const unseen = scroller.scrollLeft - left;
    setRoom(day, unseen > DAY_PADDING && width - unseen < DAY_PX ? 'none' : '');
  }
}

function setRoom({ dataset }: HTMLElement, room: '' | 'name' | 'none'): void {
  if ((dataset.room ?? '') !== room) dataset.room = room;
}

const boxOf = ({ style }: HTMLElement) =>
  [Number.parseFloat(style.left), Number.parseFloat(style.width)] as const;
