import { PlainText, question, Wish } from '@shared/ai/question';
import type { RequestTable } from '@shared/basics/contract';
import { Id } from '@shared/basics/schemas';
import { z } from 'zod';
import { DraftInput, Proposal } from './creatureRequests';
import { EncounterStory, StoryCheck } from './encounterStory';
import { ruleKey, SpellRules } from './fight/spellRules';
import { BuildAsk } from './suggestRequests';

/** An encounter as an AI service tells it. */
const WriteUp = z.object({ name: z.string(), scene: z.string(), story: EncounterStory });
export type WriteUp = z.infer<typeof WriteUp>;

/** A creature for an encounter: one of the rules, or a new one with a stat block. */
const BuiltCreature = Proposal.extend({ cr: z.string() });
export type BuiltCreature = z.infer<typeof BuiltCreature>;

/** What an AI service is asked about encounters and fights. Nothing is written before it is kept. */
export const combatAiRequests = {
  /** A whole new encounter. */
  'ai:draftEncounter': question(BuildAsk.extend({ description: z.string().max(4000) }), {
    answer: DraftInput,
    size: { sent: 3800, received: 1000 },
  }),
  'ai:writeEncounter': question(z.object({ encounterId: Id, ask: Wish }), {
    answer: WriteUp,
    size: { sent: 1600, received: 900 },
  }),
  /** What each result of one check finds. */
  'ai:writeCheck': question(z.object({ encounterId: Id, checkId: z.string().max(64) }), {
    answer: StoryCheck.pick({ tiers: true }),
    size: { sent: 500, received: 200 },
  }),
  /** More creatures for an encounter. */
  'ai:buildEncounter': question(z.object({ encounterId: Id, ask: Wish }), {
    answer: z.object({ creatures: z.array(BuiltCreature), tactics: z.string() }),
    size: { sent: 3400, received: 800 },
  }),
  /** How hard it is for the party. */
  'ai:rateEncounter': question(z.object({ encounterId: Id }), {
    answer: PlainText,
    size: { sent: 600, received: 220 },
  }),
  /** What somebody in a fight would do now; the answer says in which round that was. */
  'ai:combatAdvice': question(
    z.object({ id: Id, ask: z.string().max(1000), focusId: z.string().max(80).optional() }),
    { answer: PlainText.extend({ round: z.number() }), size: { sent: 1300, received: 180 } },
  ),
  /** What a fight must know of a spell that only a character sheet describes. */
  'ai:spellRules': question(
    z.object({ name: z.string().trim().min(1).max(200), description: z.string().max(10_000) }),
    { answer: z.object({ rules: SpellRules }), size: { sent: 800, received: 250 } },
  ),
} satisfies RequestTable;

/* What each question is about: its answer waits there, also while the screen shows another one. */

export const checkKey = (encounterId: string, checkId: string) => `${encounterId} ${checkId}`;
export const adviceKey = (fightId: string, focusId = '') => `${fightId} ${focusId}`;
export const spellKey = ruleKey;

/** The encounter or the fight in such a key. */
export const subjectOf = (key: string): string => key.split(' ')[0]!;
