import { escapePutsBack } from '@renderer/kit/escapePutsBack';
import {
  cellsOnLine,
  labelSketch,
  type Mark,
  paintSketch,
  roomCells,
  type Sketch,
  type Square,
} from '@shared/places/sketch';
import { type PointerEvent, useRef, useState } from 'react';

/** Applied to whatever the sketch is by then, so that two quick strokes add up. */
export type SketchChange = (newest: Sketch) => Sketch;

interface Stroke {
  start: Square;
  last: Square;
  squares: Square[];
}

interface StrokeOptions {
  shown: Sketch;
  /** A letter to paint, "room" or "label". */
  tool: string;
  /** With the label tool. */
  onLabel: (square: Square) => void;
  onChange: (change: SketchChange) => void;
}

/** Draws on the paper with the pointer. What is under way is shown, and stored when it ends. */
export function useStroke({ shown, tool, onLabel, onChange }: StrokeOptions) {
  const [over, setOver] = useState<Square | null>(null);
  const [stroke, setStroke] = useState<Stroke | null>(null);
  const now = useRef<Stroke | null>(null);
  const move = (next: Stroke | null) => {
    now.current = next;
    setStroke(next);
  };

  const squareAt = ({ clientX, clientY, currentTarget }: PointerEvent): Square => {
    const { left, top, width, height } = currentTarget.getBoundingClientRect();
    return [
      Math.floor(((clientX - left) / width) * shown.cols),
      Math.floor(((clientY - top) / height) * shown.rows),
    ];
  };
  const end = () => {
    const done = now.current;
    move(null);
    if (done) onChange(changeOf(tool, done));
  };
  return {
    over,
    draft: stroke ? changeOf(tool, stroke)(shown) : shown,
    handlers: {
      onPointerDown: (event: PointerEvent) => {
        if (event.button !== 0 || now.current) return;
        const square = squareAt(event);
        if (tool === 'label') return onLabel(square);
        event.currentTarget.setPointerCapture(event.pointerId);
        move({ start: square, last: square, squares: [square] });
        escapePutsBack(event, () => move(null));
      },
      onPointerMove: (event: PointerEvent) => {
        const square = squareAt(event);
        if (over?.[0] !== square[0] || over[1] !== square[1]) setOver(square);
        const { current } = now;
        if (!current || (current.last[0] === square[0] && current.last[1] === square[1])) return;
        const squares = [...current.squares, ...cellsOnLine(current.last, square).slice(1)];
        move({ ...current, last: square, squares });
      },
      onPointerLeave: () => setOver(null),
      onPointerUp: end,
      onPointerCancel: end,
    },
  };
}

function changeOf(tool: string, { start, last, squares }: Stroke): SketchChange {
  if (tool === 'room') return (newest) => paintSketch(newest, roomCells(...start, ...last));
  const marks = squares.map(([x, y]): Mark => [x, y, tool]);
  return (newest) => {
    const painted = paintSketch(newest, marks);
    return tool === ' ' ? labelSketch(painted, squares, '') : painted;
  };
}
