import type { Rect, Size } from './rect';

/** The sides and corners of the desk that take a window dragged to them. */
export type DockZone = 'left' | 'right' | 'top' | 'tl' | 'tr' | 'bl' | 'br';

/** So near an edge the pointer has to be, and so far beyond it may be, in pixels. */
const WITHIN_PX = 12;
const BEYOND_PX = 48;
const CORNER_PX = 80;

/** What the pointer asks for at that place of the visible desk. */
export function dockZoneAt(px: number, py: number, { w, h }: Size): DockZone | null {
  const isAway = px < -BEYOND_PX || px > w + BEYOND_PX || py < -BEYOND_PX || py > h + BEYOND_PX;
  if (isAway) return null;
  const corner = Math.min(CORNER_PX, h / 4);
  const isUp = py < corner;
  const isDown = py > h - corner;
  if (px < WITHIN_PX) return isUp ? 'tl' : isDown ? 'bl' : 'left';
  if (px > w - WITHIN_PX) return isUp ? 'tr' : isDown ? 'br' : 'right';
  return py < WITHIN_PX ? 'top' : null;
}

/** What a window gets there, in parts of the visible desk. */
export const dockRect: Record<DockZone, Rect> = {
  top: { x: 0, y: 0, w: 1, h: 1 },
  left: { x: 0, y: 0, w: 0.5, h: 1 },
  right: { x: 0.5, y: 0, w: 0.5, h: 1 },
  tl: { x: 0, y: 0, w: 0.5, h: 0.5 },
  tr: { x: 0.5, y: 0, w: 0.5, h: 0.5 },
  bl: { x: 0, y: 0.5, w: 0.5, h: 0.5 },
  br: { x: 0.5, y: 0.5, w: 0.5, h: 0.5 },
};
