import type { Box } from '../boxes';
import { isReadable, type View } from './nearCards';
import { paint, type Scene } from './painter';

/** How much larger than the view a picture is, so that it can be taken along while the view moves. */
const SPARE_PX = 288;
/** What of it lies to the sides and behind. */
const ASIDE_PX = 32;

/** A picture is stretched while the view zooms, as the cards are, but no further than this. */
const MOST_STRETCH = 1.5;

/** A part of the board that was painted, and stays in place on it until the view leaves that part. */
export class Picture {
  private readonly pen: CanvasRenderingContext2D;
  private area: Box = { x: 0, y: 0, w: 0, h: 0 };
  private zoom = 1;

  constructor(private readonly element: HTMLCanvasElement) {
    this.pen = element.getContext('2d')!;
  }

  /** Whether it shows all that is in view, and when that rests, whether it is sharp. */
  fills(view: View, isResting: boolean): boolean {
    const stretch = view.zoom / this.zoom;
    const most = isResting ? 1 : MOST_STRETCH;
    return (
      Math.max(stretch, 1 / stretch) <= most &&
      isReadable(view.zoom) === isReadable(this.zoom) &&
      holds(this.area, areaOf(view, NO_ROOM))
    );
  }

  /** Answers where the labels of the strings are. What changes anyway is painted no further than it is seen. */
  paint(scene: Scene, view: View, last: View | null): Map<string, Box> {
    this.area = areaOf(view, last ? roomFor(view, last) : NO_ROOM);
    this.zoom = view.zoom;
    this.setSize(view.width + SPARE_PX, view.height + SPARE_PX);
    return paint(this.pen, scene, this.area, view.zoom);
  }

  follow({ x, y, zoom }: View): void {
    const { area } = this;
    const [left, top] = [x + area.x * zoom, y + area.y * zoom];
    this.element.style.transform = `translate(${left}px, ${top}px) scale(${zoom / this.zoom})`;
  }

  private setSize(width: number, height: number): void {
    const { element } = this;
    const w = Math.round(width * devicePixelRatio);
    const h = Math.round(height * devicePixelRatio);
    if (element.width !== w) element.width = w;
    if (element.height !== h) element.height = h;
    element.style.width = `${width}px`;
    element.style.height = `${height}px`;
  }
}

/** How much of the board beyond the view is painted, in window pixels. */
interface Room {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

const NO_ROOM: Room = { left: 0, top: 0, right: 0, bottom: 0 };

/** More on the sides that a view which came from another moves towards. */
function roomFor({ x, y, zoom }: View, last: View): Room {
  if (zoom > last.zoom) return NO_ROOM;
  if (zoom < last.zoom) {
    const around = SPARE_PX / 2;
    return { left: around, top: around, right: around, bottom: around };
  }
  const [dx, dy] = [x - last.x, y - last.y];
  const towards = (way: number) =>
    ASIDE_PX +
    Math.round(
      (SPARE_PX - 2 * ASIDE_PX) * Math.max(0, way / Math.max(Math.abs(dx), Math.abs(dy), 1)),
    );
  return { left: towards(dx), top: towards(dy), right: towards(-dx), bottom: towards(-dy) };
}

const areaOf = ({ x, y, zoom, width, height }: View, { left, top, right, bottom }: Room): Box => ({
  x: (-x - left) / zoom,
  y: (-y - top) / zoom,
  w: (width + left + right) / zoom,
  h: (height + top + bottom) / zoom,
});

/** Less than this is a rounding error. */
const HAIR = 1e-6;

const holds = (outer: Box, inner: Box): boolean =>
  inner.x >= outer.x - HAIR &&
  inner.y >= outer.y - HAIR &&
  inner.x + inner.w <= outer.x + outer.w + HAIR &&
  inner.y + inner.h <= outer.y + outer.h + HAIR;
