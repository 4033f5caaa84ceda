import { watchView } from '@renderer/kit';
import { useLayoutEffect } from 'react';

/** In less room than this words would no longer fit their act, so they leave the view with it. */
const LEAST_PX = 150;

/**
 * Where an act begins before the view does, its words stand in the part of it that is seen. The flag of
 * now stands to the right of its line, as far as there is room.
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
    const unseen = scroller.scrollLeft - left;
    const isCut = unseen > 0 && unseen < width && width > LEAST_PX;
    const indent = isCut ? `${Math.min(unseen, width - LEAST_PX)}px` : '';
    if (words.style.paddingLeft !== indent) words.style.paddingLeft = indent;
  }
}

const boxOf = ({ style }: HTMLElement) =>
  [Number.parseFloat(style.left), Number.parseFloat(style.width)] as const;
