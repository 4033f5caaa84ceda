/** A point of a map picture, in its pixels: across and down from its top left. */
export type Point = readonly [x: number, y: number];
/** An outline; its last point is joined to its first. */
export type Polygon = readonly Point[];

/** The edges of an outline, each from a point to the one before it. */
function* edges(polygon: Polygon): Generator<readonly [Point, Point]> {
  let before = polygon.at(-1)!;
  for (const point of polygon) {
    yield [point, before];
    before = point;
  }
}

export function polygonArea(polygon: Polygon): number {
  let twice = 0;
  let before = polygon.at(-1)!;
  for (const point of polygon) {
    twice += before[0] * point[1] - point[0] * before[1];
    before = point;
  }
  return Math.abs(twice) / 2;
}

export function pointInPolygon([x, y]: Point, polygon: Polygon): boolean {
  let inside = false;
  for (const [[ax, ay], [bx, by]] of edges(polygon)) {
    const isCrossed = ay > y !== by > y && x < ((bx - ax) * (y - ay)) / (by - ay) + ax;
    if (isCrossed) inside = !inside;
  }
  return inside;
}

/** The centre of the area; of an outline without an area, the middle of its points. */
export function centroid(polygon: Polygon): Point {
  let area = 0;
  let x = 0;
  let y = 0;
  for (const [[ax, ay], [bx, by]] of edges(polygon)) {
    const part = bx * ay - ax * by;
    area += part;
    x += (bx + ax) * part;
    y += (by + ay) * part;
  }
  if (Math.abs(area) >= 1e-9) return [x / (3 * area), y / (3 * area)];

  const sum = polygon.reduce<Point>(([sx, sy], [px, py]) => [sx + px, sy + py], [0, 0]);
  return [sum[0] / polygon.length, sum[1] / polygon.length];
}

/** An outline with one more corner, on the edge nearest to the point. */
export function insertPoint(polygon: Polygon, point: Point): Polygon {
  let nearest = Number.POSITIVE_INFINITY;
  let after = 0;
  for (const [at, corner] of polygon.entries()) {
    const next = polygon[(at + 1) % polygon.length]!;
    const distance = lineDistance(point, corner, next);
    if (distance >= nearest) continue;
    nearest = distance;
    after = at;
  }
  return polygon.toSpliced(after + 1, 0, point);
}

/** How far a point is from a line between two others. */
export function lineDistance([x, y]: Point, [ax, ay]: Point, [bx, by]: Point): number {
  const dx = bx - ax;
  const dy = by - ay;
  const along = ((x - ax) * dx + (y - ay) * dy) / (dx * dx + dy * dy || 1);
  const t = Math.min(1, Math.max(0, along));
  return Math.hypot(x - (ax + t * dx), y - (ay + t * dy));
}
