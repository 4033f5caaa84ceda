import { usesLeft, withUse } from './limitedUses';
import { type Combatant, type CombatState, type Defences, withCombatant } from './state';

const resisting = (defences?: Pick<Defences, 'limited'>) =>
  (defences?.limited ?? []).filter(({ kind }) => kind === 'legendaryResist');

/** How often somebody can still turn a failed save into a success. */
export const resistancesLeft = (one: Combatant, defences?: Pick<Defences, 'limited'>): number =>
  resisting(defences).reduce((sum, use) => sum + usesLeft(one, use), 0);

export function spendResistance(state: CombatState, one: Combatant, defences?: Defences) {
  const use = resisting(defences).find((known) => usesLeft(one, known) > 0);
  return use ? withCombatant(state, one.id, (now) => withUse(now, use.key)) : state;
}
