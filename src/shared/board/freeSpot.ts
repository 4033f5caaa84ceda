import type { Position } from '@shared/basics/schemas';

/** The room a new card asks for on a board. */
export const SLOT = { w: 250, h: 170 };

/** The free place nearest to `start` for a new card: ring by ring around it, each ring from its top left. */
export function freeSpot(start: Position, items: readonly Position[]): Position {
  // An item takes four slots at most, when it lies between them: so one of these rings has a free one.
  const rings = Math.ceil(Math.sqrt(items.length));
  const taken = slotsTaken(start, items, rings);
  for (let ring = 0; ; ring++) {
    for (let row = -ring; row <= ring; row++) {
      const isEdgeRow = Math.abs(row) === ring;
      for (let column = -ring; column <= ring; column += isEdgeRow ? 1 : 2 * ring) {
        if (taken[slotAt(column, row, rings)]) continue;
        return { x: start.x + column * SLOT.w, y: start.y + row * SLOT.h };
      }
    }
  }
}

function slotsTaken(start: Position, items: readonly Position[], rings: number): Uint8Array {
  const taken = new Uint8Array((2 * rings + 1) ** 2);
  for (const item of items) {
    const [x, y] = [(item.x - start.x) / SLOT.w, (item.y - start.y) / SLOT.h];
    if (Math.abs(x) >= rings + 1 || Math.abs(y) >= rings + 1) continue;
    for (let row = Math.floor(y); row <= Math.ceil(y); row++) {
      for (let column = Math.floor(x); column <= Math.ceil(x); column++) {
        if (Math.max(Math.abs(column), Math.abs(row)) > rings) continue;
        taken[slotAt(column, row, rings)] = 1;
      }
    }
  }
  return taken;
}

const slotAt = (column: number, row: number, rings: number): number =>
  (row + rings) * (2 * rings + 1) + column + rings;

/** How far a card steps aside, so that the name of the one below it can still be read. */
const STEP = 40;

/** The place itself, unless a card there would be hidden: then a little further down to the right. */
export function besideOthers({ x, y }: Position, cards: readonly Position[]): Position {
  const hides = (card: Position) => Math.abs(card.x - x) < STEP && Math.abs(card.y - y) < STEP;
  while (cards.some(hides)) {
    x += STEP;
    y += STEP;
  }
  return { x, y };
}
