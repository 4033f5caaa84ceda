import type { Campaign } from '@main/campaign';
import { putCardAt } from '@main/cards/whereCard';
import type { TableRows } from '@main/store/tables';
import type { Move, Relocation } from '@shared/board/boardItemRequests';
import { isWithin } from '@shared/board/nesting';
import { NEST_TYPES } from '@shared/store/cardTypes';
import { orNull, thingOf } from './boardItems';

type BoardItem = TableRows['board_item'];
type Card = TableRows['entity'];

/** The standard size of a card on a board. */
const CARD = { w: 220, h: 120 };

/** A card dropped on a place of a map. */
interface Arrival {
  card: Card;
  place: Pick<Card, 'id' | 'name'>;
}

export const moveOperations = {
  /**
   * Moves items as one step. Cards can go into and out of buildings and places, take the place of
   * the map they are dropped on, and take the location that the DM was asked about. Answers a line
   * for every card that took a place of a map.
   */
  moveItems(
    this: Campaign,
    moves: readonly Move[],
    relocate: readonly Relocation[] = [],
  ): string[] {
    if (moves.length === 0 && relocate.length === 0) return [];
    const items = new Map(moves.map(({ itemId }) => [itemId, this.itemRow(itemId)]));
    const homes = findHomes(this, moves, items);
    const relocations = relocate.map(({ entityId, placeId }) => ({
      card: this.entityRow(entityId),
      place: placeId ? this.entityRow(placeId) : null,
    }));
    const isRelocated = new Set(relocate.map(({ entityId }) => entityId));
    const free = moves.filter(({ itemId }) => {
      const item = items.get(itemId)!;
      return !homes.has(itemId) && !item.content?.inside && !isRelocated.has(item.entity_id ?? '');
    });
    const arrivals = placesOnMaps(this, free, items);

    this.log.run(moveLabel(this, { items, homes, relocations, arrivals }), (write) => {
      const { linkPositions } = this.boardSettings();
      for (const { itemId, x, y } of moves) {
        const home = homes.get(itemId);
        const content = home === undefined ? undefined : contentIn(items.get(itemId)!, home);
        write.update('board_item', itemId, { x, y, content });
        if (!linkPositions) continue;
        for (const twin of this.twins(itemId)) write.update('board_item', twin.id, { x, y });
      }
      for (const { card, place } of [...arrivals, ...relocations]) {
        putCardAt(this, write, card.id, place);
      }
    });
    return arrivals.map(({ card, place }) => `${card.name} is now at ${place.name}.`);
  },
};

/**
 * The card item that each moved item goes into: null for out of any. Items that stay as they are
 * are left out. Moves of the same drop count too, so two cards can't swallow each other.
 */
function findHomes(
  campaign: Campaign,
  moves: readonly Move[],
  items: ReadonlyMap<string, BoardItem>,
): Map<string, string | null> {
  const homes = new Map<string, string | null>();
  const homeOf = (itemId: string) => {
    if (homes.has(itemId)) return homes.get(itemId);
    return campaign.row('board_item', itemId)?.content?.inside as string | undefined;
  };
  for (const { itemId, inside } of moves) {
    if (inside === undefined) continue;
    const fits =
      inside !== null &&
      canHold(campaign, inside, items.get(itemId)!) &&
      !isWithin(inside, itemId, homeOf);
    homes.set(itemId, fits ? inside : null);
  }
  return homes;
}

function canHold(campaign: Campaign, homeId: string, { board_id }: BoardItem): boolean {
  const home = campaign.row('board_item', homeId);
  if (!home?.entity_id || home.status !== 'active' || home.board_id !== board_id) return false;
  return NEST_TYPES.includes(campaign.entityRow(home.entity_id).type);
}

function contentIn(item: BoardItem, home: string | null): BoardItem['content'] {
  const { inside: _, ...content } = item.content ?? {};
  return orNull(home ? { ...content, inside: home } : content);
}

function moveLabel(
  campaign: Campaign,
  {
    items,
    homes,
    relocations,
    arrivals,
  }: {
    items: ReadonlyMap<string, BoardItem>;
    homes: ReadonlyMap<string, string | null>;
    relocations: { card: Card; place: Card | null }[];
    arrivals: Arrival[];
  },
): string {
  if (relocations.length === 1) {
    const { card, place } = relocations[0]!;
    return `Moved ${card.name} to ${place?.name ?? 'no location'}`;
  }
  if (items.size !== 1) return `Moved ${items.size} items`;
  const [item] = items.values();
  const home = homes.get(item!.id);
  const into = home ? ` into ${campaign.nameOf(campaign.itemRow(home).entity_id!)}` : '';
  const to = arrivals[0] ? ` to ${arrivals[0].place.name}` : into;
  return `Moved ${thingOf(campaign, item!)}${to}`;
}

/** The cards among these moves that land on a place of a map and aren't there yet. */
function placesOnMaps(
  campaign: Campaign,
  moves: readonly Move[],
  items: ReadonlyMap<string, BoardItem>,
): Arrival[] {
  const placeUnder = new Map<string, ReturnType<Campaign['placeFinder']>>();
  return moves.flatMap((move) => {
    const item = items.get(move.itemId)!;
    const card = item.entity_id && campaign.row('entity', item.entity_id);
    if (!card) return [];
    if (!placeUnder.has(item.board_id)) {
      placeUnder.set(item.board_id, campaign.placeFinder(item.board_id));
    }
    const named = move.placeId ? campaign.row('entity', move.placeId) : null;
    const middle = {
      x: move.x + (item.w ?? CARD.w) / 2,
      y: move.y + (item.h ?? CARD.h) / 2,
    };
    const place = named ?? placeUnder.get(item.board_id)!(middle);
    if (!place || place.id === card.id || card.attributes.location === place.name) return [];
    return [{ card, place }];
  });
}
