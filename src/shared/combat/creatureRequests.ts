import { type RequestTable, request } from '@shared/basics/contract';
import { Id, Name } from '@shared/basics/schemas';
import type { LogView } from '@shared/sessions/sessionLog';
import { AbilityKind } from '@shared/store/cardTypes';
import { StatBlock } from '@shared/store/statBlock';
import { z } from 'zod';
import { DIFFICULTIES } from './budgets';
import { EncounterStory } from './encounterStory';

const MOST = 'at most 100 of a creature';
const Count = z.int().min(1).max(100, MOST);
const EntryKey = z.string().min(1).max(200);

const CreaturePatch = z
  .object({
    count: z.int().min(0).max(100, MOST),
    notes: z.string().max(1000),
    /** They are met in their lair. */
    inLair: z.boolean(),
  })
  .partial();
export type CreaturePatch = z.infer<typeof CreaturePatch>;

/** A creature that an AI service proposes: one of the rules, or a new one. */
export const Proposal = z.object({
  srdKey: z.string().max(200).optional(),
  name: Name,
  count: z.int().min(1).max(30),
  notes: z.string().max(1000),
  statblock: StatBlock.optional(),
  actions: z
    .array(z.object({ name: Name, kind: AbilityKind, description: z.string().max(5000) }))
    .max(30)
    .optional(),
});

export const ProposalsInput = z.object({
  encounterId: Id,
  tactics: z.string().max(3000),
  /** The AI service and its model. */
  source: z.string().max(200),
  items: z.array(Proposal).min(1).max(12),
});
export type ProposalsInput = z.infer<typeof ProposalsInput>;

const Cr = z.string().max(10);

/** An encounter that was put together and isn't kept yet. */
export const DraftInput = z.object({
  name: Name,
  scene: z.string().max(5000),
  /** The painted banner that suits it. */
  banner: z.string().max(40).optional(),
  difficulty: z.enum(DIFFICULTIES),
  locationId: z.string().max(64).nullable(),
  placeName: z.string().max(200),
  groups: z
    .array(
      z.object({
        key: EntryKey,
        name: z.string().max(300),
        cr: Cr,
        count: Count,
        xp: z.number(),
        notes: z.string().max(1000),
      }),
    )
    .max(50),
  /** Cards of the game master's own. */
  include: z
    .array(
      z.object({
        entityId: z.string().max(64),
        name: z.string().max(200),
        cr: Cr,
        count: Count,
        xp: z.number(),
      }),
    )
    .max(20),
  totalXp: z.number(),
  budget: z.number(),
  story: EncounterStory.nullable(),
  tactics: z.string().max(3000),
  /** The AI service and its model; null for one that was rolled. */
  source: z.string().max(200).nullable(),
});
export type DraftInput = z.infer<typeof DraftInput>;

/** Who fights in an encounter. */
export const creatureRequests = {
  'encounter:addCreature': request(z.object({ encounterId: Id, entityId: Id, count: Count })),
  /** A count of 0 takes the creature out. A line without a row of its own is named by its card. */
  'encounter:creature': request(
    z.object({
      rowId: Id.optional(),
      card: z.object({ encounterId: Id, entityId: Id }).optional(),
      patch: CreaturePatch,
    }),
  ),
  'encounter:removeCreature': request(z.object({ encounterId: Id, entityId: Id })),
  /** Creatures of the rules, by their keys. */
  'encounter:addSrd': request(
    z.object({
      encounterId: Id,
      groups: z
        .array(z.object({ key: EntryKey, count: Count }))
        .min(1)
        .max(50),
    }),
  ),
  'encounter:addProposals': request(ProposalsInput),
  /** Makes creatures one challenge rating stronger or weaker, in this encounter only. */
  'encounter:adjustCr': request(
    z.object({
      encounterId: Id,
      entityIds: z.array(Id).min(1).max(50),
      step: z.literal([1, -1]),
    }),
  ),
  /** `stash` keeps the new encounter off the board; answers its id. */
  'encounter:keepDraft': request(
    z.object({ draft: DraftInput, stash: z.boolean() }),
  ).answers<string>(),
  /** Logs that the encounter was fought; null while no session log is running. */
  'encounter:run': request(z.object({ encounterId: Id })).answers<LogView | null>(),
} satisfies RequestTable;
