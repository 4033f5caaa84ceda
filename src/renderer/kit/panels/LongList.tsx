import {
  type CSSProperties,
  type ReactNode,
  useCallback,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { watchView } from './watchView';

/** Rows are drawn and left out so many at a time, and as many stand ready beyond the view. */
const STEP = 10;

interface LongListProps<T> {
  label: string;
  items: readonly T[];
  /** How high every row is, with the gap below it. */
  rowPx: number;
  /** One row, an `li` with a key. */
  children: (item: T) => ReactNode;
}

/** A list that may hold thousands: only the rows in view are drawn. Whatever is around it scrolls. */
export function LongList<T>({ label, items, rowPx, children }: LongListProps<T>) {
  const list = useRef<HTMLUListElement>(null);
  const [{ from, to }, setDrawn] = useState({ from: 0, to: STEP });
  const count = items.length;

  const measure = useCallback(() => {
    const { top, height } = list.current!.getBoundingClientRect();
    if (height === 0) return; // its screen is hidden
    const view = scrollerOf(list.current!).getBoundingClientRect();
    /** The row at that height of the window, whatever the zoom. */
    const rowAt = (y: number) => Math.min(Math.max(0, ((y - top) * count) / height), count);
    const from = Math.max(0, Math.floor(rowAt(view.top) / STEP) - 1) * STEP;
    const to = (Math.ceil(rowAt(view.bottom) / STEP) + 1) * STEP;
    setDrawn((now) => (now.from === from && now.to === to ? now : { from, to }));
  }, [count]);

  // What stands above the list may have changed with any render.
  useLayoutEffect(measure);
  useEffect(() => watchView(scrollerOf(list.current!), measure), [measure]);

  return (
    <ul
      ref={list}
      className="long-list"
      aria-label={label}
      style={
        { '--row': `${rowPx}px`, height: count * rowPx, paddingTop: from * rowPx } as CSSProperties
      }
    >
      {items.slice(from, to).map(children)}
    </ul>
  );
}

function scrollerOf(element: HTMLElement): HTMLElement {
  const parent = element.parentElement;
  if (!parent) return document.documentElement;
  return /auto|scroll/.test(getComputedStyle(parent).overflowY) ? parent : scrollerOf(parent);
}
