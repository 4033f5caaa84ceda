import { glide } from '@renderer/kit/motion';
import { type PointerEvent, type RefObject, useEffect, useRef, useState } from 'react';

const LEAST_THUMB_PX = 32;
const STAYS_MS = 1200;
/** Within so much of the right edge, the pointer brings it up. */
const NEAR_PX = 22;

/** The scrollbar of the desk: thin, and only there while somebody scrolls or wants to. */
export function DeskScrollbar({ area }: { area: RefObject<HTMLElement | null> }) {
  const [thumb, setThumb] = useState<{ top: number; height: number } | null>(null);
  const [isScrolling, setScrolling] = useState(false);
  const [isNear, setNear] = useState(false);
  const [isDragged, setDragged] = useState(false);
  const timer = useRef(0);

  useEffect(() => {
    const scroller = area.current!;
    const measure = () => setThumb(thumbOf(scroller));
    const onScroll = () => {
      measure();
      setScrolling(true);
      clearTimeout(timer.current);
      timer.current = window.setTimeout(() => setScrolling(false), STAYS_MS);
    };
    const onMove = ({ clientX }: globalThis.PointerEvent) =>
      setNear(scroller.getBoundingClientRect().right - clientX < NEAR_PX);
    const onLeave = () => setNear(false);
    const observer = new ResizeObserver(measure);
    observer.observe(scroller);
    if (scroller.firstElementChild) observer.observe(scroller.firstElementChild);
    scroller.addEventListener('scroll', onScroll);
    scroller.parentElement!.addEventListener('pointermove', onMove);
    scroller.parentElement!.addEventListener('pointerleave', onLeave);
    return () => {
      clearTimeout(timer.current);
      observer.disconnect();
      scroller.removeEventListener('scroll', onScroll);
      scroller.parentElement?.removeEventListener('pointermove', onMove);
      scroller.parentElement?.removeEventListener('pointerleave', onLeave);
    };
  }, [area]);

  if (!thumb) return null;
  const onPress = (event: PointerEvent<HTMLDivElement>) => {
    if (event.button !== 0) return;
    const scroller = area.current!;
    const { clientHeight: shown, scrollHeight: all, scrollTop: from } = scroller;
    const pressedAt = event.clientY - event.currentTarget.getBoundingClientRect().top;
    if (pressedAt < thumb.top || pressedAt > thumb.top + thumb.height) {
      const way = pressedAt < thumb.top ? -1 : 1;
      scroller.scrollBy({ top: way * 0.9 * shown, behavior: glide() });
      return;
    }
    const bar = event.currentTarget;
    const ratio = (all - shown) / Math.max(1, shown - thumb.height);
    const startY = event.clientY;
    const onMove = ({ clientY }: globalThis.PointerEvent) => {
      scroller.scrollTop = from + (clientY - startY) * ratio;
    };
    bar.setPointerCapture(event.pointerId);
    setDragged(true);
    bar.addEventListener('pointermove', onMove);
    const end = () => {
      bar.removeEventListener('pointermove', onMove);
      setDragged(false);
    };
    bar.addEventListener('lostpointercapture', end, { once: true });
  };
  return (
    <div
      className="desk-scrollbar"
      aria-hidden="true"
      data-shown={isScrolling || isNear || isDragged || undefined}
      onPointerDown={onPress}
    >
      <i style={{ top: thumb.top, height: thumb.height }} />
    </div>
  );
}

/** None where nothing is to be scrolled. */
function thumbOf({
  clientHeight: shown,
  scrollHeight: all,
  scrollTop,
}: Pick<HTMLElement, 'clientHeight' | 'scrollHeight' | 'scrollTop'>) {
  if (all <= shown + 1) return null;
  const height = Math.max(LEAST_THUMB_PX, (shown * shown) / all);
  return { height, top: (scrollTop / (all - shown)) * (shown - height) };
}
