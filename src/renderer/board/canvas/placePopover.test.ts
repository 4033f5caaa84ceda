import { expect, test } from 'vitest';
import { placePopover } from './placePopover';

const size = { w: 280, h: 380 };
const card = { x: 400, y: 300, w: 220, h: 140 };

test.each([
  { where: 'right of its card', card, view: { w: 1200, h: 800 }, at: { x: 632, y: 300 } },
  { where: 'left of it', card, view: { w: 900, h: 800 }, at: { x: 108, y: 300 } },
  {
    where: 'below it',
    card: { ...card, x: 100 },
    view: { w: 560, h: 900 },
    at: { x: 100, y: 452 },
  },
  {
    where: 'above it',
    card: { ...card, x: 100, y: 420 },
    view: { w: 560, h: 700 },
    at: { x: 100, y: 28 },
  },
  {
    where: 'away from the pointer',
    card: { ...card, x: 100 },
    view: { w: 560, h: 500 },
    at: { x: 8, y: 112 },
  },
])('a preview stands $where', ({ card, view, at }) => {
  expect(placePopover(card, { x: 300, y: 350 }, size, view)).toEqual(at);
});
