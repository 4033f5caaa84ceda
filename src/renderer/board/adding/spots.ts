import { useWindow } from '@renderer/store/useWindow';
import type { Position } from '@shared/basics/schemas';
import { PICTURE_SIZE } from '@shared/board/boards';
import { freeSpot, type Lying } from '@shared/board/freeSpot';
import { holdsPoint } from '../canvas/boxes';
import type { CanvasStore } from '../canvas/useCanvas';

/** The usual size of a card. */
const CARD = { w: 220, h: 140 };

/** Where a new card goes when nobody pointed anywhere: the free place nearest to the middle. */
export function centreSpot(canvas: CanvasStore): Position {
  const { x, y, w, h } = canvas.getState().shown();
  const middle = {
    x: Math.round(x + (w - CARD.w) / 2),
    y: Math.round(y + (h - CARD.h) / 2),
  };
  const { items } = useWindow.getState().view!;
  // A map is there to be read; other pictures are there to put cards on.
  const lying = items.flatMap(({ kind, x, y, w, h, content }): Lying[] => {
    if (kind !== 'image') return [{ x, y }];
    return content?.mapId ? [{ x, y, w, h }] : [];
  });
  return freeSpot(middle, lying);
}

/** Where a background picture goes: behind the cards that are seen, and never without a corner to grasp. */
export function pictureSpot(canvas: CanvasStore): Position {
  const { x, y, w, h } = canvas.getState().shown();
  return {
    x: Math.round(x + Math.max(0, (w - PICTURE_SIZE.w) / 2)),
    y: Math.round(y + Math.max(0, (h - PICTURE_SIZE.h) / 2)),
  };
}

/** Moves the view only when a card at that place wouldn't be seen whole. */
export function bringIntoView(canvas: CanvasStore, { x, y }: Position): void {
  const { shown, centreOn } = canvas.getState();
  const isSeen = (point: Position) => holdsPoint(shown(), point);
  if (isSeen({ x, y }) && isSeen({ x: x + CARD.w, y: y + CARD.h })) return;
  centreOn({ x: x + CARD.w / 2, y: y + CARD.h / 2 });
}
