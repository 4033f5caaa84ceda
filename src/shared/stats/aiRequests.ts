import { FILLED_CARD } from '@shared/ai/costs';
import { question, Wish } from '@shared/ai/question';
import { type RequestTable, request } from '@shared/basics/contract';
import { Id } from '@shared/basics/schemas';
import type { CardRef } from '@shared/cards/cards';
import { PackAbilityKind } from '@shared/rulebooks/homebrewPack';
import { StatBlock } from '@shared/store/statBlock';
import { z } from 'zod';
import { ReadSheet } from './readSheet';

/** What a creature is good for in a fight, as an AI service is told. */
export const MONSTER_ROLES = [
  'Brute: hits hard, soaks damage',
  'Skirmisher: fast, hit and run',
  'Artillery: attacks from range',
  'Controller: spells and conditions',
  'Leader: makes allies better',
  'Minion: weak, comes in numbers',
  'Solo boss: fights a whole party',
] as const;

const text = z.string();

const FilledBlanks = z.object({
  /** By attribute: what it could say. */
  fields: z.record(text, text),
  /** The creature of the rules whose numbers fit. */
  srd: z.object({ key: text, name: text, cr: text }).nullable(),
});
export type FilledBlanks = z.infer<typeof FilledBlanks>;

const WrittenStatBlock = z.object({
  statblock: StatBlock,
  actions: z.array(z.object({ name: text, kind: PackAbilityKind, description: text })),
});
export type WrittenStatBlock = z.infer<typeof WrittenStatBlock>;

export const MOST_SHEET_FILES = 10;

const CharacterFound = ReadSheet.extend({
  /** The card that has its name, or null. */
  match: text.nullable(),
});
export type CharacterFound = z.infer<typeof CharacterFound>;

/** What an AI service writes for a card. The card stays as it is until something is kept. */
export const statsAiRequests = {
  /** Texts for fields that are blank, and a creature to take the numbers of when `statblock` says so. */
  'ai:fill': question(
    z.object({
      entityId: Id,
      keys: z.array(z.string().max(40)).max(30),
      ask: Wish,
      statblock: z.boolean(),
    }),
    { answer: FilledBlanks, size: FILLED_CARD },
  ),
  /** A whole stat block; what is left blank the service chooses. */
  'ai:statblock': question(
    z.object({
      entityId: Id,
      description: z.string().max(4000),
      cr: z.string().max(10),
      size: z.string().max(40),
      creatureType: z.string().max(80),
      role: z.string().max(80),
    }),
    { answer: WrittenStatBlock, size: { sent: 700, received: 1500 } },
  ),
  /** Reads the character in these notes, for one card or, with null, for a new one. */
  'ai:charsheet': question(
    z.object({ docIds: z.array(Id).min(1).max(MOST_SHEET_FILES), entityId: Id.nullable() }),
    { answer: CharacterFound, size: { sent: 6000, received: 6000 } },
  ),
  /** The cards that a character sheet can go to, by name. */
  'charsheet:targets': request().answers<CardRef[]>(),
} satisfies RequestTable;

/** The same files for the same card are one question. */
export const charSheetKey = (entityId: string | null, docIds: readonly string[]): string =>
  [entityId ?? 'new', ...docIds].join(' ');

export function startOfKey(key: string): { entityId: string | null; docIds: string[] } {
  const [card, ...docIds] = key.split(' ');
  return { entityId: card === 'new' ? null : card!, docIds };
}
