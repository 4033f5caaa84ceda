import type { SearchFilters } from '@shared/cards/librarySearch';
import type { SrdFilters } from '@shared/rulebooks/srd';
import type { EntityType } from '@shared/store/cardTypes';

/** What stands in the fields of the search, as typed or chosen; "" for any. */
export interface Filters {
  query: string;
  type: EntityType | '';
  tag: string;
  crFrom: string;
  crTo: string;
  hpFrom: string;
  hpTo: string;
}

export const NO_FILTERS: Filters = {
  query: '',
  type: '',
  tag: '',
  crFrom: '',
  crTo: '',
  hpFrom: '',
  hpTo: '',
};

export const areFiltersSet = ({ query, ...filters }: Filters): boolean =>
  Object.values(filters).some((value) => value !== '');

export const hasChallenge = ({ crFrom, crTo }: Filters): boolean => crFrom !== '' || crTo !== '';

/** "1/2", "7" or "2.5" as a number; none for what doesn't read. */
export function readBound(text: string): number | undefined {
  const trimmed = text.trim();
  if (!trimmed) return undefined;
  const [, part, whole] = /^(\d+)\/(\d+)$/.exec(trimmed) ?? [];
  const bound = part ? Number(part) / Number(whole) : Number(trimmed);
  return Number.isFinite(bound) ? bound : undefined;
}

export const campaignSearch = (filters: Filters): SearchFilters => ({
  query: filters.query,
  type: filters.type || undefined,
  tag: filters.tag || undefined,
  ...challenge(filters),
  hpMin: readBound(filters.hpFrom),
  hpMax: readBound(filters.hpTo),
});

/** Without rule books: each of them opens by itself. */
export const srdSearch = (filters: Filters): SrdFilters => ({
  kind: 'both',
  books: false,
  ...countSearch(filters),
});

export const bookSearch = (filters: Filters, book: string): SrdFilters => ({
  kind: 'both',
  book,
  bare: true,
  ...countSearch(filters),
});

export const countSearch = (filters: Filters) => ({ query: filters.query, ...challenge(filters) });

const challenge = ({ crFrom, crTo }: Filters) => ({
  crMin: readBound(crFrom),
  crMax: readBound(crTo),
});
