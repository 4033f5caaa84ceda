import { type RequestTable, request } from '@shared/basics/contract';
import { Id } from '@shared/basics/schemas';
import { z } from 'zod';
import { DIFFICULTIES, type Difficulty } from './budgets';
import type { DraftInput } from './creatureRequests';

/** The most letters that creatures are searched by. */
export const MOST_WORDS = 40;
const Words = z.string().max(MOST_WORDS);

/** Creatures that fit a party, by the program's choice. */
export interface EncounterSuggestion {
  difficulty: Difficulty;
  budget: number;
  /** Without the game master's own cards. */
  totalXp: number;
  /** "Undead, Beast" */
  creatureType: string;
  /** The strongest creature first. */
  groups: { key: string; name: string; cr: string; count: number; xp: number }[];
  summary: string;
  /** Why nothing was found. */
  note?: string;
  /** What ties them together, and how it begins. */
  theme?: string;
  scene?: string;
  /** The painted banner that suits it. */
  banner?: string;
}

export const BuildAsk = z.object({
  difficulty: z.enum(DIFFICULTIES),
  creatureType: Words.optional(),
  /** A place card, where the party is (null), or words for a place without a card. */
  place: z.union([
    z.object({ locationId: z.string().max(64).nullable() }),
    z.object({ custom: z.string().trim().min(1).max(200) }),
  ]),
  /** Cards that are to be in it. */
  include: z
    .array(z.object({ entityId: z.string().max(64), count: z.int().min(1).max(100) }))
    .max(20),
  /** The name of the one that is shown: another one comes where there is one. */
  instead: z.string().max(200).optional(),
});
export type BuildAsk = z.infer<typeof BuildAsk>;

export const suggestRequests = {
  /** Without words a group that suits the place, else creatures that the words are found in. */
  'encounter:suggest': request(
    z.object({
      difficulty: z.enum(DIFFICULTIES),
      creatureType: Words.optional(),
      locationId: Id.nullish(),
    }),
  ).answers<EncounterSuggestion | null>(),
  /** An encounter to look at, before it is kept; null where nothing fits. */
  'encounter:roll': request(BuildAsk).answers<DraftInput | null>(),
} satisfies RequestTable;
