import { type RefObject, useLayoutEffect } from 'react';

/** How far from its end a list still counts as being there, in pixels. */
const NEAR_PX = 40;

/**
 * Opens a list that grows at its end, and stays there as long as nobody scrolls away from it. Its one
 * child holds what is scrolled.
 */
export function useStayAtEnd(list: RefObject<HTMLElement | null>, isGrowing: boolean): void {
  useLayoutEffect(() => {
    if (!isGrowing) return;
    const scroller = list.current!;
    let isAtEnd = true;
    const onScroll = () => {
      isAtEnd = scroller.scrollHeight - scroller.clientHeight - scroller.scrollTop < NEAR_PX;
    };
    const goToEnd = () => {
      if (isAtEnd) scroller.scrollTop = scroller.scrollHeight;
    };
    goToEnd();
    const sizes = new ResizeObserver(goToEnd);
    sizes.observe(scroller);
    sizes.observe(scroller.firstElementChild!);
    scroller.addEventListener('scroll', onScroll);
    return () => {
      sizes.disconnect();
      scroller.removeEventListener('scroll', onScroll);
    };
  }, [list, isGrowing]);
}
