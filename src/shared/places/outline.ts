import type { Point, Polygon } from './polygon';

/** So many edges share a box: a point far from the box is far from them all. */
const RUN = 12;

interface Box {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

/** Edges that follow each other, from one corner to another, and the box around them. */
interface Run extends Box {
  from: number;
  to: number;
}

/** An outline prepared to be asked for tens of thousands of points. */
export class Outline {
  /** The corners, the first again at the end. */
  readonly #x: Float64Array;
  readonly #y: Float64Array;
  readonly #runs: Run[] = [];
  readonly #box: Box;

  constructor(polygon: Polygon) {
    const corners = [...polygon, polygon[0]!];
    this.#x = Float64Array.from(corners, ([x]) => x);
    this.#y = Float64Array.from(corners, ([, y]) => y);
    for (let from = 0; from < polygon.length; from += RUN) {
      const to = Math.min(from + RUN, polygon.length);
      const x = this.#x.subarray(from, to + 1);
      const y = this.#y.subarray(from, to + 1);
      const box = {
        left: Math.min(...x),
        top: Math.min(...y),
        right: Math.max(...x),
        bottom: Math.max(...y),
      };
      this.#runs.push({ from, to, ...box });
    }
    this.#box = {
      left: Math.min(...this.#runs.map(({ left }) => left)),
      top: Math.min(...this.#runs.map(({ top }) => top)),
      right: Math.max(...this.#runs.map(({ right }) => right)),
      bottom: Math.max(...this.#runs.map(({ bottom }) => bottom)),
    };
  }

  /** Whether it is as high up as `y`, or no further above or below than the margin. */
  isLevel(y: number, margin: number): boolean {
    return y >= this.#box.top - margin && y <= this.#box.bottom + margin;
  }

  holds([x, y]: Point): boolean {
    if (squaredDistance(x, y, this.#box) > 0) return false;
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
  distance([x, y]: Point, reach: number): number {
    let nearest = reach * reach;
    if (squaredDistance(x, y, this.#box) > nearest) return Number.POSITIVE_INFINITY;
    let isFound = false;
    for (const run of this.#runs) {
      if (squaredDistance(x, y, run) > nearest) continue;
      for (let at = run.from; at < run.to; at++) {
        const ax = this.#x[at]!;
        const ay = this.#y[at]!;
        const dx = this.#x[at + 1]! - ax;
        const dy = this.#y[at + 1]! - ay;
        const along = ((x - ax) * dx + (y - ay) * dy) / (dx * dx + dy * dy || 1);
        const t = along < 0 ? 0 : along > 1 ? 1 : along;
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

/** From a point to a box; 0 inside it. */
function squaredDistance(x: number, y: number, box: Box): number {
  const beside = x < box.left ? box.left - x : x > box.right ? x - box.right : 0;
  const above = y < box.top ? box.top - y : y > box.bottom ? y - box.bottom : 0;
  return beside * beside + above * above;
}
