import type { Position } from '@shared/shell/schemas';

/** The room a new card asks for on a board. */
export const SLOT = { w: 250, h: 170 };

/** The free place nearest to `start` for a new card: ring by ring around it, each ring from its top left. */
export function freeSpot(start: Position, items: readonly Position[]): Position {
  const taken = new Set(items.flatMap((item) => slotsUnder(start, item)));
  for (let ring = 0; ; ring++) {
    for (let row = -ring; row <= ring; row++) {
      const isEdgeRow = Math.abs(row) === ring;
      for (let column = -ring; column <= ring; column += isEdgeRow ? 1 : 2 * ring) {
        if (taken.has(slotName(column, row))) continue;
        return { x: start.x + column * SLOT.w, y: start.y + row * SLOT.h };
      }
    }
  }
}

const slotName = (column: number, row: number): string => `${column} ${row}`;

/** The slots around `start` that an item lies in: one, or up to four when it lies between them. */
function slotsUnder(start: Position, { x, y }: Position): string[] {
  const rows = steps((y - start.y) / SLOT.h);
  return steps((x - start.x) / SLOT.w).flatMap((column) =>
    rows.map((row) => slotName(column, row)),
  );
}

const steps = (at: number): number[] => [...new Set([Math.floor(at), Math.ceil(at)])];
