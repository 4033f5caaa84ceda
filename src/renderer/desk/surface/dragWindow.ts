import { clampWindow, type DeskWindow, withWindow } from '../arrangement/deskWindow';
import { MOST_PAGES, pageCount, pageInView, windowsOn } from '../arrangement/pages';
import { dockRect, dockZoneAt } from '../geometry/dock';
import { freeRectAt } from '../geometry/freeSpace';
import { inParts, inPixels, type Rect } from '../geometry/rect';
import { type ResizeEdge, snapMove, snapResize } from '../geometry/snap';
import type { DeskStore } from './useDesk';

/** How near the upper and lower edge the pointer scrolls the desk, and how far at a time. */
const SCROLLS_UP_PX = 8;
const SCROLLS_DOWN_PX = 24;
const SCROLL_PX = 24;
/** How near a side, and for how long, a window is held to be carried to the next page. */
const TURNS_PAGE_PX = 16;
const TURNS_PAGE_MS = 600;
/** A press that moves less than this was only a press. */
const STILL_PX = 3;

interface Drag {
  desk: DeskStore;
  /** The part of the desk that scrolls. */
  area: HTMLElement;
  held: DeskWindow;
  /** The edge that is dragged; without one the whole window moves. */
  edge?: ResizeEdge;
}

/**
 * Follows the pointer from a press on a window until it is let go. Meanwhile only this window is
 * drawn anew; the desk itself changes once, at the end. Esc puts the window back.
 */
export function dragWindow({ desk, area, held, edge }: Drag, press: PointerEvent): void {
  const { state, size } = desk.getState();
  if (!state.move || press.button !== 0 || !size) return;
  const bounds = area.getBoundingClientRect();
  const zoom = bounds.width / area.offsetWidth; // the text size zooms the page, not the pointer
  const scrolledFrom = area.scrollTop;
  const start = inPixels(held, size);
  let hasMoved = false;
  let target: Rect | null = null;
  let side = 0;
  let pageTimer = 0;
  let isCarried = false;

  const others = () =>
    windowsOn(desk.getState().state)
      .filter(({ id }) => id !== held.id)
      .map((other) => inPixels(other, size));

  const onMove = (event: PointerEvent) => {
    const px = (event.clientX - bounds.left) / zoom;
    const py = (event.clientY - bounds.top) / zoom;
    const travel = {
      x: (event.clientX - press.clientX) / zoom,
      y: (event.clientY - press.clientY) / zoom,
    };
    if (!hasMoved && Math.hypot(travel.x, travel.y) < STILL_PX) return;
    if (!hasMoved) area.setPointerCapture(press.pointerId); // also beyond the program's window
    hasMoved = true;
    if (py > size.h - SCROLLS_DOWN_PX) area.scrollTop += SCROLL_PX;
    else if (py < SCROLLS_UP_PX) area.scrollTop -= SCROLL_PX;
    travel.y += area.scrollTop - scrolledFrom;

    if (edge) {
      const resized = snapResize(start, edge, travel, others(), size, state.snap);
      draw(inParts(resized, size));
      return;
    }
    const moved = { ...start, x: start.x + travel.x, y: start.y + travel.y };
    const snapped = state.snap ? snapMove(moved, others(), size) : moved;
    draw(clampWindow(inParts(snapped, size)));
    watchSides(px);
    target = side === 0 ? targetAt(px, py) : null;
    desk.setState({ ghost: target });
  };

  const draw = (rect: Rect) =>
    desk.setState({ dragged: { id: held.id, rect, isResized: edge !== undefined } });

  /** The side of the desk under the pointer, or a free space that the window would fill. */
  const targetAt = (px: number, py: number): Rect | null => {
    const zone = dockZoneAt(px, py, size);
    if (zone) return { ...dockRect[zone], y: dockRect[zone].y + area.scrollTop / size.h };
    if (!state.snap) return null;
    const free = freeRectAt(px, py + area.scrollTop, others(), size);
    const isOther = free && (Math.abs(free.w - start.w) > 1 || Math.abs(free.h - start.h) > 1);
    return isOther ? inParts(free, size) : null;
  };

  /** Held at a side, the window goes on to the page there. */
  const watchSides = (px: number) => {
    const now = desk.getState().state;
    if (!now.swipe) return;
    const next = px < TURNS_PAGE_PX ? -1 : px > size.w - TURNS_PAGE_PX ? 1 : 0;
    if (next === side) return;
    side = next;
    clearTimeout(pageTimer);
    const page = pageInView(now) + side;
    if (side !== 0 && page >= 0 && page < MOST_PAGES) {
      pageTimer = window.setTimeout(() => {
        const { state, change } = desk.getState();
        const wins = withWindow(state.wins, held.id, { deskPage: page });
        change({ wins, page, pages: Math.max(pageCount(state), page + 1) });
        side = 0;
        isCarried = true;
      }, TURNS_PAGE_MS);
    }
  };

  const end = () => {
    clearTimeout(pageTimer);
    for (const [type, listener] of Object.entries(listeners)) {
      removeEventListener(type, listener as EventListener, true);
    }
    desk.setState({ dragged: null, ghost: null });
  };
  const onRelease = () => {
    const { dragged, updateWindow, popOut } = desk.getState();
    const rect = target ?? (dragged && isCarried ? wholeOnDesk(dragged.rect) : dragged?.rect);
    end();
    if (!rect) return;
    const middle = rect.x + rect.w / 2;
    if (target || edge || (middle >= 0 && middle <= 1)) {
      updateWindow(held.id, { ...rect });
      return;
    }
    // Off the desk: it opens in a window of its own, and comes back where it was.
    void popOut(held.id, true);
  };
  const putBack = () => {
    end();
    const now = desk.getState();
    if (windowsOn(now.state, pageInView(state)).some(({ id }) => id === held.id)) return;
    now.change({
      wins: withWindow(now.state.wins, held.id, { deskPage: held.deskPage }),
      page: state.page,
    });
  };
  const onKeyDown = (event: KeyboardEvent) => {
    if (event.key !== 'Escape') return;
    event.preventDefault();
    event.stopPropagation();
    putBack();
  };

  const listeners = {
    pointermove: onMove,
    pointerup: onRelease,
    pointercancel: putBack,
    keydown: onKeyDown,
  };
  for (const [type, listener] of Object.entries(listeners)) {
    addEventListener(type, listener as EventListener, true);
  }
}

/** Who holds a window at the side to turn the page wants all of it there. */
const wholeOnDesk = (rect: Rect): Rect => ({
  ...rect,
  x: Math.max(0, Math.min(rect.x, 1 - rect.w)),
});
