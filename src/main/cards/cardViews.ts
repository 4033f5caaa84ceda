import type { Campaign } from '@main/campaign';
import type { KeptKey } from '@main/store/keptByKey';
import type { TableRows } from '@main/store/tables';
import { groupBy } from '@shared/basics/groupBy';
import { isSameList } from '@shared/basics/isSameList';
import type { ActMark } from '@shared/board/storylines';
import type { EntityView } from '@shared/cards/cards';

const STORYLINES_OF_CARDS = Symbol('storylines of cards');

type Card = TableRows['entity'];

export const cardViewOperations = {
  entityView(this: Campaign, id: string): EntityView {
    return this.viewCards([this.entityRow(id)])[0]!;
  },

  /** Card rows as the windows receive them. */
  viewCards(this: Campaign, cards: readonly Card[]): EntityView[] {
    // Looking up a few cards is quick, but for many it's quicker to know it of all.
    const ids = cards.length > 100 ? undefined : cards.map(({ id }) => id);
    const storylines = ids ? storylinesOf(this, ids) : this.storylinesOfCards();
    const marks = ids ? this.actMarks(ids) : this.allActMarks();
    return cards.map((card) => toEntityView(card, storylines.get(card.id), marks.get(card.id)));
  },

  /** The same for a list that is asked for after every edit; `key` is as for `madeOfEach`. */
  viewManyCards(this: Campaign, key: KeptKey, cards: readonly Card[]): readonly EntityView[] {
    const storylines = this.storylinesOfCards();
    const marks = this.allActMarks();
    const view = (card: Card) => toEntityView(card, storylines.get(card.id), marks.get(card.id));
    return this.madeOfEach(key, cards, view, [storylines, marks]);
  },

  storylinesOfCards(this: Campaign): Map<string, string[]> {
    return this.whileSame(['storyline_entity'], STORYLINES_OF_CARDS, () => storylinesOf(this));
  },
};

/** A card that didn't change is the same object as before, and so is its view. */
const views = new WeakMap<Card, EntityView>();

function toEntityView(card: Card, storylineIds: string[] = [], acts: ActMark[] = []): EntityView {
  const last = views.get(card);
  if (last && isSameList(last.storylineIds, storylineIds) && isSameList(last.acts, acts))
    return last;
  const { id, type, name, attributes, tags, status, parent_id: parentId, hidden } = card;
  const view = { id, type, name, attributes, tags, status, parentId, storylineIds, hidden, acts };
  views.set(card, view);
  return view;
}

function storylinesOf(campaign: Campaign, cardIds?: string[]): Map<string, string[]> {
  const ties = tiesOf(campaign, 'storyline_entity', cardIds);
  const ofCard = groupBy(ties, ([cardId]) => cardId);
  return new Map([...ofCard].map(([cardId, ties]) => [cardId, ties.map(([, id]) => id)]));
}

const TIED_TO = { storyline_entity: 'storyline_id', act_entity: 'act_id' };

/** The storylines or acts that cards belong to, as pairs of ids; those of all cards without a list. */
export function tiesOf(
  campaign: Campaign,
  table: keyof typeof TIED_TO,
  cardIds?: readonly string[],
): [cardId: string, otherId: string][] {
  const ties = `SELECT entity_id, ${TIED_TO[table]} FROM ${table} WHERE status = 'active'`;
  const whose = cardIds ? ' AND entity_id IN (SELECT value FROM json_each(?))' : '';
  return campaign.db
    .prepare<string[], [string, string]>(ties + whose)
    .raw()
    .all(...(cardIds ? [JSON.stringify(cardIds)] : []));
}
