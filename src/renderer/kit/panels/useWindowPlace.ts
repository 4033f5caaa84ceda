import { readStored, writeStored } from '@renderer/store/preferences/storage';
import { type CSSProperties, type PointerEvent, useRef, useState } from 'react';

interface Place {
  left: number;
  top: number;
}

/** So much of it always stays in view. */
const BAR_PX = 40;

/**
 * Lets a small window be dragged about in what it lies in, and keeps its place on this computer. Its
 * styles put it where `--left` and `--top` say, as far as there is room.
 */
export function useWindowPlace(key: string) {
  const [place, setPlace] = useState(() => readPlace(key));
  const grip = useRef<{ x: number; y: number } | null>(null);

  const release = () => {
    if (!grip.current) return;
    grip.current = null;
    if (place) writeStored(key, place);
  };
  const bar = {
    onPointerDown(event: PointerEvent<HTMLElement>) {
      if (event.button !== 0 || (event.target as Element).closest('button')) return;
      event.currentTarget.setPointerCapture(event.pointerId);
      const { offsetLeft, offsetTop } = windowOf(event);
      grip.current = { x: event.clientX - offsetLeft, y: event.clientY - offsetTop };
    },
    onPointerMove(event: PointerEvent<HTMLElement>) {
      if (!grip.current) return;
      const { offsetWidth, offsetParent } = windowOf(event);
      const { clientWidth, clientHeight } = offsetParent!;
      setPlace({
        left: within(event.clientX - grip.current.x, clientWidth - offsetWidth),
        top: within(event.clientY - grip.current.y, clientHeight - BAR_PX),
      });
    },
    onPointerUp: release,
    onPointerCancel: release,
  };
  const style =
    place && ({ '--left': `${place.left}px`, '--top': `${place.top}px` } as CSSProperties);
  return { style: style ?? undefined, bar };
}

const windowOf = ({ currentTarget }: PointerEvent<HTMLElement>): HTMLElement =>
  currentTarget.parentElement!;

const within = (px: number, most: number): number => Math.round(Math.max(0, Math.min(px, most)));

function readPlace(key: string): Place | null {
  const place = readStored<Partial<Place> | null>(key, null);
  return Number.isFinite(place?.left) && Number.isFinite(place?.top) ? (place as Place) : null;
}
