import type { Campaign } from '@main/campaign';
import { byName } from '@shared/basics/byName';
import { changedThings } from '@shared/basics/differences';
import type { CardRef } from '@shared/cards/cards';
import type { TableRows } from './tables';

const CARDS_IN_PLAY = Symbol('cards in play');
const CARDS_IN_SHORT = Symbol('cards in short');
const CARDS_BY_NAME = Symbol('cards by name');

type Card = TableRows['entity'];

export const cardsInPlayOperations = {
  /**
   * Every card that isn't in History. After a change most cards are what they were: those stay the
   * same objects, so what is worked out from a card can be kept with it. They are only to be read.
   */
  cardsInPlay(this: Campaign): readonly Card[] {
    return this.madeOfEach(CARDS_IN_PLAY, this.allRows('entity'), (card) =>
      card.status === 'defunct' ? null : card,
    );
  },

  cardsByName(this: Campaign): readonly Card[] {
    return this.whileSame<ByName>(['entity'], CARDS_BY_NAME, (last) => {
      const cards = this.cardsInPlay();
      return { cards, sorted: sortedAgain(last, cards) };
    }).sorted;
  },

  /** The cards that aren't in History in short, by name. */
  cardRefs(this: Campaign): readonly CardRef[] {
    return this.madeOfEach(CARDS_IN_SHORT, this.cardsByName(), toRef);
  },
};

export const toRef = ({ id, type, name, status }: Card): CardRef => ({ id, type, name, status });

interface ByName {
  cards: readonly Card[];
  sorted: readonly Card[];
}

/** So many new cards are sorted faster with all others. */
const MANY = 100;

/** Most of the list was in order the last time: only what is new since looks for its place. */
function sortedAgain(last: ByName | undefined, cards: readonly Card[]): readonly Card[] {
  const { gone, come } = changedThings(last?.cards ?? [], cards);
  if (!last || gone.length + come.length > MANY) return cards.toSorted(byName);
  const sorted = last.sorted.slice();
  for (const card of gone) sorted.splice(sorted.indexOf(card), 1);
  for (const card of come) sorted.splice(placeFor(card, sorted), 0, card);
  return sorted;
}

function placeFor(card: Card, sorted: readonly Card[]): number {
  let [from, to] = [0, sorted.length];
  while (from < to) {
    const middle = (from + to) >> 1;
    if (byName(sorted[middle]!, card) <= 0) from = middle + 1;
    else to = middle;
  }
  return from;
}
