import { isRecord } from '@shared/basics/isRecord';
import { leadingNumber, wholeWithin } from '@shared/basics/numbers';
import { type Attributes, textOf } from '@shared/cards/cards';
import { usesOf } from '@shared/store/characters';
import { readStatBlock } from '@shared/store/statBlock';
import { outlasts, splitConditions } from './conditions';
import { deathSavesOf, hitPointsOf } from './hitPoints';

export type RestKind = 'short' | 'long';

/** How long the party rests. */
export const REST_MIN: Record<RestKind, number> = { short: 60, long: 8 * 60 };

/** A rest begins with at least 1 hit point. Whoever has no maximum has none written down, which isn't 0. */
export function isTooHurtToRest(attributes: Attributes): boolean {
  const { current, max } = hitPointsOf(attributes, readStatBlock(attributes.statblock));
  return current <= 0 && !!max;
}

/** Whoever is stable wakes with 1 hit point after a few hours: within a night, but not in an hour. */
const wakes = (attributes: Attributes, kind: RestKind) =>
  kind === 'long' && deathSavesOf(attributes).s === 3;

/** What a rest says of somebody who begins it at 0 hit points; nothing of the dead. */
export function restlessWords(name: string, attributes: Attributes, kind: RestKind): string {
  if (!isTooHurtToRest(attributes) || deathSavesOf(attributes).f === 3) return '';
  const why = `${name} began it at 0 hit points, so it gave nothing back`;
  return wakes(attributes, kind) ? `${why}: awake again with 1 hit point.` : `${why}.`;
}

/** What a rest gives a character back. Nobody without a maximum loses hit points in their sleep. */
export function restPatch(attributes: Attributes, kind: RestKind): Attributes {
  // No night brings back the dead.
  if (deathSavesOf(attributes).f === 3) return {};
  const conditions = splitConditions(textOf(attributes, 'conditions'));
  const left = conditions.filter((condition) => outlasts(condition, kind));
  const passed = left.length < conditions.length ? { conditions: left.join(', ') } : {};
  if (isTooHurtToRest(attributes)) {
    return wakes(attributes, kind) ? { ...passed, current_hp: 1, death_saves: null } : {};
  }
  const isBack = { short: ['short'], long: ['short', 'long'] }[kind];
  const patch: Attributes = { ...passed, pact_used: null };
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
