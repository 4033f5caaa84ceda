import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';
import { byName } from '@shared/board/byName';
import type { CardRef, EntityView } from '@shared/board/cards';
import type { ActMark } from '@shared/board/storylines';

export const cardViewOperations = {
  /** The cards among these ids, in the order of storage. */
  entityViews(this: Campaign, ids: readonly string[]): EntityView[] {
    const cards = this.rows(
      'entity',
      'id IN (SELECT value FROM json_each(?)) ORDER BY rowid',
      JSON.stringify(ids),
    );
    return this.viewCards(cards);
  },

  entityView(this: Campaign, id: string): EntityView {
    return this.viewCards([this.entityRow(id)])[0]!;
  },

  /** Card rows as the windows receive them. */
  viewCards(this: Campaign, cards: TableRows['entity'][]): EntityView[] {
    const ids = cards.map(({ id }) => id);
    const storylines = storylinesOf(this, ids);
    const marks = this.actMarks(ids);
    return cards.map((card) => toEntityView(card, storylines.get(card.id), marks.get(card.id)));
  },

  /** Every card that isn't in History, by name. */
  cardRefs(this: Campaign): CardRef[] {
    const cards = this.db
      .prepare<[], CardRef>("SELECT id, type, name, status FROM entity WHERE status != 'defunct'")
      .all();
    return cards.sort(byName);
  },
};

function toEntityView(
  card: TableRows['entity'],
  storylineIds: string[] = [],
  acts: ActMark[] = [],
): EntityView {
  const { id, type, name, attributes, tags, status, parent_id: parentId, hidden } = card;
  return { id, type, name, attributes, tags, status, parentId, storylineIds, hidden, acts };
}

function storylinesOf(campaign: Campaign, cardIds: string[]): Map<string, string[]> {
  const memberships = campaign.db
    .prepare<[string], { entity_id: string; storyline_id: string }>(
      `SELECT entity_id, storyline_id FROM storyline_entity
       WHERE status = 'active' AND entity_id IN (SELECT value FROM json_each(?))`,
    )
    .all(JSON.stringify(cardIds));
  const ofCard = new Map<string, string[]>();
  for (const { entity_id: cardId, storyline_id: storylineId } of memberships) {
    const storylineIds = ofCard.get(cardId);
    if (storylineIds) storylineIds.push(storylineId);
    else ofCard.set(cardId, [storylineId]);
  }
  return ofCard;
}
