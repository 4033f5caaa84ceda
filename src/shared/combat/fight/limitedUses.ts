import { bareName, type LimitedUse } from './creatureTexts';
import { type Combatant, type Defences, FIGHT_LIMITS } from './state';

/* What can be done only so often: a breath that recharges, three a day, a spell once. */

type Limited = Pick<Defences, 'limited'>;
type Named = { name: string };

/** The limited use that an action costs. */
export const limitOf = ({ limited }: Limited, { name }: Named): LimitedUse | undefined =>
  limited?.find((use) => use.name === bareName(name));

export const mostUses = ({ inLair }: Combatant, use: LimitedUse): number =>
  (inLair && use.inLair) || use.max;

export const usesLeft = (one: Combatant, use: LimitedUse): number =>
  Math.max(0, mostUses(one, use) - (one.used[use.key] ?? 0));

/** Whether an action has no use left. */
export function isSpent(one: Combatant, limits: Limited, action: Named): boolean {
  const limit = limitOf(limits, action);
  return limit !== undefined && usesLeft(one, limit) === 0;
}

export const withUse = (one: Combatant, key: string): Combatant => ({
  ...one,
  used: { ...one.used, [key]: Math.min(FIGHT_LIMITS.tally, (one.used[key] ?? 0) + 1) },
});
