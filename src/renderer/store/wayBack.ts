import { useLayoutEffect, useRef } from 'react';

/** What can be open on a phone, the lowest first: a page in the place of its list is a screen's own. */
const PLACES = ['page', 'card', 'layer', 'help'] as const;
type Place = (typeof PLACES)[number];

interface Way {
  place: number;
  goBack: () => void;
}

/** The highest last, and of one place the latest. */
const ways: Way[] = [];
let hear = () => {};

/** Hears whenever there is one more way back. */
export function onWayBack(listener: () => void): void {
  hear = listener;
}

/** What the phone's own Back does before it leaves the screen. */
export const wayBack = (): (() => void) | undefined => ways.at(-1)?.goBack;

/** Whatever opens says how it is closed again. The answer ends that. */
export function openWayBack(place: Place, goBack: () => void): () => void {
  const way = { place: PLACES.indexOf(place), goBack };
  const above = ways.findIndex((other) => other.place > way.place);
  ways.splice(above < 0 ? ways.length : above, 0, way);
  hear();
  return () => {
    ways.splice(ways.indexOf(way), 1);
  };
}

/** The same for a component, as long as it is open. */
export function useWayBack(place: Place, goBack: () => void, isOpen = true): void {
  const latest = useRef(goBack);
  latest.current = goBack;
  useLayoutEffect(() => {
    if (isOpen) return openWayBack(place, () => latest.current());
  }, [place, isOpen]);
}
