import { expect, test } from 'vitest';
import { fitRows } from './fitRows';
import { fieldLeft, fieldRight, ploughAt } from './plough';
import { skyPalette } from './skyPalette';

test('the colours of the sky change between the hours, on any day', () => {
  const halfToNight = skyPalette(19 * 60 + 30);
  expect(halfToNight.s0).toBe('#191835');
  expect(halfToNight.stars).toBeCloseTo(0.675);
  expect(skyPalette(-60)).toEqual(skyPalette(23 * 60));
  expect(skyPalette(23 * 60)).toMatchObject({ s0: '#070b1a', birds: 0 });
  expect(skyPalette(5 * 1440 + 12 * 60)).toMatchObject({ s0: '#3f78b5', stars: 0 });
});

test.each([
  ['06:00', 6, { row: 8, isDone: false }, 0.54],
  ['12:00', 12, { row: 4, isDone: false }, 0.5],
  ['18:00', 18, { row: 0, isDone: true }, 1],
  ['02:00 on another day', 50, { row: 0, isDone: true }, 1],
])('at %s the plough has come so far', (_, hour, place, share) => {
  const { x, y, ...rest } = ploughAt(hour * 60);
  expect(rest).toEqual(place);
  const way = fieldRight(y) - fieldLeft(y) - 46;
  expect((x - fieldLeft(y) - 4) / way).toBeCloseTo(share);
});

test.each([
  [250, { show: 3, tile: 140 }],
  [215, { show: 2, tile: 140 }],
  [184, { show: 1, tile: 140 }],
  [160, { show: 1, tile: 116 }],
  [60, { show: 0, tile: 60 }],
  [30, { show: 0, tile: 40 }],
])('a window %i high loses rows before its picture shrinks', (height, fitted) => {
  expect(fitRows(height, [28, 18, 20])).toEqual(fitted);
});
