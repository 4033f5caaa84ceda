import { watchView } from '@renderer/kit';
import { useLayoutEffect } from 'react';

/** In less room than this words would no longer fit their act, so they leave the view with it. */
const LEAST_PX = 150;

/** Where an act begins before the view does, its words stand in the part of it that is seen. */
export function useWordsInSight(scroller: HTMLElement | null): void {
  // After each drawing: new acts may have come into view.
  useLayoutEffect(() => {
    if (scroller) keepWordsInSight(scroller);
  });
  useLayoutEffect(
    () => (scroller ? watchView(scroller, () => keepWordsInSight(scroller)) : undefined),
    [scroller],
  );
}

function keepWordsInSight(scroller: HTMLElement): void {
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
