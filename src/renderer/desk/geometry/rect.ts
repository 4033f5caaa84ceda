/**
 * A place on the desk. In pixels it counts from the top left of the sheet that scrolls; a stored place
 * is in parts of the desk's width (`x`, `w`) and of its visible height (`y`, `h`).
 */
export interface Rect {
  x: number;
  y: number;
  w: number;
  h: number;
}

/** The desk's width and its visible height, in pixels. */
export interface Size {
  w: number;
  h: number;
}

/** The smallest window that a resize or a free space may give, in pixels. */
export const MIN_WINDOW: Size = { w: 140, h: 90 };

export const rightOf = ({ x, w }: Rect): number => x + w;
export const bottomOf = ({ y, h }: Rect): number => y + h;

export const inPixels = ({ x, y, w, h }: Rect, desk: Size): Rect => ({
  x: x * desk.w,
  y: y * desk.h,
  w: w * desk.w,
  h: h * desk.h,
});

export const inParts = ({ x, y, w, h }: Rect, desk: Size): Rect => ({
  x: x / desk.w,
  y: y / desk.h,
  w: w / desk.w,
  h: h / desk.h,
});

/** Whether they share more than `least` pixels from left to right, whatever their heights. */
export const overlapAcross = (a: Rect, b: Rect, least = 0): boolean =>
  a.x < rightOf(b) - least && b.x < rightOf(a) - least;

export const overlapDown = (a: Rect, b: Rect, least = 0): boolean =>
  a.y < bottomOf(b) - least && b.y < bottomOf(a) - least;
