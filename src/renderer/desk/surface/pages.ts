import { pageCount, pageInView } from '../arrangement/pages';
import type { DeskStore } from './useDesk';

export function goToPage(desk: DeskStore, page: number): void {
  const { state, change } = desk.getState();
  const wanted = Math.max(0, Math.min(page, pageCount(state) - 1));
  if (state.swipe && wanted !== pageInView(state)) change({ page: wanted });
}

const SWIPE_PX = 50;

/** A press that goes on to the side turns the page. */
export function swipeFrom(desk: DeskStore, press: PointerEvent): void {
  const end = () => {
    removeEventListener('pointerup', onRelease, true);
    removeEventListener('pointercancel', end, true);
  };
  const onRelease = (event: PointerEvent) => {
    end();
    const dx = event.clientX - press.clientX;
    const dy = event.clientY - press.clientY;
    if (Math.abs(dx) <= SWIPE_PX || Math.abs(dx) <= 1.5 * Math.abs(dy)) return;
    goToPage(desk, pageInView(desk.getState().state) + (dx < 0 ? 1 : -1));
  };
  addEventListener('pointerup', onRelease, true);
  addEventListener('pointercancel', end, true);
}
