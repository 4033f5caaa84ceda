import { type CSSProperties, type ReactNode, useRef } from 'react';
import { useRowsInView } from './useRowsInView';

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
  const { from, to } = useRowsInView(list, items.length);
  const height = items.length * rowPx;
  return (
    <ul
      ref={list}
      className="long-list"
      aria-label={label}
      style={{ '--row': `${rowPx}px`, height, paddingTop: from * rowPx } as CSSProperties}
    >
      {items.slice(from, to).map(children)}
    </ul>
  );
}
