import { bottomOf, type Rect, rightOf } from './rect';
import type { ResizeEdge } from './snap';

/** How near the pointer has to be to an edge, and beside a corner, in pixels. */
const EDGE_PX = 6;
const CORNER_PX = 12;

/** The edge or corner of a window that the pointer would drag; none further inside. */
export function resizeEdgeAt(px: number, py: number, window: Rect): ResizeEdge | null {
  const from = {
    n: py - window.y,
    s: bottomOf(window) - py,
    w: px - window.x,
    e: rightOf(window) - px,
  };
  const corner = (['nw', 'ne', 'sw', 'se'] as const).find((corner) => {
    const [a, b] = [...corner].map((side) => from[side as keyof typeof from]) as [number, number];
    return a <= CORNER_PX && b <= CORNER_PX && Math.min(a, b) <= EDGE_PX;
  });
  return corner ?? (['n', 's', 'w', 'e'] as const).find((side) => from[side] <= EDGE_PX) ?? null;
}
