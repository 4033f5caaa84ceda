import { comparable } from '@shared/basics/nameRank';
import { EntityType } from '@shared/store/cardTypes';
import { z } from 'zod';
import type { EntityView } from './cards';

export const SearchFilters = z.object({
  query: z.string().max(200),
  type: EntityType.optional(),
  tag: z.string().max(40).optional(),
  /** Bounds of the challenge rating and the hit points, both ends included. */
  crMin: z.number().optional(),
  crMax: z.number().optional(),
  hpMin: z.number().optional(),
  hpMax: z.number().optional(),
});
export type SearchFilters = z.infer<typeof SearchFilters>;

export interface SearchResult {
  entity: EntityView;
  /** The card in one line. */
  line: string;
}

export interface SearchAnswer {
  /** By name. */
  results: SearchResult[];
  /** Every tag in use, whatever the filters. */
  tags: string[];
}

/** What a search looks through: every text and number of a card, as `comparable` makes them. */
export function searchText({
  name,
  type,
  tags,
  attributes,
}: Pick<EntityView, 'name' | 'type' | 'tags' | 'attributes'>): string {
  const found = [name, type, ...tags];
  collectTexts(attributes, found);
  return comparable(found.join(' \n '));
}

function collectTexts(value: unknown, found: string[]): void {
  if (typeof value === 'string') found.push(value);
  else if (typeof value === 'number') found.push(String(value));
  else if (value && typeof value === 'object') {
    for (const inner of Object.values(value)) collectTexts(inner, found);
  }
}
