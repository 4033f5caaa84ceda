import { type CSSProperties, type ReactNode, useMemo, useRef } from 'react';
import { useRowsInView } from './useRowsInView';

interface LongListProps<T> {
  label: string;
  items: readonly T[];
  /** How high every row is, with the gap below it. Where they differ, each row says its own as `--row`, too. */
  rowPx: number | ((item: T) => number);
  /** One row, an `li` with a key. */
  children: (item: T) => ReactNode;
}

/** A list that may hold thousands: only the rows in view are drawn. Whatever is around it scrolls. */
export function LongList<T>({ label, items, rowPx, children }: LongListProps<T>) {
  const list = useRef<HTMLUListElement>(null);
  const tops = useMemo(
    () => (typeof rowPx === 'number' ? undefined : topsOf(items.map(rowPx))),
    [items, rowPx],
  );
  const { from, to } = useRowsInView(list, items.length, tops);
  const topOf = (row: number) => (typeof rowPx === 'number' ? row * rowPx : (tops![row] ?? 0));
  const row = typeof rowPx === 'number' ? { '--row': `${rowPx}px` } : {};
  return (
    <ul
      ref={list}
      className="long-list"
      aria-label={label}
      style={{ ...row, height: topOf(items.length), paddingTop: topOf(from) } as CSSProperties}
    >
      {items.slice(from, to).map(children)}
    </ul>
  );
}

/** Where each row begins, and where the last one ends. */
function topsOf(heights: number[]): number[] {
  let top = 0;
  return [0, ...heights.map((height) => (top += height))];
}
