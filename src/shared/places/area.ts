/** A rectangle by its corner and its size. */
export interface Box {
  x: number;
  y: number;
  w: number;
  h: number;
}

/** The same by its sides. */
export interface Area {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

export const areaOf = ({ x, y, w, h }: Box): Area => ({
  left: x,
  top: y,
  right: x + w,
  bottom: y + h,
});

export const overlap = (a: Area, b: Area): boolean =>
  a.left < b.right && b.left < a.right && a.top < b.bottom && b.top < a.bottom;
