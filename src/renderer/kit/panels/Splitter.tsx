import type { KeyboardEvent, PointerEvent } from 'react';
import { useRef } from 'react';

const KEY_PX = 20;

interface SplitterProps {
  /** The width of the panel, in pixels. */
  value: number;
  onChange: (width: number) => void;
  /** The side of the screen on which the panel stands. */
  side: 'left' | 'right';
  min: number;
  max: number;
  /** The width that a double-click goes back to. */
  initial: number;
  label: string;
}

/** The grip on the edge of a panel that can be made wider. */
export function Splitter({ value, onChange, side, min, max, initial, label }: SplitterProps) {
  const drag = useRef<{ x: number; width: number } | null>(null);
  const widen = side === 'left' ? 1 : -1;
  const change = (width: number) => onChange(Math.max(min, Math.min(width, max)));

  const onPointerDown = (event: PointerEvent) => {
    if (event.button !== 0) return;
    event.currentTarget.setPointerCapture(event.pointerId);
    drag.current = { x: event.clientX, width: value };
  };
  const onPointerMove = (event: PointerEvent) => {
    if (drag.current) change(drag.current.width + widen * (event.clientX - drag.current.x));
  };
  const onDragEnd = () => {
    drag.current = null;
  };
  const onKeyDown = (event: KeyboardEvent) => {
    const way = { ArrowRight: 1, ArrowLeft: -1 }[event.key];
    if (!way || event.altKey) return;
    event.preventDefault();
    change(value + way * widen * KEY_PX * (event.shiftKey ? 3 : 1));
  };

  return (
    // biome-ignore lint/a11y/useSemanticElements: a rule between panels cannot be dragged
    <div
      className="splitter"
      data-side={side}
      role="separator"
      aria-orientation="vertical"
      aria-label={label}
      aria-valuenow={Math.round(value)}
      aria-valuemin={min}
      aria-valuemax={max}
      tabIndex={0}
      onPointerDown={onPointerDown}
      onPointerMove={onPointerMove}
      onLostPointerCapture={onDragEnd}
      onDoubleClick={() => change(initial)}
      onKeyDown={onKeyDown}
    />
  );
}
