import type { LimitedUse } from './creatureTexts';
import { type Combatant, type CombatState, type Defences, withCombatant } from './state';

const leftOf = ({ used }: Combatant, { key, max }: LimitedUse) =>
  Math.max(0, max - (used[key] ?? 0));

const resisting = (defences?: Pick<Defences, 'limited'>) =>
  (defences?.limited ?? []).filter(({ kind }) => kind === 'legendaryResist');

/** How often somebody can still turn a failed save into a success. */
export const resistancesLeft = (one: Combatant, defences?: Pick<Defences, 'limited'>): number =>
  resisting(defences).reduce((sum, use) => sum + leftOf(one, use), 0);

export function spendResistance(state: CombatState, one: Combatant, defences?: Defences) {
  const use = resisting(defences).find((known) => leftOf(one, known) > 0);
  if (!use) return state;
  return withCombatant(state, one.id, (now) => ({
    ...now,
    used: { ...now.used, [use.key]: (now.used[use.key] ?? 0) + 1 },
  }));
}
