import { compareNames } from '@shared/basics/byName';
import { keptWith } from '@shared/basics/keptWith';
import { comparable, NO_MATCH, nameRank } from '@shared/basics/nameRank';
import { foldQuery } from '@shared/reference/foldQuery';
import { nearestWords } from '@shared/reference/nearestWords';
import { NOT_FOUND, rankFor } from '@shared/reference/ruleSearch';
import type { PaletteItem } from './paletteItem';

const MOST_FOUND = 40;

/** An item with its texts as they are compared: a key press then prepares nothing for thousands. */
export interface IndexedItem {
  item: PaletteItem;
  name: string;
  detail: string;
  tags: string;
}

/** The items in the order of their names, as `searchItems` needs them. */
export function indexItems(items: readonly PaletteItem[]): IndexedItem[] {
  return items.map(indexed).sort((a, b) => compareNames(a.item.name, b.item.name));
}

/** The same for thousands of English names, whose letters tell the order well enough. */
export const indexNames = (items: readonly PaletteItem[]): IndexedItem[] =>
  items.map(indexed).sort((a, b) => (a.name < b.name ? -1 : Number(a.name > b.name)));

/** After an edit nearly all items are the same objects as before. */
const indexed = keptWith(
  (item: PaletteItem): IndexedItem => ({
    item,
    // Whoever types a name means what is called so, not what a text about it begins with.
    name: isText(item) ? '' : comparable(item.name),
    detail: comparable(isText(item) ? `${item.name} ${item.detail}` : item.detail),
    tags: item.kind === 'card' ? comparable(item.tags?.join('\n') ?? '') : '',
  }),
);

const isText = ({ kind }: PaletteItem) => ['secret', 'clue', 'help'].includes(kind);

/** A first character that says what is meant. */
const MARKS: Record<string, { kind: PaletteItem['kind']; rank: Rank }> = {
  '>': { kind: 'action', rank: rankByName },
  '@': { kind: 'card', rank: rankByName },
  '#': { kind: 'card', rank: rankByTag },
};

/** How well an item fits, 0 the best; the rules are ranked as in their own window. */
type Rank = (item: IndexedItem, text: string) => number;

/** What is mostly called by what happens in it. */
const SENTENCES: ReadonlySet<PaletteItem['kind']> = new Set(['act', 'event', 'line']);

function rankByName({ item, name, detail }: IndexedItem, text: string): number {
  const byItsName = nameRank(name, text);
  // "oriel" is Mother Oriel before it is "Oriel counts the bells".
  if (SENTENCES.has(item.kind) && byItsName < NO_MATCH && name !== text) return byItsName + 1.5;
  // "hide" is a rule before it is "Hide box controls".
  if (byItsName === 0) return item.kind === 'action' && name !== text ? 0.5 : 0;
  if (byItsName < NO_MATCH) return byItsName;
  // Who wants treasure rolls it, whatever the table is called.
  if (item.kind === 'table' && nameRank(detail, text) === 0) return 1;
  if (!detail.includes(text)) return NOT_FOUND;
  // A help text that has the words somewhere is seldom what was meant.
  return item.kind === 'help' ? 7 : NO_MATCH;
}

/** By its tags; then by its text, where some write them. */
function rankByTag({ tags, detail }: IndexedItem, text: string): number {
  if (tags.includes(text)) return 0;
  return detail.includes(text) ? 1 : NOT_FOUND;
}

/** What fits the trimmed, lower-case query, the best first; else the rules that come nearest. */
export function searchItems(index: readonly IndexedItem[], query: string): PaletteItem[] {
  const found = itemsFor(index, query);
  if (found.length > 0 || MARKS[query.charAt(0)]) return found;
  const nearest = nearestWords(query, rulesIn(index));
  return nearest ? itemsFor(index, nearest).filter(({ kind }) => kind === 'rule') : [];
}

const rulesIn = keptWith((index: readonly IndexedItem[]) =>
  index.flatMap(({ item }) => (item.kind === 'rule' ? item.entry : [])),
);

function itemsFor(index: readonly IndexedItem[], query: string): PaletteItem[] {
  const mark = MARKS[query.charAt(0)];
  const text = comparable(mark ? query.slice(1).trim() : query);
  const folded = foldQuery(text);
  const rank = mark?.rank ?? rankByName;
  const rankRule = rankFor(text);

  const found: { item: PaletteItem; rank: number }[] = [];
  for (const indexed of index) {
    const { item } = indexed;
    if (mark && item.kind !== mark.kind) continue;
    let best = item.kind === 'rule' ? rankRule(item.entry) : rank(indexed, text);
    if (item.kind !== 'rule' && folded !== text) best = Math.min(best, rank(indexed, folded));
    if (best < NOT_FOUND) found.push({ item, rank: best });
  }
  const bestFirst = found.sort((a, b) => a.rank - b.rank).map(({ item }) => item);
  // What can be done is few enough to be read whole.
  return mark?.kind === 'action' ? bestFirst : bestFirst.slice(0, MOST_FOUND);
}
