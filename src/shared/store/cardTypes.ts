import { z } from 'zod';

/** The card types, in the order in which every list shows them. */
export const ENTITY_TYPES = [
  'NPC',
  'PC',
  'MONSTER',
  'LOCATION',
  'QUEST',
  'ITEM',
  'SCENE',
  'CLUE',
  'FACTION',
  'HANDOUT',
  'BUILDING',
  'ENCOUNTER',
  'OTHER',
] as const;
export const EntityType = z.enum(ENTITY_TYPES);
export type EntityType = z.infer<typeof EntityType>;

/** "defunct" is in History; "stashed" is set aside, off the boards. */
export const EntityStatus = z.enum(['active', 'resolved', 'defunct', 'stashed']);
export type EntityStatus = z.infer<typeof EntityStatus>;

/** The card types that carry a stat block. */
export const HAS_STATBLOCK: readonly EntityType[] = ['NPC', 'PC', 'MONSTER'];

/** The card types that other cards can be put inside on a board. */
export const NEST_TYPES: readonly EntityType[] = ['BUILDING', 'LOCATION'];

/** Encounters from before ENCOUNTER was a type are scenes with a mark. */
export function isEncounterCard(card: {
  type: string;
  attributes: Record<string, unknown>;
}): boolean {
  return card.type === 'ENCOUNTER' || (card.type === 'SCENE' && card.attributes.encounter === true);
}

/** The type whose name and colour a card has. */
export function shownType(card: {
  type: EntityType;
  attributes: Record<string, unknown>;
}): EntityType {
  return isEncounterCard(card) ? 'ENCOUNTER' : card.type;
}

/** What the party did with a card: places are visited, everyone else is met. */
export function metWord(type: string): 'Visited' | 'Met' {
  return type === 'LOCATION' || type === 'BUILDING' ? 'Visited' : 'Met';
}

export const AbilityKind = z.enum([
  'ACTION',
  'BONUS_ACTION',
  'REACTION',
  'LEGENDARY_ACTION',
  'SPELL',
  'OTHER',
]);
export type AbilityKind = z.infer<typeof AbilityKind>;

/** What the party can know about a card. */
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
