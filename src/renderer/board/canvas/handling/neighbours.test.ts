import { expect, test } from 'vitest';
import { snapToEdges, touchingSides } from './neighbours';

const other = { x: 300, y: 100, w: 220, h: 100 };

test.each([
  { what: '7 off its left edge', x: 307, y: 120, snapped: { x: 300, y: 120 } },
  {
    what: '7 beyond its right edge, tops nearly level',
    x: 527,
    y: 105,
    snapped: { x: 520, y: 100 },
  },
  { what: '11 off', x: 311, y: 120, snapped: { x: 311, y: 120 } },
  { what: 'in line but too far below', x: 304, y: 215, snapped: { x: 304, y: 215 } },
  { what: 'just below', x: 304, y: 206, snapped: { x: 300, y: 200 } },
])('a card dragged $what lands at $snapped', ({ x, y, snapped }) => {
  expect(snapToEdges({ x, y, w: 160, h: 60 }, [other], 10)).toEqual(snapped);
});

test('cards touch where they share more than a corner', () => {
  const beside = { x: 520, y: 150, w: 100, h: 100 };
  const atCorner = { x: 200, y: 196, w: 100, h: 100 };
  const [first, second, third] = touchingSides([other, beside, atCorner]);
  expect(first).toEqual({ top: false, right: true, bottom: false, left: false });
  expect(second).toMatchObject({ left: true, right: false });
  expect(third).toMatchObject({ right: false });
});
