import type { Point } from '@shared/places/polygon';

export interface Size {
  width: number;
  height: number;
}

/** How a picture lies in its frame: its size there, and the place of its top left corner. */
export interface Transform {
  scale: number;
  x: number;
  y: number;
}

/** A view that outlives its frame's size: the zoom beside the whole picture, and the point in the middle. */
export interface KeptView {
  z: number;
  cx: number;
  cy: number;
  /** Nothing but the picture was seen. */
  fills?: boolean;
}

/** The whole picture, as large as fits, in the middle. */
export function fitView(picture: Size, frame: Size): Transform {
  const sides = [picture.width, picture.height, frame.width, frame.height];
  if (sides.some((side) => side <= 0)) return { scale: 1, x: 0, y: 0 };
  const scale = Math.min(frame.width / picture.width, frame.height / picture.height);
  return {
    scale,
    x: (frame.width - picture.width * scale) / 2,
    y: (frame.height - picture.height * scale) / 2,
  };
}

/**
 * The whole frame, with that point of the picture as near to its middle as the picture's edges allow.
 * Of a picture much longer than the frame too little would be seen: that has none.
 */
export function fillView(
  picture: Size,
  frame: Size,
  [x, y]: Point,
  most = MOST_CUT,
): Transform | null {
  const [across, down] = [frame.width / picture.width, frame.height / picture.height];
  const cut = Math.max(across, down) / Math.min(across, down);
  if (!(cut <= most)) return null; // also while a size is unknown
  return filling(0, picture, frame, [x, y]);
}

/** At that scale or a larger one, around that point as far as nothing beside the picture is seen. */
function filling(least: number, picture: Size, frame: Size, [cx, cy]: Point): Transform {
  const [across, down] = [frame.width / picture.width, frame.height / picture.height];
  const scale = Math.max(least, across, down);
  const along = (at: number, whole: number, room: number) =>
    Math.min(0, Math.max(room - whole * scale, room / 2 - at * scale));
  return {
    scale,
    x: along(cx, picture.width, frame.width),
    y: along(cy, picture.height, frame.height),
  };
}

/** So many times as much of the picture as is seen. */
const MOST_CUT = 2;

/** Zooms while that point of the frame stays over the same point of the picture. */
export function zoomAbout(
  { scale, x, y }: Transform,
  factor: number,
  [px, py]: Point,
  fitScale: number,
): Transform {
  const largest = Math.max(4, 12 * fitScale);
  const next = Math.min(largest, Math.max(0.5 * fitScale, scale * factor));
  const grown = next / scale;
  return { scale: next, x: px - (px - x) * grown, y: py - (py - y) * grown };
}

export function keptView(
  { scale, x, y }: Transform,
  fitScale: number,
  picture: Size,
  frame: Size,
): KeptView {
  const isCovered = (start: number, whole: number, room: number) =>
    start < 1 && start + whole * scale > room - 1;
  return {
    z: scale / fitScale,
    cx: (frame.width / 2 - x) / scale,
    cy: (frame.height / 2 - y) / scale,
    fills: isCovered(x, picture.width, frame.width) && isCovered(y, picture.height, frame.height),
  };
}

export function viewAgain(
  { z, cx, cy, fills }: KeptView,
  fitScale: number,
  picture: Size,
  frame: Size,
): Transform {
  const scale = fitScale * z;
  const isSized = picture.width > 0 && frame.width > 0;
  if (fills && isSized) return filling(scale, picture, frame, [cx, cy]);
  return { scale, x: frame.width / 2 - cx * scale, y: frame.height / 2 - cy * scale };
}

/**
 * The nearest view in which all points lie in the frame, that many pixels off its sides. It zooms out only
 * where they would not fit.
 */
export function viewWith(
  view: Transform,
  points: readonly Point[],
  frame: Size,
  free: { side: number; right: number },
): Transform {
  const along = (at: 0 | 1, start: number, room: number) => {
    const places = points.map((point) => point[at]);
    const [first, last] = [Math.min(...places), Math.max(...places)];
    const scale = Math.min(view.scale, room / (last - first || 1));
    return { first, last, scale, start, end: start + room };
  };
  const across = along(0, free.side, Math.max(60, frame.width - free.side - free.right));
  const down = along(1, free.side, Math.max(60, frame.height - 2 * free.side));
  const scale = Math.min(across.scale, down.scale);
  const grown = scale / view.scale;
  const held = (offset: number, { first, last, start, end }: typeof across) =>
    Math.min(Math.max(offset, start - first * scale), end - last * scale);
  // The middle of the frame stays where it is, as far as that can be.
  const x = frame.width / 2 - (frame.width / 2 - view.x) * grown;
  const y = frame.height / 2 - (frame.height / 2 - view.y) * grown;
  return { scale, x: held(x, across), y: held(y, down) };
}
