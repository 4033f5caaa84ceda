import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';
import { compareNames } from '@shared/basics/byName';
import { keptWith } from '@shared/basics/keptWith';
import { comparable } from '@shared/basics/nameRank';
import { leadingNumber } from '@shared/basics/numbers';
import { cardInShort } from '@shared/cards/cardInShort';
import { type EntityView, textOf } from '@shared/cards/cards';
import { type SearchAnswer, type SearchFilters, searchText } from '@shared/cards/librarySearch';
import { formerNamesKey } from '@shared/reference/formerNames';
import { crToNumber, type StatBlock, statBlockOf } from '@shared/store/statBlock';

const FOUND = Symbol('search');
const NAMES_OF_ABILITIES = Symbol('names of abilities');

type Card = TableRows['entity'];

export const searchOperations = {
  /** The cards in play that match, by name. The query is one piece, not a list of words. */
  search(this: Campaign, filters: SearchFilters): SearchAnswer {
    return this.whileUnchanged([FOUND, JSON.stringify(filters)], () => find(this, filters));
  },
};

function find(campaign: Campaign, filters: SearchFilters): SearchAnswer {
  const { type, tag, crMin, crMax, hpMin, hpMax } = filters;
  const query = comparable(filters.query.trim());
  const cards = campaign.cardsByName();
  const abilities = campaign.whileSame(['ability'], NAMES_OF_ABILITIES, () =>
    abilityNames(campaign),
  );
  const isFound = (card: Card) =>
    ownText(card).includes(query) || abilities.get(card.id)?.includes(query);

  const found = cards
    .filter((card) => !type || card.type === type)
    .filter((card) => !tag || card.tags.includes(tag))
    .filter((card) => !query || isFound(card))
    .filter((card) => isBetween(card, ({ cr }) => crToNumber(cr), crMin, crMax))
    .filter((card) => isBetween(card, ({ hp }) => leadingNumber(hp), hpMin, hpMax));
  return {
    results: campaign.viewCards(found).map(toResult),
    tags: [...new Set(cards.flatMap((card) => card.tags))].sort(compareNames),
  };
}

/** By card id. */
function abilityNames(campaign: Campaign): Map<string, string> {
  const names = new Map<string, string>();
  for (const { entity_id: cardId, name, status } of campaign.allRows('ability')) {
    if (status !== 'active') continue;
    const others = names.get(cardId);
    names.set(cardId, (others ? `${others} ` : '') + comparable(name));
  }
  return names;
}

const toResult = keptWith((entity: EntityView) => ({ entity, line: lineOf(entity) }));

/** A card's own texts, with what the rules once called such a creature or thing. */
const ownText = keptWith((card: Card) => `${searchText(card)} \n ${formerNamesKey(card.name)}`);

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
const lineOf = (card: Pick<Card, 'type' | 'attributes'>): string =>
  [cardInShort(card), textOf(card.attributes, 'location')].filter(Boolean).join(' · ');
