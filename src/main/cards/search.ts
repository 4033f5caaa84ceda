import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';
import { textOf } from '@shared/cards/cards';
import { type SearchAnswer, type SearchFilters, searchText } from '@shared/cards/librarySearch';
import { byName, compareNames } from '@shared/store/byName';
import { leadingNumber } from '@shared/store/numbers';
import { crToNumber, type StatBlock, statBlockOf, statLine } from '@shared/store/statBlock';

type Card = TableRows['entity'];

export const searchOperations = {
  /** The cards in play that match, by name. The query is one piece, not a list of words. */
  search(this: Campaign, filters: SearchFilters): SearchAnswer {
    const { type, tag, crMin, crMax, hpMin, hpMax } = filters;
    const query = filters.query.trim().toLowerCase();
    const cards = this.cardsInPlay();
    const texts = query && this.whileUnchanged('search texts', () => searchTexts(this, cards));

    const found = cards
      .filter((card) => !type || card.type === type)
      .filter((card) => !tag || card.tags.includes(tag))
      .filter((card) => !texts || texts.get(card.id)!.includes(query))
      .filter((card) => isBetween(card, ({ cr }) => crToNumber(cr), crMin, crMax))
      .filter((card) => isBetween(card, ({ hp }) => leadingNumber(hp), hpMin, hpMax))
      .sort(byName);
    return {
      results: this.viewCards(found).map((entity) => ({ entity, line: lineOf(entity) })),
      tags: [...new Set(cards.flatMap((card) => card.tags))].sort(compareNames),
    };
  },
};

/** What a query looks through in a card itself; it stays with the card until that changes. */
const ownTexts = new WeakMap<Card, string>();

function ownText(card: Card): string {
  const text = ownTexts.get(card) ?? searchText(card);
  ownTexts.set(card, text);
  return text;
}

/** What a query looks through, by card id: the card's texts and the names of its abilities. */
function searchTexts(campaign: Campaign, cards: readonly Card[]): Map<string, string> {
  const texts = new Map(cards.map((card) => [card.id, ownText(card)]));
  const abilities = campaign.db
    .prepare<[], [string, string]>("SELECT entity_id, name FROM ability WHERE status = 'active'")
    .raw()
    .all();
  for (const [cardId, name] of abilities) {
    const text = texts.get(cardId);
    if (text !== undefined) texts.set(cardId, `${text} ${name.toLowerCase()}`);
  }
  return texts;
}

/** Without a bound every card passes, also one without the number. */
function isBetween(
  card: Card,
  numberOf: (block: StatBlock) => number | null,
  min = -Infinity,
  max = Infinity,
): boolean {
  if (min === -Infinity && max === Infinity) return true;
  const block = statBlockOf(card);
  const number = block && numberOf(block);
  return number !== null && number >= min && number <= max;
}

/** A card in one line: what it is, and where. */
function lineOf(card: Pick<Card, 'type' | 'attributes'>): string {
  const summary = textOf(card.attributes, 'summary');
  const block = summary ? null : statBlockOf(card);
  const what = block ? statLine(block) : summary;
  return [what, textOf(card.attributes, 'location')].filter(Boolean).join(' · ');
}
