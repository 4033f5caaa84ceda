import type { Polygon } from '@shared/places/polygon';

/** The outline of a rectangle, from its top left corner clockwise. */
export const rectangle = (x: number, y: number, w: number, h: number): Polygon => [
  [x, y],
  [x + w, y],
  [x + w, y + h],
  [x, y + h],
];

/** Something of that outline, as a region is. */
export const box = (x: number, y: number, w: number, h: number) => ({
  polygon: rectangle(x, y, w, h),
});
