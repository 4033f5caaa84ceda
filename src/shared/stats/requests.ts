import { type RequestTable, request } from '@shared/basics/contract';
import { gather } from '@shared/basics/gather';
import { Id, Name } from '@shared/basics/schemas';
import { CARD_TEXT_LENGTH } from '@shared/store/cardAttribute';
import { AbilityKind } from '@shared/store/cardTypes';
import { ABILITY_KEYS, StatBlock } from '@shared/store/statBlock';
import { z } from 'zod';
import { statsAiRequests } from './aiRequests';

const text = (max: number) => z.string().max(max);

const Action = z.object({
  name: z.string().trim().min(1).max(200),
  kind: AbilityKind,
  description: text(5_000),
});

/** What was read from a character sheet and is to be kept; what is null stays as it is. */
export const CharSheet = z.object({
  /** null makes a new card. */
  entityId: Id.nullable(),
  name: Name,
  source: text(300),
  statblock: StatBlock.nullable(),
  actions: z.array(Action).max(80).nullable(),
  level: text(10).nullable(),
  currentHp: z.int().min(0).max(100_000).nullable(),
  spellSlots: z.array(z.int().min(0).max(9)).length(9).nullable(),
  fields: z.record(text(40), text(CARD_TEXT_LENGTH)),
  spellAbility: z.enum(ABILITY_KEYS).nullable(),
  /** Names of spells. */
  prepared: z.array(text(120)).max(80),
  classes: z
    .array(z.object({ name: text(60), subclass: text(80), level: z.int().min(0).max(20) }))
    .max(6)
    .nullable(),
  saveNotes: text(500).nullable(),
  attrs: z.record(text(40), z.unknown()).optional(),
});
export type CharSheet = z.infer<typeof CharSheet>;

export const OmenAction = z.enum(['roll', 'use', 'unuse', 'weal', 'woe', 'clear', 'on', 'off']);
export type OmenAction = z.infer<typeof OmenAction>;

const HitPoints = z.int().min(0).max(100_000);

const ownRequests = {
  /** Makes a creature as strong as that challenge rating says. */
  'entity:scaleCr': request(z.object({ entityId: Id, cr: z.string().min(1).max(10) })),
  /** Gives a card the stat block and the actions of a creature of the rules. */
  'entity:copyNumbers': request(z.object({ entityId: Id, key: text(200) })),
  'entity:applyStatBlock': request(
    z.object({
      entityId: Id,
      statblock: StatBlock,
      source: text(300),
      actions: z.array(Action).max(30),
    }),
  ),
  /** Answers the card's id. */
  'entity:applyCharSheet': request(CharSheet).answers<string>(),
  /** Writes only into fields that are blank; answers which. */
  'card:applyFill': request(
    z.object({
      entityId: Id,
      fields: z.record(text(40), text(5_000)),
      source: text(300),
      srdKey: text(200).nullable(),
    }),
  ).answers<string[]>(),

  'party:setHp': request(z.object({ entityId: Id, hp: HitPoints, max: HitPoints.optional() })),
  /** Damage (below 0) or healing. Answers the save that it asks for, or the death save that it fails. */
  'party:changeHp': request(
    z.object({ entityId: Id, by: z.int().min(-100_000).max(100_000) }),
  ).answers<string | null>(),
  /** Answers whom it gave nothing back, and why. */
  'party:rest': request(z.object({ kind: z.enum(['short', 'long']) })).answers<string | null>(),
  'party:omen': request(z.object({ entityId: Id, action: OmenAction })),
} satisfies RequestTable;

export const statsRequests = gather(ownRequests, statsAiRequests) satisfies RequestTable;
