import type { Campaign } from '@main/campaign';
import { byName, compareNames } from '@shared/board/byName';
import type { EntityView } from '@shared/board/cards';
import { groupBy } from '@shared/board/groupBy';
import { type SearchAnswer, type SearchFilters, searchText } from '@shared/board/librarySearch';
import { HAS_STATBLOCK } from '@shared/store/cardTypes';
import { leadingNumber } from '@shared/store/numbers';
import { crToNumber, readStatBlock, statLine } from '@shared/store/statBlock';

/** A card in play with what a search asks about it. */
interface SearchEntry {
  entity: EntityView;
  line: string;
  text: string;
  cr: number | null;
  hp: number | null;
}

export const searchOperations = {
  /** The cards in play that match, by name. The query is one piece, not a list of words. */
  search(this: Campaign, filters: SearchFilters): SearchAnswer {
    const { entries, tags } = this.whileUnchanged('search', () => searchIndex(this));
    const query = filters.query.trim().toLowerCase();
    const results = entries
      .filter(({ entity }) => !filters.type || entity.type === filters.type)
      .filter(({ entity }) => !filters.tag || entity.tags.includes(filters.tag))
      .filter(({ cr }) => isBetween(cr, filters.crMin, filters.crMax))
      .filter(({ hp }) => isBetween(hp, filters.hpMin, filters.hpMax))
      .filter(({ text }) => text.includes(query))
      .map(({ entity, line }) => ({ entity, line }));
    return { results, tags };
  },
};

/** Without a bound every card passes, also one without the number. */
function isBetween(value: number | null, min?: number, max?: number): boolean {
  if (min === undefined && max === undefined) return true;
  return value !== null && value >= (min ?? -Infinity) && value <= (max ?? Infinity);
}

function searchIndex(campaign: Campaign): { entries: SearchEntry[]; tags: string[] } {
  const cards = campaign.viewCards(campaign.rows('entity', "status != 'defunct' ORDER BY rowid"));
  const abilities = groupBy(
    campaign.rows('ability', "status = 'active'"),
    (ability) => ability.entity_id,
  );
  const entries = cards.map((entity) => {
    const names = (abilities.get(entity.id) ?? []).map(({ name }) => name);
    return toEntry(entity, names);
  });
  const tags = new Set(cards.flatMap((card) => card.tags));
  return {
    entries: entries.sort((a, b) => byName(a.entity, b.entity)),
    tags: [...tags].sort(compareNames),
  };
}

function toEntry(entity: EntityView, abilityNames: string[]): SearchEntry {
  const { summary, location, statblock } = entity.attributes;
  const block = HAS_STATBLOCK.includes(entity.type) ? readStatBlock(statblock) : null;
  const about = typeof summary === 'string' && summary ? summary : block && statLine(block);
  const where = typeof location === 'string' ? location : '';
  return {
    entity,
    line: [about, where].filter(Boolean).join(' · '),
    text: `${searchText(entity)} ${abilityNames.join(' ').toLowerCase()}`,
    cr: block && crToNumber(block.cr),
    hp: block && leadingNumber(block.hp),
  };
}
