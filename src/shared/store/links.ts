import { z } from 'zod';

/** The built-in kinds of links between cards; the game master can add others. */
export const RELATIONSHIP_TYPES = [
  'KNOWS',
  'HOSTILE_TO',
  'ALLIED_WITH',
  'LOCATED_AT',
  'TIED_TO_QUEST',
  'MEMBER_OF',
  'BOARD_LINK',
] as const;

/** "town guard" is stored as TOWN_GUARD. */
export const RelationshipType = z
  .string()
  .trim()
  .min(1)
  .max(40)
  .transform((kind) => kind.toUpperCase().replace(/\s+/g, '_'));

export const SecretKind = z.enum(['secret', 'clue', 'connection']);
export type SecretKind = z.infer<typeof SecretKind>;
