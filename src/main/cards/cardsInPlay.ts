import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';
import { byName } from '@shared/store/byName';

type Card = TableRows['entity'];

export const cardsInPlayOperations = {
  /**
   * Every card that isn't in History. After a change most cards are what they were: those stay the
   * same objects, so what is worked out from a card can be kept with it. They are only to be read.
   */
  cardsInPlay(this: Campaign): readonly Card[] {
    return this.whileSame(['entity'], 'cards in play', () =>
      this.allRows('entity').filter(({ status }) => status !== 'defunct'),
    );
  },

  cardsByName(this: Campaign): readonly Card[] {
    return this.whileSame<readonly Card[]>(['entity'], 'cards by name', (last = []) =>
      sortedAgain(last, this.cardsInPlay()),
    );
  },
};

/** So many new cards are sorted faster with all others. */
const MANY = 100;

/** Most of the list was in order the last time: only what is new since looks for its place. */
function sortedAgain(last: readonly Card[], cards: readonly Card[]): Card[] {
  const added = new Set(cards);
  const sorted = last.filter((card) => added.delete(card));
  if (added.size > MANY) return cards.toSorted(byName);
  for (const card of added) sorted.splice(placeFor(card, sorted), 0, card);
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
