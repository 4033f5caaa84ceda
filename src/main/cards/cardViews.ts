import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';
import type { ActMark } from '@shared/board/storylines';
import type { CardRef, EntityView } from '@shared/cards/cards';
import { byName } from '@shared/store/byName';

export const cardViewOperations = {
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

  /** The cards that aren't in History in short, by name. */
  cardRefs(this: Campaign): CardRef[] {
    return this.whileUnchanged('cards in short', () =>
      this.cardsInPlay()
        .map(({ id, type, name, status }) => ({ id, type, name, status }))
        .sort(byName),
    );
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
  const storylines = new Map<string, string[]>();
  for (const [cardId, storylineId] of tiesOf(campaign, 'storyline_entity', cardIds)) {
    const storylineIds = storylines.get(cardId);
    if (storylineIds) storylineIds.push(storylineId);
    else storylines.set(cardId, [storylineId]);
  }
  return storylines;
}

const TIED_TO = { storyline_entity: 'storyline_id', act_entity: 'act_id' };

/** The storylines or acts that cards belong to, as pairs of ids. */
export function tiesOf(
  campaign: Campaign,
  table: keyof typeof TIED_TO,
  cardIds: readonly string[],
): [cardId: string, otherId: string][] {
  const ties = `SELECT entity_id, ${TIED_TO[table]} FROM ${table} WHERE status = 'active'`;
  // Looking up a few cards is quick, but for many it's quicker to read the whole table.
  const isMany = cardIds.length > 100;
  const whose = 'entity_id IN (SELECT value FROM json_each(?))';
  const statement = campaign.db
    .prepare<string[], [string, string]>(isMany ? ties : `${ties} AND ${whose}`)
    .raw();
  return isMany ? statement.all() : statement.all(JSON.stringify(cardIds));
}
