import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';
import type { Writer } from '@main/store/writer';
import { textOf } from '@shared/cards/cards';
import { placeKey } from '@shared/places/whereabouts';
import { type EntityType, isEncounterCard } from '@shared/store/cardTypes';

type Card = TableRows['entity'];
type Link = TableRows['relationship'];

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
  moveLinks(campaign, write, card, placeLinks(campaign, cardId), place);
}

/**
 * The game master has chosen a location for a card. The link that said where it was says now where it is;
 * one to somewhere else had more to tell, and stays.
 */
export function followLocation(campaign: Campaign, write: Writer, card: Card, now: string): void {
  const links = placeLinks(campaign, card.id);
  const placeOf = ({ target_id }: Link) => placeKey(campaign.nameOf(target_id));
  // Where nothing is written, the sheet shows the link's place.
  const before = placeKey(textOf(card.attributes, 'location')) || (links[0] && placeOf(links[0]));
  const key = placeKey(now);
  if (key === before) return;
  const place = campaign
    .cardsInPlay()
    .find(
      ({ id, type, name }) => id !== card.id && PLACES.includes(type) && placeKey(name) === key,
    );
  if (key && !place) return;
  const moved = isEncounterCard(card) ? links : links.filter((link) => placeOf(link) === before);
  moveLinks(campaign, write, card, moved, place ?? null);
}

/** A card's "located at" links, the oldest first. What is a secret stays one. */
const placeLinks = (campaign: Campaign, cardId: string): Link[] =>
  campaign.rows(
    'relationship',
    `source_id = ? AND type = 'LOCATED_AT' AND status = 'active' AND NOT is_secret ORDER BY rowid`,
    cardId,
  );

/**
 * The links lead to the card's new place: one of them on each board, the others no longer hold. An
 * encounter is found by its link, so it gets one.
 */
function moveLinks(
  campaign: Campaign,
  write: Writer,
  card: Card,
  links: readonly Link[],
  place: Pick<Card, 'id'> | null,
): void {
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
