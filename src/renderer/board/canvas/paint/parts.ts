import type { Box } from '../boxes';
import { isReadable, type View } from './nearCards';
import type { Part } from './scene';

/** How much larger than the window a picture is, to be taken along while the view moves. */
const SPARE_PX = 256;
/** A new picture is painted when less than this is left on a side. */
const LEAST_PX = 64;

/** A picture is stretched while the view zooms, as the cards are, but no further than this. */
const MOST_STRETCH = 1.2;

/** In window pixels. It doesn't depend on the panels beside the board, so that it seldom changes. */
export const pictureSize = () => ({ width: innerWidth + SPARE_PX, height: innerHeight + SPARE_PX });

/** What is in view, and as much around it as a picture holds. */
export function partAround(view: View): Part {
  const { width, height } = pictureSize();
  return partOf(view, (width - view.width) / 2, (height - view.height) / 2);
}

/** What is in view, and so many pixels beyond it on the sides, and above and below. */
export function partOf({ x, y, zoom, width, height }: View, beside = 0, above = beside): Part {
  const area = {
    x: (-x - beside) / zoom,
    y: (-y - above) / zoom,
    w: (width + 2 * beside) / zoom,
    h: (height + 2 * above) / zoom,
  };
  return { area, zoom, pixels: devicePixelRatio };
}

/** Whether a picture of that part shows all that is in view, and when that rests, sharply. */
export function fills({ area, zoom, pixels }: Part, view: View, isResting: boolean): boolean {
  const stretch = Math.max(view.zoom / zoom, zoom / view.zoom);
  return (
    pixels === devicePixelRatio &&
    stretch <= (isResting ? 1 : MOST_STRETCH) &&
    isReadable(view.zoom) === isReadable(zoom) &&
    holds(area, partOf(view, isResting ? 0 : LEAST_PX).area)
  );
}

/** Less than this is a rounding error. */
const HAIR = 1e-6;

export const holds = (outer: Box, inner: Box): boolean =>
  inner.x >= outer.x - HAIR &&
  inner.y >= outer.y - HAIR &&
  inner.x + inner.w <= outer.x + outer.w + HAIR &&
  inner.y + inner.h <= outer.y + outer.h + HAIR;

/** Puts a picture where its part of the board is in view. */
export function place({ style }: HTMLCanvasElement, part: Part, { x, y, zoom }: View): void {
  const { area } = part;
  style.width = `${area.w * part.zoom}px`;
  style.height = `${area.h * part.zoom}px`;
  const [left, top] = [x + area.x * zoom, y + area.y * zoom];
  style.transform = `translate(${left}px, ${top}px) scale(${zoom / part.zoom})`;
}
