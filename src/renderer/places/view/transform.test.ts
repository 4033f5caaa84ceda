import type { MapInfo } from '@shared/places/maps';
import { expect, test } from 'vitest';
import { readDraft, startDraft } from '../scale/scaleDraft';
import { fillView, fitView, keptView, viewAgain, viewWith, zoomAbout } from './transform';

test('a zoom keeps the point under the pointer, up to its limits', () => {
  const fit = fitView({ width: 2000, height: 1000 }, { width: 1000, height: 800 });
  expect(fit).toEqual({ scale: 0.5, x: 0, y: 150 });
  const near = zoomAbout(fit, 2, [300, 350], 0.5);
  expect(near).toEqual({ scale: 1, x: -300, y: -50 });
  const nearest = zoomAbout(near, 100, [0, 0], 0.5);
  expect(nearest.scale).toBe(6);
  expect(zoomAbout(nearest, 2, [10, 10], 0.5)).toEqual(nearest);
});

test('a picture fills its frame around a point, unless too little of it would be seen', () => {
  const picture = { width: 1500, height: 1000 };
  const frame = { width: 600, height: 800 };
  expect(fillView(picture, frame, [750, 500])).toEqual({ scale: 0.8, x: -300, y: 0 });
  expect(fillView(picture, frame, [1450, 10])).toEqual({ scale: 0.8, x: -600, y: 0 });
  expect(fillView({ width: 3000, height: 1000 }, frame, [0, 0])).toBeNull();
  expect(fillView({ width: 0, height: 0 }, frame, [0, 0])).toBeNull();
});

test('a view shows the same middle in a frame of another size', () => {
  const picture = { width: 2000, height: 1600 };
  const wide = { width: 1000, height: 800 };
  const view = { scale: 2, x: -500, y: -300 };
  const small = { width: 500, height: 400 };
  expect(viewAgain(keptView(view, 0.5, picture, wide), 0.25, picture, small)).toEqual({
    scale: 1,
    x: -250,
    y: -150,
  });
  // What filled its frame fills one of another shape, too.
  const filled = keptView({ scale: 0.5, x: 0, y: 0 }, 0.5, picture, wide);
  const tall = { width: 500, height: 800 };
  expect(viewAgain(filled, 0.25, picture, tall)).toEqual({ scale: 0.5, x: -250, y: 0 });
});

test('both ends of a way come into view beside a window, zoomed out only where they must be', () => {
  const frame = { width: 1000, height: 800 };
  const free = { side: 50, right: 400 };
  const view = { scale: 1, x: 0, y: 0 };
  const seen: [number, number][] = [
    [100, 100],
    [500, 400],
  ];
  expect(viewWith(view, seen, frame, free)).toEqual(view);
  expect(
    viewWith(
      view,
      [
        [100, 100],
        [700, 400],
      ],
      frame,
      free,
    ),
  ).toEqual({ scale: 550 / 600, ...near(-41.67, 33.33) });
  expect(
    viewWith(
      view,
      [
        [600, 900],
        [800, 900],
      ],
      frame,
      free,
    ),
  ).toEqual({ scale: 1, x: -200, y: -150 });
});

const near = (x: number, y: number) => ({ x: expect.closeTo(x, 1), y: expect.closeTo(y, 1) });

const map = { scaleLen: null, scaleUnit: null, widthKm: null, gridCols: null } as MapInfo;
const seen = { x: 0, y: 0, w: 900, h: 600 };

test('a bar over the picture tells how far the map is across, and comes back as it was', () => {
  const bar = { ...startDraft(map, 3000, seen, 'imperial'), length: '2' };
  expect(bar.w).toBe(300);
  const { widthKm } = readDraft(bar, 3000);
  expect(widthKm).toBeCloseTo(32.18688);
  const again = startDraft({ ...map, widthKm, scaleLen: 2, scaleUnit: 'mi' }, 3000, seen, 'metric');
  expect(again).toMatchObject({ length: '2', unit: 'mi', w: expect.closeTo(300) });
  expect(readDraft({ ...bar, w: 0.01, length: '999' }, 3000).widthKm).toBe(200_000);
});

test.each(['', '0', '1000', 'far'])('"%s" is no length for the bar', (length) => {
  const draft = { ...startDraft(map, 3000, seen, 'metric'), length };
  expect(readDraft(draft, 3000)).toMatchObject({ length: null, widthKm: null });
});

test.each([
  ['', null, true],
  ['5', 5, true],
  ['60', 60, true],
  ['4', 4, false],
  ['61', 61, false],
  ['7.5', 7.5, false],
])('a grid of "%s"', (cols, value, isGridRight) => {
  const draft = { ...startDraft(map, 3000, seen, 'metric'), cols };
  expect(readDraft(draft, 3000)).toMatchObject({ cols: value, isGridRight });
});
