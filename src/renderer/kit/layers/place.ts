export interface Box {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

interface Size {
  width: number;
  height: number;
}

/** Free space kept between a layer and the edge of the window, in pixels. */
const MARGIN = 6;

/** A point as a box, for menus that open at the pointer. */
export const atPoint = (x: number, y: number): Box => ({ left: x, top: y, right: x, bottom: y });

/** Under the box, or above it where there is more room, and always inside the window. */
export function placeUnder(box: Box, size: Size, window: Size, gap = 0) {
  const fitsBelow = box.bottom + gap + size.height <= window.height - MARGIN;
  const isRoomier = window.height - box.bottom >= box.top;
  const top = fitsBelow || isRoomier ? box.bottom + gap : box.top - gap - size.height;
  return {
    left: inside(box.left, size.width, window.width),
    top: inside(top, size.height, window.height),
  };
}

/** At the right of the box, or at its left where the window ends, as a submenu opens. */
export function placeBeside(box: Box, size: Size, window: Size) {
  const fitsRight = box.right + size.width <= window.width - MARGIN;
  const left = fitsRight ? box.right : box.left - size.width;
  return {
    left: inside(left, size.width, window.width),
    top: inside(box.top, size.height, window.height),
  };
}

const inside = (start: number, length: number, available: number): number =>
  Math.max(MARGIN, Math.min(start, available - MARGIN - length));
