import { bottomOf, MIN_WINDOW, type Rect, rightOf, type Size } from './rect';

/** Windows that overlap by less than this lie side by side. */
const HAIR_PX = 0.5;

/** The largest free rectangle of the desk around a point; none where a window lies or room is short. */
export function freeRectAt(px: number, py: number, others: Rect[], desk: Size): Rect | null {
  if (px < 0 || px > desk.w || py < 0 || py > desk.h) return null;
  const isInside = (other: Rect) =>
    other.x < px && px < rightOf(other) && other.y < py && py < bottomOf(other);
  if (others.some(isInside)) return null;

  const edges = [0, desk.w, ...others.flatMap((other) => [other.x, rightOf(other)])];
  const sides = [...new Set(edges)].filter((x) => x >= 0 && x <= desk.w).sort((a, b) => a - b);
  let best: Rect | null = null;
  for (const left of sides.filter((x) => x <= px)) {
    for (const right of sides.filter((x) => x >= px)) {
      // Between two sides, the free space reaches from the window above the point to the one below.
      const between = others.filter(
        (other) => other.x < right - HAIR_PX && rightOf(other) > left + HAIR_PX,
      );
      const isAbove = (other: Rect) => bottomOf(other) <= py + HAIR_PX;
      const isBelow = (other: Rect) => other.y >= py - HAIR_PX;
      if (!between.every((other) => isAbove(other) || isBelow(other))) continue;
      const top = Math.max(0, ...between.filter(isAbove).map(bottomOf));
      const bottom = Math.min(desk.h, ...between.filter(isBelow).map(({ y }) => y));
      const free = { x: left, y: top, w: right - left, h: bottom - top };
      if (!best || free.w * free.h > best.w * best.h) best = free;
    }
  }
  return best && best.w >= MIN_WINDOW.w && best.h >= MIN_WINDOW.h ? best : null;
}
