import type { Position } from '@shared/basics/schemas';

/** The room a new card asks for on a board. */
export const SLOT = { w: 250, h: 170 };
/** The usual width of a card in it. */
const CARD_W = 220;

/** What lies on a board. Without a size it takes the room of a card. */
export interface Lying extends Position {
  w?: number | null;
  h?: number | null;
}

/** The free place nearest to `start` for a new card: ring by ring around it, each ring from its top left. */
export function freeSpot(start: Position, items: readonly Lying[]): Position {
  // All slots that they can take, when each lies between some: so one of these rings has a free one.
  const most = items.reduce((sum, item) => sum + across(item) * down(item), 0);
  const rings = Math.ceil(Math.sqrt(most) / 2);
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

const across = ({ w }: Lying) => Math.ceil((w ?? SLOT.w) / SLOT.w) + 1;
const down = ({ h }: Lying) => Math.ceil((h ?? SLOT.h) / SLOT.h) + 1;

function slotsTaken(start: Position, items: readonly Lying[], rings: number): Uint8Array {
  const taken = new Uint8Array((2 * rings + 1) ** 2);
  for (const item of items) {
    const [x, y] = [(item.x - start.x) / SLOT.w, (item.y - start.y) / SLOT.h];
    // A card there begins less than a slot before the item, and before its end.
    const [right, low] = [x + (item.w ?? SLOT.w) / SLOT.w, y + (item.h ?? SLOT.h) / SLOT.h];
    const lastRow = Math.min(rings, Math.ceil(low) - 1);
    const lastColumn = Math.min(rings, Math.ceil(right) - 1);
    for (let row = Math.max(-rings, Math.floor(y)); row <= lastRow; row++) {
      for (let column = Math.max(-rings, Math.floor(x)); column <= lastColumn; column++) {
        taken[slotAt(column, row, rings)] = 1;
      }
    }
  }
  return taken;
}

const slotAt = (column: number, row: number, rings: number): number =>
  (row + rings) * (2 * rings + 1) + column + rings;

/** To the right of everything, from its top on: where something large has room. */
export function besideAll(items: readonly Lying[]): Position {
  if (items.length === 0) return { x: 0, y: 0 };
  return {
    x: Math.max(...items.map(({ x, w }) => x + (w ?? SLOT.w))) + SLOT.w - CARD_W,
    y: Math.min(...items.map(({ y }) => y)),
  };
}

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
