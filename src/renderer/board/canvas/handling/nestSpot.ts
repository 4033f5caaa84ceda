import type { Position } from '@shared/shell/schemas';
import { type Box, frameBox, overlap } from '../boxes';
import { nestBox } from '../content/frames';
import type { NestingTree } from '../content/nesting';

/** The gaps below a building's card, and between the cards in it: room for the button that folds them. */
const BELOW_NEST = 16;
const BETWEEN = 16;
/** So many columns are tried beside each other. */
const COLUMNS = 6;

interface Nests {
  /** The building or place that takes the card. */
  homeId: string;
  /** The cards and notes that stay where they are. */
  boxes: ReadonlyMap<string, Box>;
  tree: NestingTree;
  /** What has just gone into each, and isn't in the tree yet. */
  joined: ReadonlyMap<string, readonly Box[]>;
}

/**
 * Where a card goes that was dropped onto the card of a building: below it, behind what is in there. It
 * begins a column beside it where the building would otherwise grow over its neighbours.
 */
export function spotInNest(room: Box, nests: Nests): Position {
  const { homeId, tree } = nests;
  const levels = [homeId, ...tree.ancestors(homeId)].flatMap((id) => levelOf(id, nests) ?? []);
  const [{ card, own, outside }] = levels as [Level];
  const isClear = (spot: Box) => {
    let box = spot;
    return levels.every((level) => {
      box = frameBox(level.card, [...level.own, box]);
      return !isOn(box, level.outside);
    });
  };
  const inColumn = (column: number, taken: readonly Box[]) => {
    const x = card.x + column * (Math.max(card.w, room.w) + BETWEEN);
    const y = column === 0 ? card.y + card.h + BELOW_NEST : card.y;
    const spot = { ...room, x, y };
    for (let inTheWay = isOn(spot, taken); inTheWay; inTheWay = isOn(spot, taken)) {
      spot.y = inTheWay.y + inTheWay.h + BETWEEN;
    }
    return spot;
  };
  const columns = Array.from({ length: COLUMNS }, (_, column) => inColumn(column, own));
  return columns.find(isClear) ?? inColumn(0, [...own, ...outside]);
}

/** A building or place that takes a card, or one around it. */
interface Level {
  card: Box;
  /** What lies in it already. */
  own: Box[];
  /** What its frame must not grow over. */
  outside: Box[];
}

function levelOf(id: string, { boxes, tree, joined }: Nests): Level | null {
  const card = boxes.get(id);
  if (!card) return null; // a town that is only a name on the map
  const boxOf = (other: string) => boxes.get(other);
  const inner = tree.childrenOf(id).flatMap((child) => nestBox(child, tree, boxOf) ?? []);
  const own = [...inner, ...(joined.get(id) ?? [])];
  const frame = frameBox(card, own);
  const within = new Set([id, ...tree.descendants(id)]);
  // What it lies over already can't be helped.
  const outside = [...boxes].flatMap(([other, box]) =>
    within.has(other) || overlap(box, frame) ? [] : box,
  );
  return { card, own, outside };
}

const isOn = (box: Box, others: readonly Box[]): Box | undefined =>
  others.find((other) => overlap(box, other));
