import { type RefObject, useEffect } from 'react';

/** A text that its window cuts off is told whole in a tooltip, unless it has one of its own. */
export function useCutTexts(area: RefObject<HTMLElement | null>): void {
  useEffect(() => {
    const desk = area.current!;
    const onPointerOver = ({ target }: PointerEvent) => {
      if (!(target instanceof HTMLElement)) return;
      const isOurs = target.dataset.cut !== undefined;
      if (target.title && !isOurs) return;
      const isCut =
        target.scrollWidth > target.clientWidth + 1 &&
        getComputedStyle(target).textOverflow === 'ellipsis';
      if (isCut) {
        target.title = target.textContent.trim();
        target.dataset.cut = '';
      } else if (isOurs) {
        target.removeAttribute('title');
        delete target.dataset.cut;
      }
    };
    desk.addEventListener('pointerover', onPointerOver);
    return () => desk.removeEventListener('pointerover', onPointerOver);
  }, [area]);
}
