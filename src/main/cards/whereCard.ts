import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';
import type { Writer } from '@main/store/writer';
import { textOf } from '@shared/cards/cards';
import { placeKey } from '@shared/places/whereabouts';
import { type EntityType, isEncounterCard } from '@shared/store/cardTypes';

type Card = TableRows['entity'];

/** Cards that others can be at. */
export const PLACES: readonly EntityType[] = ['LOCATION', 'BUILDING'];

/** Within the caller's step a card is at a place from now on, or at none, and nowhere else. */
export function putCardAt(
  campaign: Campaign,
  write: Writer,
  cardId: string,
  place: Pick<Card, 'id' | 'name'> | null,
): void {
  const card = write.get('entity', cardId)!;
  const { location: _, ...attributes } = card.attributes;
  write.update('entity', cardId, {
    attributes: place ? { ...attributes, location: place.name } : attributes,
  });
  moveLinks(campaign, write, card, place);
}

/**
 * The game master has chosen another location for a card. The link that said where it was says now where
 * it is; one to somewhere else had more to tell, and stays.
 */
export function followLocation(campaign: Campaign, write: Writer, card: Card, now: string): void {
  const [oldKey, key] = [textOf(card.attributes, 'location'), now].map(placeKey);
  if (key === oldKey) return;
  const place = campaign
    .cardsInPlay()
    .find(
      ({ id, type, name }) => id !== card.id && PLACES.includes(type) && placeKey(name) === key,
    );
  if (key && !place) return;
  const isOld = (placeId: string) => placeKey(campaign.nameOf(placeId)) === oldKey;
  moveLinks(campaign, write, card, place ?? null, isEncounterCard(card) ? undefined : isOld);
}

/**
 * A card's "located at" links lead to its new place: one of them on each board, the others no longer
 * hold. What is a secret stays one. An encounter is found by its link, so it gets one.
 */
function moveLinks(
  campaign: Campaign,
  write: Writer,
  card: Card,
  place: Pick<Card, 'id'> | null,
  isMoved: (placeId: string) => boolean = () => true,
): void {
  const isPlace = "source_id = ? AND type = 'LOCATED_AT' AND status = 'active' AND NOT is_secret";
  const links = campaign
    .rows('relationship', `${isPlace} ORDER BY rowid`, card.id)
    .filter(({ target_id }) => isMoved(target_id));
  const boards = new Set<string | null>();
  for (const { id, board_id } of links) {
    if (!place || boards.has(board_id)) campaign.setRelationshipStatus(id, 'defunct');
    else write.update('relationship', id, { target_id: place.id });
    boards.add(board_id);
  }
  if (place && links.length === 0 && isEncounterCard(card)) {
    const ends = { sourceId: card.id, targetId: place.id };
    campaign.createRelationship({ ...ends, type: 'LOCATED_AT', isSecret: false });
  }
}
