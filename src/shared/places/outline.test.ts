import { rectangle } from '@tests/outlines';
import { expect, test } from 'vitest';
import { Outline } from './outline';
import { insertPoint, lineDistance, type Point, type Polygon, pointInPolygon } from './polygon';

/** A star of many corners, whose edges fill several boxes. */
const star: Polygon = Array.from({ length: 61 }, (_, at): Point => {
  const angle = (at / 61) * 2 * Math.PI;
  const reach = at % 2 ? 90 : 40;
  return [100 + reach * Math.cos(angle), 100 + reach * Math.sin(angle)];
});

test('a prepared outline answers as the plain one does, wherever the point lies', () => {
  const outline = new Outline(star);
  for (let x = -20; x <= 220; x += 7) {
    for (let y = -20; y <= 220; y += 5) {
      expect(outline.holds(x, y), `in it at ${x}, ${y}`).toBe(pointInPolygon([x, y], star));
      const edges = star.map((corner, at) => lineDistance([x, y], corner, star.at(at - 1)!));
      const distance = Math.min(...edges);
      const answer = outline.distance(x, y, 50);
      if (distance > 50) expect(answer).toBe(Number.POSITIVE_INFINITY);
      else expect(answer).toBeCloseTo(distance, 9);
    }
  }
});

const square = rectangle(0, 0, 10, 10);

test.each<{ where: string; outline: Polygon; point: Point; at: number }>([
  { where: 'beside the second edge', outline: square, point: [11, 5], at: 2 },
  { where: 'beside the last edge, back to the start', outline: square, point: [-1, 5], at: 4 },
  { where: 'as far from two edges, so on the earlier', outline: square, point: [5, 5], at: 1 },
  { where: 'before there is any', outline: [], point: [5, 5], at: 0 },
])('a new corner $where', ({ outline, point, at }) => {
  expect(insertPoint(outline, point)).toEqual(outline.toSpliced(at, 0, point));
});
