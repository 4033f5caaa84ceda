import { bottomOf, MIN_WINDOW, type Rect, rightOf, type Size } from './rect';

/** An edge jumps to what is nearer than this, in pixels; the hair more lets 8 itself count. */
const SNAP_PX = 8.001;
const GRID_PX = 8;

export type ResizeEdge = 'n' | 's' | 'e' | 'w' | 'nw' | 'ne' | 'sw' | 'se';

/** Where a moved window comes to lie: in line with others, beside them, or on the grid. */
export function snapMove(moved: Rect, others: Rect[], desk: Size): Rect {
  const x =
    moved.x +
    (nearest(
      [moved.x, [0, ...others.flatMap((other) => [other.x, rightOf(other)])]],
      [rightOf(moved), [desk.w, ...others.flatMap((other) => [rightOf(other), other.x])]],
    ) ?? toGrid(moved.x));
  const y =
    moved.y +
    (nearest(
      [moved.y, [0, ...others.flatMap((other) => [other.y, bottomOf(other)])]],
      [bottomOf(moved), [desk.h, ...others.flatMap((other) => [bottomOf(other), other.y])]],
    ) ?? toGrid(moved.y));
  return { ...moved, x, y };
}

/** A window whose edge, or two of them at a corner, has been dragged that far. */
export function snapResize(
  start: Rect,
  edge: ResizeEdge,
  travel: { x: number; y: number },
  others: Rect[],
  desk: Size,
  snaps: boolean,
): Rect {
  let [left, right, top, bottom] = [start.x, rightOf(start), start.y, bottomOf(start)];
  const snapped = (at: number, targets: number[]) =>
    snaps ? at + (nearest([at, targets]) ?? toGrid(at)) : at;
  const sides = others.flatMap((other) => [other.x, rightOf(other)]);
  const levels = others.flatMap((other) => [other.y, bottomOf(other)]);

  if (edge.includes('w')) {
    left = Math.min(snapped(left + travel.x, [0, ...sides]), right - MIN_WINDOW.w);
  }
  if (edge.includes('e')) {
    right = Math.max(snapped(right + travel.x, [desk.w, ...sides]), left + MIN_WINDOW.w);
  }
  if (edge.includes('n')) {
    top = Math.min(snapped(top + travel.y, [0, ...levels]), bottom - MIN_WINDOW.h);
  }
  if (edge.includes('s')) {
    bottom = Math.max(snapped(bottom + travel.y, [desk.h, ...levels]), top + MIN_WINDOW.h);
  }
  return { x: left, y: top, w: right - left, h: bottom - top };
}

/** How far an edge has to move to the nearest of its targets; of two equally near the first. */
function nearest(...edges: [at: number, targets: number[]][]): number | undefined {
  let offset: number | undefined;
  let distance = SNAP_PX;
  for (const [at, targets] of edges) {
    for (const target of targets) {
      if (Math.abs(target - at) >= distance) continue;
      offset = target - at;
      distance = Math.abs(offset);
    }
  }
  return offset;
}

const toGrid = (at: number): number => Math.round(at / GRID_PX) * GRID_PX - at;
