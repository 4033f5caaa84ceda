import { byName, compareNames } from '@shared/basics/byName';
import { SIZES } from '@shared/combat/fight/words';
import { entryMatcher } from '@shared/reference/entryMatch';
import type { MonsterRow, Move } from '@shared/rulebooks/srd';
import { crToNumber } from '@shared/store/statBlock';

export type Size = (typeof SIZES)[number];

export const RATINGS = [
  '0',
  '1/8',
  '1/4',
  '1/2',
  ...Array.from({ length: 30 }, (_, at) => `${at + 1}`),
];

export const ALIGNMENTS = ['lawful', 'neutral', 'chaotic', 'good', 'evil', 'unaligned', 'any'];

/** What is chosen above the table; "" for any. */
export interface MonsterFilters {
  search: string;
  type: string;
  size: Size | '';
  crFrom: string;
  crTo: string;
  alignment: string;
  moves: readonly Move[];
  /** Only those with legendary actions. */
  legendary: boolean;
}

export const ANY_MONSTER: MonsterFilters = {
  search: '',
  type: '',
  size: '',
  crFrom: '',
  crTo: '',
  alignment: '',
  moves: [],
  legendary: false,
};

export const isFiltered = ({ legendary, ...others }: MonsterFilters): boolean =>
  legendary || Object.values(others).some((value) => value.length > 0);

export type SortColumn = 'name' | 'size' | 'type' | 'cr' | 'ac' | 'hp';

export interface Sort {
  by: SortColumn;
  isDescending: boolean;
}

/** A creature of two sizes counts as the first; one that names none is Medium. */
function sizePlace({ size }: Pick<MonsterRow, 'size'>): number {
  const place = SIZES.findIndex((name) => size.startsWith(name));
  return place < 0 ? SIZES.indexOf('Medium') : place;
}

const ORDERS: Record<SortColumn, (a: MonsterRow, b: MonsterRow) => number> = {
  name: byName,
  size: (a, b) => sizePlace(a) - sizePlace(b),
  type: (a, b) => compareNames(a.type, b.type),
  cr: (a, b) => a.crNum - b.crNum,
  ac: (a, b) => a.ac - b.ac,
  hp: (a, b) => a.hp - b.hp,
};

export function shownMonsters(
  monsters: readonly MonsterRow[],
  filters: MonsterFilters,
  { by, isDescending }: Sort,
): MonsterRow[] {
  const { type, size, alignment, moves, legendary } = filters;
  const matches = entryMatcher(filters.search);
  const least = filters.crFrom ? crToNumber(filters.crFrom)! : 0;
  const most = filters.crTo ? crToNumber(filters.crTo)! : Infinity;
  const order = ORDERS[by];
  return monsters
    .filter(({ name, type, alignment, book = '' }) => matches(name, type, alignment, book))
    .filter((monster) => !type || monster.type === type)
    .filter((monster) => !size || SIZES[sizePlace(monster)] === size)
    .filter(({ crNum }) => crNum >= least && crNum <= most)
    .filter((monster) => monster.alignment.toLowerCase().includes(alignment))
    .filter((monster) => moves.every((move) => monster.moves.includes(move)))
    .filter((monster) => !legendary || monster.legendary)
    .sort((a, b) => (order(a, b) || byName(a, b)) * (isDescending ? -1 : 1));
}

/** What other books hold has little but a name: any other column leaves it in the order of names. */
export const inNameOrder = <N extends { name: string }>(refs: readonly N[], sort: Sort): N[] =>
  refs.toSorted((a, b) => byName(a, b) * (sort.by === 'name' && sort.isDescending ? -1 : 1));

/** How many a typed text asks for: 1 to 50, and 1 when it doesn't read. */
export function readCount(text: string): number {
  const count = Number.parseInt(text, 10);
  return Number.isNaN(count) ? 1 : Math.min(50, Math.max(1, count));
}
