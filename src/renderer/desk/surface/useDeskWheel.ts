import { type RefObject, useEffect } from 'react';
import { useDeskStore } from './useDesk';

const LINE_PX = 16;

/**
 * The wheel works in the window that was pressed last. Over any other it scrolls the desk, so that no
 * map is zoomed by who only passes over it.
 */
export function useDeskWheel(area: RefObject<HTMLElement | null>): void {
  const desk = useDeskStore();
  useEffect(() => {
    const scroller = area.current!;
    const onWheel = (event: WheelEvent) => {
      const window = (event.target as Element).closest('.dw-win');
      if (!window || window.matches('.is-active')) return;
      event.preventDefault();
      event.stopPropagation();
      if (event.ctrlKey || desk.getState().full) return;
      const unit = event.deltaMode === WheelEvent.DOM_DELTA_LINE ? LINE_PX : 1;
      scroller.scrollBy({ top: event.deltaY * unit, behavior: 'instant' });
    };
    scroller.addEventListener('wheel', onWheel, { capture: true, passive: false });
    return () => scroller.removeEventListener('wheel', onWheel, { capture: true });
  }, [area, desk]);
}
