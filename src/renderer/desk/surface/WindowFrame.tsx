import { arriveIn } from '@renderer/kit/focus';
import { glide } from '@renderer/kit/motion';
import { memo, type PointerEvent, useEffect, useRef, useState } from 'react';
import type { DeskWindow } from '../arrangement/deskWindow';
import { inPixels, type Rect, type Size } from '../geometry/rect';
import { resizeEdgeAt } from '../geometry/resizeEdge';
import type { ResizeEdge } from '../geometry/snap';
import { dragWindow } from './dragWindow';
import { swipeFrom } from './pages';
import { useDesk, useDeskStore } from './useDesk';
import { makeBarSlots, WindowBar } from './WindowBar';
import { WindowBody } from './WindowBody';

/** What does something else with a press than to move the window. */
const CONTROLS =
  'button, input, select, textarea, a, label, [role="tab"], [contenteditable="true"]';

/** One window on the desk: where it lies, and what a press on its edges and its bar does. */
export const WindowFrame = memo(function WindowFrame({ window }: { window: DeskWindow }) {
  const { id, kind: key } = window;
  const desk = useDeskStore();
  const kind = desk.getState().kinds[key];
  const place = useRef<HTMLElement>(null);
  const [slots] = useState(makeBarSlots);
  const size = useDesk((s) => s.size)!;
  const dragged = useDesk((s) => (s.dragged?.id === id ? s.dragged : null));
  const level = useDesk((s) => (s.full?.id === id ? s.order.length : s.order.indexOf(id)) + 2);
  const fullTop = useDesk((s) => (s.full?.id === id ? s.full.top : null));
  const isActive = useDesk((s) => s.activeId === id);
  const hasArrived = useDesk((s) => s.arrivedId === id);
  const isFull = fullTop !== null;

  // After the page that it may have come with.
  useEffect(() => {
    if (!hasArrived) return;
    place.current!.scrollIntoView({ block: 'nearest', behavior: glide() });
    arriveIn(place.current!.querySelector('.dw-body')!);
    desk.setState({ arrivedId: null });
  }, [desk, hasArrived]);

  const edgeUnder = (event: PointerEvent): ResizeEdge | null => {
    if (isFull || !desk.getState().state.move || event.pointerType === 'touch') return null;
    const { left: x, top: y, width: w, height: h } = place.current!.getBoundingClientRect();
    return resizeEdgeAt(event.clientX, event.clientY, { x, y, w, h });
  };
  const onPointerMove = (event: PointerEvent) => {
    if (event.buttons > 0) return;
    const edge = edgeUnder(event);
    if (edge) place.current!.dataset.edge = edge;
    else delete place.current!.dataset.edge;
  };
  const onPress = (event: PointerEvent) => {
    const pressed = event.target as Element;
    if (!place.current!.contains(pressed)) return; // a menu that the window has opened
    desk.getState().bringToFront(id);
    desk.setState({ activeId: id });
    const area = place.current!.closest<HTMLElement>('.desk-scroll')!;
    const edge = edgeUnder(event);
    const isOnBar = pressed.closest('.dw-bar') && !pressed.closest(CONTROLS);
    if (edge) {
      event.preventDefault();
      event.stopPropagation();
    }
    if (event.pointerType === 'touch' && isOnBar && desk.getState().state.swipe) {
      swipeFrom(desk, event.nativeEvent);
    } else if (edge || (isOnBar && !isFull)) {
      dragWindow({ desk, area, held: window, edge: edge ?? undefined }, event.nativeEvent);
    }
  };

  const toggleFull = () => {
    const { scrollTop } = place.current!.closest('.desk-scroll')!;
    desk.setState({ full: isFull ? null : { id, top: scrollTop } });
    desk.getState().bringToFront(id);
  };

  const rect = isFull
    ? { x: 0, y: fullTop, w: size.w, h: size.h }
    : inPixels(dragged?.rect ?? window, size);
  return (
    <section
      ref={place}
      className="dw-place"
      aria-label={kind.title}
      data-lifted={(dragged && !dragged.isResized) || undefined}
      style={{ ...onWholePixels(rect), zIndex: level }}
      onPointerDownCapture={onPress}
      onPointerMove={onPointerMove}
    >
      <div className={`dw-win kind-${key}${isActive ? ' is-active' : ''}`}>
        <WindowBar window={window} slots={slots} isFull={isFull} onToggleFull={toggleFull} />
        <WindowBody window={window} slots={slots} />
      </div>
      {dragged?.isResized && <SizeBadge rect={dragged.rect} desk={size} />}
    </section>
  );
});

/** Windows that meet do so on the same pixel. */
function onWholePixels({ x, y, w, h }: Rect) {
  const [left, top] = [Math.round(x), Math.round(y)];
  const [width, height] = [Math.round(x + w) - left, Math.round(y + h) - top];
  return { transform: `translate(${left}px, ${top}px)`, width, height };
}

function SizeBadge({ rect, desk }: { rect: Rect; desk: Size }) {
  const { w, h } = inPixels(rect, desk);
  return (
    <output className="dw-size">
      {Math.round(w)} × {Math.round(h)}
    </output>
  );
}
