import { compareNames } from '@shared/basics/byName';
import { keptWith } from '@shared/basics/keptWith';
import { NO_MATCH, nameRank } from '@shared/basics/nameRank';
import { foldQuery } from '@shared/reference/foldQuery';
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
    name: isText(item) ? '' : namesOf(item).toLowerCase(),
    detail: (isText(item) ? `${item.name} ${item.detail}` : item.detail).toLowerCase(),
    tags: item.kind === 'card' ? (item.tags?.join('\n').toLowerCase() ?? '') : '',
  }),
);

const namesOf = (item: PaletteItem) =>
  item.kind === 'rule' ? [item.name, ...item.also].join(' ') : item.name;

const isText = ({ kind }: PaletteItem) => ['secret', 'clue', 'help'].includes(kind);

/** A first character that says what is meant. */
const MARKS: Record<string, { kind: PaletteItem['kind']; rank: Rank }> = {
  '>': { kind: 'action', rank: rankByName },
  '@': { kind: 'card', rank: rankByName },
  '#': { kind: 'card', rank: rankByTag },
};

/** How well an item fits, 0 the best; `RANKS` when it doesn't. */
type Rank = (item: IndexedItem, text: string) => number;
const RANKS = 4;

function rankByName({ item, name, detail }: IndexedItem, text: string): number {
  // A thing of a book that isn't here comes after what the campaign tells of these words.
  if (item.kind === 'rule' && item.isElsewhere && name !== text) {
    return name.includes(text) ? 3 : RANKS;
  }
  if (item.kind === 'rule' && item.also.includes(text)) return 0;
  const byItsName = nameRank(name, text);
  return byItsName === NO_MATCH && !detail.includes(text) ? RANKS : byItsName;
}

/** By its tags; then by its text, where some write them. */
function rankByTag({ tags, detail }: IndexedItem, text: string): number {
  if (tags.includes(text)) return 0;
  return detail.includes(text) ? 1 : RANKS;
}

/** What fits the trimmed, lower-case query, the best first. */
export function searchItems(index: readonly IndexedItem[], query: string): PaletteItem[] {
  const mark = MARKS[query.charAt(0)];
  const text = mark ? query.slice(1).trim() : query;
  const folded = foldQuery(text);
  const rank = mark?.rank ?? rankByName;

  const found: PaletteItem[][] = Array.from({ length: RANKS }, () => []);
  for (const indexed of index) {
    if (mark && indexed.item.kind !== mark.kind) continue;
    const typed = rank(indexed, text);
    const best = folded === text ? typed : Math.min(typed, rank(indexed, folded));
    found[best]?.push(indexed.item);
  }
  return found.flat().slice(0, MOST_FOUND);
}
