import { expect, test } from 'vitest';
import { framed } from './portraits';

const picture = { width: 100, height: 200 };

test.each([
  { what: 'from the middle', frame: null, box: { w: 50, h: 50 }, part: [0, 50, 100, 100] },
  {
    what: 'from where it was framed',
    frame: { x: 50, y: 10, zoom: 1 },
    box: { w: 50, h: 50 },
    part: [0, 10, 100, 100],
  },
  {
    what: 'enlarged around that point',
    frame: { x: 100, y: 0, zoom: 2 },
    box: { w: 50, h: 50 },
    part: [50, 0, 50, 50],
  },
])('a portrait fills its box $what', ({ frame, box, part }) => {
  const { x, y, w, h } = framed(picture, box, frame);
  expect([x, y, w, h]).toEqual(part);
});
