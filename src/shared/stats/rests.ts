import { isRecord } from '@shared/basics/isRecord';
import { leadingNumber, wholeWithin } from '@shared/basics/numbers';
import { type Attributes, textOf } from '@shared/cards/cards';
import { usesOf } from '@shared/store/characters';
import { readStatBlock } from '@shared/store/statBlock';
import { outlasts, splitConditions } from './conditions';
import { deathSavesOf } from './hitPoints';

export type RestKind = 'short' | 'long';

/** How long the party rests. */
export const REST_MIN: Record<RestKind, number> = { short: 60, long: 8 * 60 };

/** What a rest gives a character back. Nobody without a maximum loses hit points in their sleep. */
export function restPatch(attributes: Attributes, kind: RestKind): Attributes {
  // No night brings back the dead.
  if (deathSavesOf(attributes).f === 3) return {};
  const isBack = { short: ['short'], long: ['short', 'long'] }[kind];
  const patch: Attributes = { pact_used: null };
  const conditions = splitConditions(textOf(attributes, 'conditions'));
  const left = conditions.filter((condition) => outlasts(condition, kind));
  if (left.length < conditions.length) patch.conditions = left.join(', ');
  if (Array.isArray(attributes.uses)) {
    patch.uses = usesOf(attributes).map((use) =>
      isBack.includes(use.reset) ? { ...use, used: 0 } : use,
    );
  }
  if (kind === 'short') return patch;

  const maxHp = leadingNumber(readStatBlock(attributes.statblock)?.hp ?? '') ?? 0;
  const { omen, exhaustion } = attributes;
  return {
    ...patch,
    slots_used: null,
    slots_bonus: null,
    death_saves: null,
    temp_hp: null,
    hit_dice_used: 0,
    exhaustion: Math.max(0, wholeWithin(exhaustion, 0, 6) - 1),
    ...(maxHp > 0 && { current_hp: maxHp }),
    ...(isRecord(omen) && { omen: { ...omen, kind: null, used: 0 } }),
  };
}
