import { addToGroup } from '@shared/basics/groupBy';
import type { Position } from '@shared/basics/schemas';
import type { Move } from '@shared/board/boardItemRequests';
import type { BoardView } from '@shared/board/boards';
import type { EntityView } from '@shared/cards/cards';
import { NEST_TYPES } from '@shared/store/cardTypes';
import { type Box, holdsPoint, middleOf, overlap } from '../boxes';
import { nestBox, type StartBoxes } from '../content/frames';
import { innermostNest, type NestingTree } from '../content/nesting';
import {
  type BoardNode,
  type CardNode,
  itemOf,
  nodeBox,
  type RegionNode,
} from '../nodes/boardNodes';
import { roomOf, spotInNest } from './nestSpot';

/** What was dragged, and where it was let go. */
interface Drop {
  nodes: readonly BoardNode[];
  view: BoardView;
  tree: NestingTree;
  startBoxes: StartBoxes;
  draggedIds: readonly string[];
  /** The node under the pointer. */
  mainId: string;
  point: Position | null;
  /** The place that a map under the cards has at a point. */
  placeAt: (point: Position) => EntityView | null | undefined;
}

interface DropOnNames extends Drop {
  /** The names of places on the maps under the cards. Hundreds of cards may be dropped: they are gathered once. */
  names: readonly RegionNode[];
}

/** The item of the building or place that a card goes into; null: out of any. */
export type NewHomes = ReadonlyMap<string, string | null>;

/** What the core is told about a drop. */
export function movesAfter(cards: Drop): { moves: Move[]; newHomes: NewHomes } {
  const { view, tree, nodes } = cards;
  const drop = { ...cards, names: nodes.filter((node) => node.type === 'region') };
  const byId = new Map(nodes.map((node) => [node.id, node]));
  const movedItems = [...new Set(drop.draggedIds.map(itemOf))];
  const moving = new Set(movedItems.flatMap((id) => [id, ...tree.descendants(id)]));

  const newHomes = findNewHomes(drop, movedItems, moving, byId);
  const pushes = pushOut(newHomes, moving, drop);
  const stored = new Map(view.items.map((item) => [item.id, item]));

  const moves = [...moving].flatMap((itemId): Move[] => {
    const item = stored.get(itemId);
    const at = byId.get(itemId)?.position ?? foldedPosition(itemId, drop, byId);
    if (!item || !at) return [];
    const push = pushes.get(itemId) ?? { x: 0, y: 0 };
    const x = Math.round(at.x + push.x);
    const y = Math.round(at.y + push.y);
    const inside = newHomes.get(itemId);
    if (x === item.x && y === item.y && inside === undefined) return [];
    if (inside !== undefined) return [{ itemId, x, y, inside }];
    return [{ itemId, x, y, placeId: placeUnder(byId.get(itemId), drop) }];
  });
  return { moves, newHomes };
}

/** A card inside a folded one is not on the canvas; it moves with what it lies in. */
function foldedPosition(
  itemId: string,
  { tree, view }: Drop,
  byId: ReadonlyMap<string, BoardNode>,
): Position | null {
  const carrier = [...tree.ancestors(itemId)].map((id) => byId.get(id)).find((node) => node);
  const itemAt = (id: string) => view.items.find((item) => item.id === id);
  const from = carrier && itemAt(carrier.id);
  const item = itemAt(itemId);
  if (!carrier || !from || !item) return null;
  return { x: item.x + carrier.position.x - from.x, y: item.y + carrier.position.y - from.y };
}

/** The place whose name on a map picture the card was dropped on. */
function placeUnder(node: BoardNode | undefined, drop: DropOnNames): string | null {
  if (node?.type !== 'card') return null;
  const { names, mainId, point } = drop;
  const at = (node.id === mainId && point) || middleOf(nodeBox(node));
  return names.findLast((name) => holdsPoint(nodeBox(name), at))?.data.entity.id ?? null;
}

function findNewHomes(
  drop: DropOnNames,
  movedItems: readonly string[],
  moving: ReadonlySet<string>,
  byId: ReadonlyMap<string, BoardNode>,
): Map<string, string | null> {
  const { tree, mainId, point } = drop;
  const nests = drop.nodes.flatMap((node) =>
    isNest(node) && !moving.has(node.id)
      ? { id: node.id, box: dropBox(node, drop, moving, byId) }
      : [],
  );
  const homes = new Map<string, string | null>();
  for (const itemId of movedItems) {
    const node = byId.get(itemId);
    const parent = tree.parent(itemId);
    if (node?.type !== 'card' || (parent && movedItems.includes(parent))) continue;
    const at = (itemId === mainId && point) || middleOf(nodeBox(node));
    const home = innermostNest(at, nests)?.id ?? null;
    if (home === parent || (!home && staysUnseen(node, at, drop, byId))) continue;
    homes.set(itemId, home);
  }
  return homes;
}

/**
 * A town that is only a name on the map, say, has no frame that a card could be dragged out of: the card
 * stays in it until it lands on another place of a map.
 */
function staysUnseen(
  node: CardNode,
  at: Position,
  drop: DropOnNames,
  byId: ReadonlyMap<string, BoardNode>,
): boolean {
  const parent = drop.tree.parent(node.id)!;
  if (byId.has(parent)) return false;
  const placeId = placeUnder(node, drop) ?? drop.placeAt(at)?.id;
  return !placeId || placeId === drop.view.items.find(({ id }) => id === parent)?.entityId;
}

const isNest = (node: BoardNode): node is CardNode =>
  node.type === 'card' && NEST_TYPES.includes(node.data.entity.type);

/** Where a card has to be let go to get into a building or place: on its card or in its frame. */
function dropBox(
  nest: CardNode,
  { tree, startBoxes }: Drop,
  moving: ReadonlySet<string>,
  byId: ReadonlyMap<string, BoardNode>,
): Box {
  const boxOf = (id: string) => {
    const node = byId.get(id);
    return moving.has(id) ? startBoxes.get(id) : node && nodeBox(node);
  };
  return nestBox(nest.id, tree, boxOf)!;
}

/** A card dropped onto the card of a building goes below it, with everything inside it. */
function pushOut(
  newHomes: NewHomes,
  moving: ReadonlySet<string>,
  { tree, nodes }: Drop,
): Map<string, Position> {
  const pushes = new Map<string, Position>();
  if (newHomes.size === 0) return pushes;
  /** What the same drop has put into each. */
  const joined = new Map<string, Box[]>();
  const cards = nodes.filter(({ type }) => type === 'card' || type === 'note');
  const nests = new Set(cards.flatMap((node) => (isNest(node) ? node.id : [])));
  const boxes = new Map(cards.map((node) => [node.id, nodeBox(node)]));
  const standing = new Map([...boxes].filter(([id]) => !moving.has(id)));
  for (const [itemId, homeId] of newHomes) {
    const home = homeId && standing.get(homeId);
    if (!home || !overlap(boxes.get(itemId)!, home)) continue;
    const room = roomOf(itemId, { boxes, nests, tree })!;
    const spot = spotInNest(room, { homeId, boxes: standing, nests, tree, joined });
    const push = { x: spot.x - room.x, y: spot.y - room.y };
    addToGroup(joined, homeId, { ...room, ...spot });
    for (const id of [itemId, ...tree.descendants(itemId)]) pushes.set(id, push);
  }
  return pushes;
}
