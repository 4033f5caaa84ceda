import { type KeyboardEvent, type PointerEvent, useRef } from 'react';

interface GripProps {
  className: string;
  title: string;
  /** The direction in which it is dragged. */
  axis: 'x' | 'y';
  /** Called when it is taken hold of; the answer gets how far it has been dragged since. */
  onGrab: () => (distance: number) => void;
  /** Leave out where buttons do the same: then no key stops at it. */
  value?: number;
}

const KEYS = {
  x: { ArrowLeft: -20, ArrowRight: 20 },
  y: { ArrowUp: -20, ArrowDown: 20 },
};

/** An edge that can be dragged. */
export function Grip({ className, title, axis, onGrab, value }: GripProps) {
  const drag = useRef<{ from: number; move: (distance: number) => void } | null>(null);
  const pointOf = (event: PointerEvent) => (axis === 'x' ? event.clientX : event.clientY);

  const onPointerDown = (event: PointerEvent) => {
    if (event.button !== 0) return;
    event.currentTarget.setPointerCapture(event.pointerId);
    drag.current = { from: pointOf(event), move: onGrab() };
  };
  const onPointerMove = (event: PointerEvent) => {
    drag.current?.move(pointOf(event) - drag.current.from);
  };
  const onKeyDown = (event: KeyboardEvent) => {
    const distance = (KEYS[axis] as Record<string, number>)[event.key];
    if (!distance) return;
    event.preventDefault();
    onGrab()(distance);
  };

  const byKey = value !== undefined && {
    role: 'separator',
    'aria-orientation': axis === 'x' ? ('vertical' as const) : ('horizontal' as const),
    'aria-label': title,
    'aria-valuenow': Math.round(value),
    tabIndex: 0,
    onKeyDown,
  };
  return (
    <i
      className={`tl-grip ${className}`}
      title={title}
      {...byKey}
      onPointerDown={onPointerDown}
      onPointerMove={onPointerMove}
      onLostPointerCapture={() => {
        drag.current = null;
      }}
    />
  );
}
