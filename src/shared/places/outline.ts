import type { Area } from './area';
import type { Polygon } from './polygon';

/** So many edges share a box: a point far from the box is far from them all. */
const RUN = 12;

/** Edges that follow each other, from one corner to another, and the box around them. */
interface Run extends Area {
  from: number;
  to: number;
}

/** An outline prepared to be asked for tens of thousands of points. */
export class Outline {
  /** The corners, the first again at the end. */
  readonly #x: number[];
  readonly #y: number[];
  readonly #runs: Run[] = [];
  readonly box = emptyArea();

  constructor(polygon: Polygon) {
    const corners = [...polygon, polygon[0]!];
    this.#x = corners.map(([x]) => x);
    this.#y = corners.map(([, y]) => y);
    for (let from = 0; from < polygon.length; from += RUN) {
      const run: Run = { from, to: Math.min(from + RUN, polygon.length), ...emptyArea() };
      for (let at = from; at <= run.to; at++) {
        widen(run, this.#x[at]!, this.#y[at]!);
      }
      this.#runs.push(run);
      widen(this.box, run.left, run.top);
      widen(this.box, run.right, run.bottom);
    }
  }

  /** Whether it comes as near as this to anything in a box. */
  isNear({ left, top, right, bottom }: Area, margin: number): boolean {
    const { box } = this;
    return (
      box.left - margin <= right &&
      box.right + margin >= left &&
      box.top - margin <= bottom &&
      box.bottom + margin >= top
    );
  }

  holds(x: number, y: number): boolean {
    if (squaredDistance(x, y, this.box) > 0) return false;
    let inside = false;
    for (const run of this.#runs) {
      if (y < run.top || y >= run.bottom || x >= run.right) continue;
      for (let at = run.from; at < run.to; at++) {
        const ay = this.#y[at]!;
        const by = this.#y[at + 1]!;
        if (ay > y === by > y) continue;
        const ax = this.#x[at]!;
        if (x < ((this.#x[at + 1]! - ax) * (y - ay)) / (by - ay) + ax) inside = !inside;
      }
    }
    return inside;
  }

  /** How far the point is from the nearest edge; Infinity where that is further than `reach`. */
  distance(x: number, y: number, reach: number): number {
    let nearest = reach * reach;
    if (squaredDistance(x, y, this.box) > nearest) return Number.POSITIVE_INFINITY;
    let isFound = false;
    for (const run of this.#runs) {
      if (squaredDistance(x, y, run) > nearest) continue;
      for (let at = run.from; at < run.to; at++) {
        const ax = this.#x[at]!;
        const ay = this.#y[at]!;
        const dx = this.#x[at + 1]! - ax;
        const dy = this.#y[at + 1]! - ay;
        const along = ((x - ax) * dx + (y - ay) * dy) / (dx * dx + dy * dy || 1);
        const t = Math.max(0, Math.min(along, 1));
        const offX = x - ax - t * dx;
        const offY = y - ay - t * dy;
        const off = offX * offX + offY * offY;
        if (off > nearest) continue;
        nearest = off;
        isFound = true;
      }
    }
    return isFound ? Math.sqrt(nearest) : Number.POSITIVE_INFINITY;
  }
}

const emptyArea = (): Area => ({
  left: Number.POSITIVE_INFINITY,
  top: Number.POSITIVE_INFINITY,
  right: Number.NEGATIVE_INFINITY,
  bottom: Number.NEGATIVE_INFINITY,
});

function widen(box: Area, x: number, y: number): void {
  box.left = Math.min(box.left, x);
  box.right = Math.max(box.right, x);
  box.top = Math.min(box.top, y);
  box.bottom = Math.max(box.bottom, y);
}

/** From a point to a box; 0 inside it. */
function squaredDistance(x: number, y: number, box: Area): number {
  const beside = x < box.left ? box.left - x : x > box.right ? x - box.right : 0;
  const above = y < box.top ? box.top - y : y > box.bottom ? y - box.bottom : 0;
  return beside * beside + above * above;
}
