import { keptWith } from '@shared/basics/keptWith';
import { leadingNumber } from '@shared/basics/numbers';
import type { NewAbility } from '@shared/cards/abilities';
import type { Attributes } from '@shared/cards/cards';
import { entryMatches } from '@shared/reference/entryMatch';
import { foldQuery } from '@shared/reference/foldQuery';
import { plainRules } from '@shared/reference/plainRules';
import { SRD_PAGE } from '@shared/reference/srdSource';
import type { BookCounts, CountSearch } from '@shared/rulebooks/bookRequests';
import {
  type MonsterRow,
  type MonsterSummary,
  type MonsterView,
  type RulesTexts,
  SRD_LICENSE,
  SRD_SOURCE,
  type SrdAttacks,
  type SrdFilters,
  type SrdItem,
  type SrdSearchAnswer,
} from '@shared/rulebooks/srd';
import { crToNumber } from '@shared/store/statBlock';
import {
  type Merged,
  mergeBooks,
  monsterRow,
  type RulesMonster,
  type SourceBook,
} from './books/merged';
import { byKey, srdItemsByKey, srdMonstersByKey, srdWeapons } from './srdTables';

/*
 * What the program answers when it is asked for a creature, an item or a spell of the rules, with
 * those of the open campaign's rule books.
 */

/** Where the books come from: the program sets it as it starts. The same list until a book changes. */
export const openBooks = { list: (): readonly SourceBook[] => NO_BOOKS };
const NO_BOOKS: readonly SourceBook[] = [];

let merged: Merged | undefined;

function all(): Merged {
  const books = openBooks.list();
  if (merged?.books !== books) merged = mergeBooks(books);
  return merged;
}

/** The most results of each kind that one search answers. */
const MAX_RESULTS = 60;

const LICENSE_PAGE = 'https://creativecommons.org/licenses/by/4.0/legalcode';
const ORIGIN =
  'This work includes material from the System Reference Document 5.2 ("SRD 5.2") by Wizards of the Coast LLC';
const CREDIT = `${ORIGIN}, available at ${SRD_PAGE}. The SRD 5.2 is licensed under the Creative Commons Attribution 4.0 International License, available at ${LICENSE_PAGE}.`;

export function srdAttacks(): SrdAttacks {
  const attribution = `${ORIGIN}, licensed under ${SRD_LICENSE}. Data via the Open5e project.`;
  return { attribution, weapons: srdWeapons(), spells: all().spells };
}

export const srdRules = (): RulesTexts => ({
  source: SRD_SOURCE,
  license: SRD_LICENSE,
  attribution: CREDIT,
  entries: all().rules,
});

export const allSrdItems = (): readonly SrdItem[] => all().items;

export const allSrdMonsters = (): readonly MonsterRow[] => rowsOf(all());

const rowsOf = keptWith(({ monsters }: Merged): readonly MonsterRow[] => monsters.map(monsterRow));

/** A key finds what a book has replaced, too: cards and lists may still name it. */
const monsterByKey = (key: string): RulesMonster | undefined =>
  srdMonstersByKey().get(key) ?? bookMonsters(all()).get(key);
const bookMonsters = keptWith(({ monsters }: Merged) => byKey(monsters));

const itemByKey = (key: string): SrdItem | undefined =>
  srdItemsByKey().get(key) ?? all().items.find((item) => item.key === key);

export function monsterView(key: string): MonsterView | null {
  const monster = monsterByKey(key);
  if (!monster) return null;
  const actions = monster.actions.map(({ name, kind, desc }) => ({ name, kind, desc }));
  return { book: null, bare: false, description: '', ...monster, actions };
}

/** What matches, in the order of the lists. */
export function searchSrd(filters: SrdFilters): SrdSearchAnswer {
  const { monsters, items } = matching(filters);
  return {
    monsters: monsters.slice(0, MAX_RESULTS).map(inShort),
    items: items
      .slice(0, MAX_RESULTS)
      .map(({ key, name, category, rarity, magic }) => ({ key, name, category, rarity, magic })),
    totalMonsters: monsters.length,
    totalItems: items.length,
    attribution: CREDIT,
  };
}

/** How much a search finds in the rules and in each book. */
export function countInBooks(search: CountSearch): BookCounts {
  const { monsters, items } = matching({ ...search, kind: 'both', bare: true });
  const counts: BookCounts = { [SRD_SOURCE]: { monsters: 0, items: 0 } };
  const count = (kind: 'monsters' | 'items', { key, book }: { key: string; book?: string }) => {
    const id = book ? key.split(':')[1]! : SRD_SOURCE;
    counts[id] ??= { monsters: 0, items: 0 };
    counts[id][kind]++;
  };
  for (const monster of monsters) count('monsters', monster);
  for (const item of items) count('items', item);
  return counts;
}

/** Every window asks the same again after every edit anywhere. */
function matching(filters: SrdFilters): Matches {
  const known = searchesIn(all());
  const key = JSON.stringify(filters);
  const matches = known.get(key) ?? search(filters);
  if (known.size >= MAX_SEARCHES) known.clear();
  known.set(key, matches);
  return matches;
}
const MAX_SEARCHES = 20;
const searchesIn = keptWith((_: Merged) => new Map<string, Matches>());

type Matches = Pick<Merged, 'monsters' | 'items'>;

function search({
  query,
  kind,
  crMin,
  crMax,
  bare: withBare,
  books = true,
  book,
}: SrdFilters): Matches {
  const wanted = foldQuery(query);
  const hasBound = crMin !== undefined || crMax !== undefined;
  const isFrom = (entry: { key: string; book?: string }) =>
    book ? entry.key.startsWith(`book:${book}:`) : books || !entry.book;

  const monsters = (kind === 'items' ? [] : all().monsters)
    .filter((monster) => (withBare || !monster.bare) && isFrom(monster))
    .filter(({ name, statblock }) => entryMatches(wanted, name, statblock.creatureType))
    .filter(({ statblock }) => !hasBound || isWithin(crToNumber(statblock.cr), crMin, crMax));
  const items = (kind === 'monsters' || hasBound ? [] : all().items)
    .filter(isFrom)
    .filter(({ name, category, rarity }) => entryMatches(wanted, name, category, rarity));
  return { monsters, items };
}

/** What a card made from an entry starts with. */
export interface CardCopy {
  type: 'MONSTER' | 'ITEM';
  name: string;
  attributes: Attributes & { source: { name: string; key: string } };
  abilities: NewAbility[];
}

export function srdCopy(key: string): CardCopy {
  const monster = monsterByKey(key);
  if (monster) {
    const { name, statblock, actions, description } = monster;
    const abilities = actions.map((action) => ({
      name: action.name,
      kind: action.kind,
      description: action.desc,
      macroText: action.macro,
      showTokenAction: true,
      showMacroBar: false,
    }));
    const source = sourceOf(monster);
    const attributes = {
      statblock,
      source,
      summary: '',
      ...(description && { description: plainRules(description) }),
    };
    return { type: 'MONSTER', name, attributes, abilities };
  }
  const item = itemByKey(key);
  if (!item) throw new Error(`The rules have no entry ${key}`);
  const { name, rarity, category, attunement, desc } = item;
  const summary = [rarity, category, attunement && 'requires attunement']
    .filter(Boolean)
    .join(' · ');
  const attributes = { summary, description: plainRules(desc), source: sourceOf(item) };
  return { type: 'ITEM', name, attributes, abilities: [] };
}

/** Where a copy says it comes from. */
const sourceOf = ({ key, book }: { key: string; book?: string }) =>
  book ? { name: book, key } : { name: SRD_SOURCE, key, license: SRD_LICENSE };

/** One creature for those who choose by words: everything it is and does, in lower case. */
export interface MonsterIndexEntry {
  key: string;
  name: string;
  cr: string;
  creatureType: string;
  /** It is no danger to anybody on land. */
  onlySwims: boolean;
  text: string;
}

export const srdMonsterIndex = (): readonly MonsterIndexEntry[] => indexOf(all());

const indexOf = keptWith(({ monsters }: Merged) =>
  monsters
    .filter(({ bare }) => !bare)
    .map(({ key, name, statblock, actions }): MonsterIndexEntry => {
      const { cr, creatureType, size, speed, senses, languages, traits } = statblock;
      const told = [...traits, ...actions].flatMap((ability) => [ability.name, ability.desc]);
      const text = [name, size, creatureType, speed, senses, languages, ...told]
        .filter(Boolean)
        .join(' ')
        .toLowerCase();
      const onlySwims = /\bswim\b/i.test(speed) && (leadingNumber(speed) ?? 0) <= 5;
      return { key, name, cr, creatureType, onlySwims, text };
    }),
);

function inShort({ key, name, statblock, book, bare }: RulesMonster): MonsterSummary {
  const { size, creatureType, cr, ac, hp } = statblock;
  const kind = [size, creatureType].filter(Boolean).join(' ');
  return { key, name, kind, cr, ac, hp, ...(book && { book, bare }) };
}

function isWithin(value: number | null, min = -Infinity, max = Infinity): boolean {
  return value !== null && value >= min && value <= max;
}
