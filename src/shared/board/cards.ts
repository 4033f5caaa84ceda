import type { EntityType } from '@shared/store/cardTypes';
import { z } from 'zod';
import type { ActMark } from './storylines';

export const ENTITY_STATUSES = ['active', 'resolved', 'defunct', 'stashed'] as const;
/** "defunct" is in History, "stashed" is set aside: off the boards, but found by search. */
export const EntityStatus = z.enum(ENTITY_STATUSES);
export type EntityStatus = z.infer<typeof EntityStatus>;

/** The card types that carry a stat block. */
export const HAS_STATBLOCK: readonly EntityType[] = ['NPC', 'PC', 'MONSTER'];
/** The card types that other cards can be put inside on a board. */
export const NEST_TYPES: readonly EntityType[] = ['BUILDING', 'LOCATION'];

/** What the party can know of a card. */
export const KNOWLEDGE_FIELDS = [
  'name',
  'location',
  'motivation',
  'statblock',
  'bio',
  'met',
] as const;
export const KnowledgeField = z.enum(KNOWLEDGE_FIELDS);
export type KnowledgeField = z.infer<typeof KnowledgeField>;

/** How the knowledge field "met" reads on a card of that type: one meets people and visits places. */
export function metWord(type: EntityType): 'Met' | 'Visited' {
  return type === 'LOCATION' || type === 'BUILDING' ? 'Visited' : 'Met';
}

export const Tags = z.array(z.string().trim().min(1).max(40)).max(50);

/** A card's own fields. Any key may be there, so a reader checks the form of what it takes. */
export type Attributes = Record<string, unknown>;

/** A card as the windows receive it. */
export interface EntityView {
  id: string;
  type: EntityType;
  name: string;
  attributes: Attributes;
  tags: string[];
  status: EntityStatus;
  /** The place a location lies in. */
  parentId: string | null;
  storylineIds: string[];
  /** Hidden on every board. */
  hidden: boolean;
  acts: ActMark[];
}

/** A card where its name and kind are enough. */
export interface CardRef {
  id: string;
  type: EntityType;
  name: string;
  status: EntityStatus;
}
