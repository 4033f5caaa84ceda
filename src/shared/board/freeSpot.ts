import type { Position } from '@shared/shell/schemas';

/** The room a new card asks for on a board. */
export const SLOT = { w: 250, h: 170 };
const RINGS = 12;

/**
 * The free place nearest to `start` for a new card: ring by ring around it, each ring from its top
 * left. On a board that is full all around, the answer is `start` itself.
 */
export function freeSpot(start: Position, items: readonly Position[]): Position {
  for (let ring = 0; ring < RINGS; ring++) {
    for (let row = -ring; row <= ring; row++) {
      const isEdgeRow = Math.abs(row) === ring;
      for (let column = -ring; column <= ring; column += isEdgeRow ? 1 : 2 * ring) {
        const spot = { x: start.x + column * SLOT.w, y: start.y + row * SLOT.h };
        if (isClear(spot, items)) return spot;
      }
    }
  }
  return start;
}

function isClear(spot: Position, items: readonly Position[]): boolean {
  return items.every(
    (item) => Math.abs(item.x - spot.x) >= SLOT.w || Math.abs(item.y - spot.y) >= SLOT.h,
  );
}
