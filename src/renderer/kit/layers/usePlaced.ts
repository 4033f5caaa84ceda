import { type RefObject, useLayoutEffect, useRef } from 'react';
import { type Box, placeUnder } from './place';

/** Puts an element of a layer beside a box of the window, before it is first painted. */
export function usePlaced<E extends HTMLElement = HTMLDivElement>(
  box: () => Box,
  place: typeof placeUnder,
): RefObject<E | null> {
  const element = useRef<E>(null);
  const latest = useRef({ box, place });
  latest.current = { box, place };

  useLayoutEffect(() => {
    const placed = element.current!;
    const put = () => {
      const { box, place } = latest.current;
      // Boxes are measured in the window's pixels; a zoomed page has bigger ones of its own.
      const zoom = placed.currentCSSZoom;
      const size = { width: placed.offsetWidth * zoom, height: placed.offsetHeight * zoom };
      const spot = place(box(), size, { width: innerWidth, height: innerHeight });
      placed.style.left = `${spot.left / zoom}px`;
      placed.style.top = `${spot.top / zoom}px`;
    };
    put();
    const observer = new ResizeObserver(put);
    observer.observe(placed);
    // What it stands beside may be scrolled away with the screen.
    const onScroll = (event: Event) => !placed.contains(event.target as Node) && put();
    addEventListener('resize', put);
    addEventListener('scroll', onScroll, true);
    return () => {
      observer.disconnect();
      removeEventListener('resize', put);
      removeEventListener('scroll', onScroll, true);
    };
  }, []);

  return element;
}

/** Hangs an element of a layer under what it belongs to, or stands it above where there is more room. */
export function usePlacedUnder(owner: HTMLElement, gapPx = 4): RefObject<HTMLDivElement | null> {
  return usePlaced(
    () => owner.getBoundingClientRect(),
    (box, size, window) => placeUnder(box, size, window, gapPx),
  );
}
