import { box } from '@tests/outlines';
import { expect, test } from 'vitest';
import { outlinesOf, regionShading } from './shading';

const ringsOf = (path: string) => path.split('M').length - 1;

test('a town in a forest leaves a hole in its shading, and neighbours differ in colour', () => {
  const forest = box(100, 100, 500, 500);
  const town = box(300, 300, 60, 60);
  const coast = box(605, 100, 300, 500);
  const areas = regionShading([town, forest, coast], [2400, 1000]);
  expect(areas.map(({ path }) => ringsOf(path))).toEqual([1, 2, 1]);
  expect(new Set(areas.map(({ colour }) => colour)).size).toBe(2);
  expect(areas[0]!.colour).toBe(areas[2]!.colour);

  // Whatever else changes: it is worked out again only for another outline.
  expect(regionShading([{ ...town }, { ...forest }, coast], [2400, 1000])).toBe(areas);
  expect(regionShading([box(300, 300, 60, 90), forest, coast], [2400, 1000])).not.toBe(areas);
});

test('cells that touch at a corner only are two areas', () => {
  const labels = Int16Array.from([0, -1, -1, 0]);
  const [rings] = outlinesOf({ cols: 2, rows: 2, cell: 1, labels }, 1);
  expect(rings!.map(({ x }) => x.length)).toEqual([4, 4]);
});
