import { healCombatant } from './hitPoints';
import { type CombatState, type Condition, withCombatant, withLines } from './state';

/* Hit points that a spell gives to whoever it lies on. */

/** Of temporary hit points the higher number counts: they never add up. */
export function giveTempHp(
  state: CombatState,
  id: string,
  amount: number,
  spell: string,
): CombatState {
  const one = state.combatants.find((known) => known.id === id);
  if (!one || one.tempHp >= amount) return state;
  return withLines(
    withCombatant(state, id, () => ({ ...one, tempHp: amount })),
    `Round ${state.round}: ${one.name} has ${amount} temporary HP (${spell}).`,
  );
}

/** What the spells on somebody give as a turn starts; nothing again for a turn that was taken back. */
export function giveOnTurn(state: CombatState, id: string): CombatState {
  const { round } = state;
  const isDue = ({ gives }: Condition) => gives !== undefined && gives.last !== round;
  const one = state.combatants.find((known) => known.id === id);
  if (!one?.conditions.some(isDue)) return state;
  const noted = one.conditions.map((known) =>
    isDue(known) ? { ...known, gives: { ...known.gives!, last: round } } : known,
  );
  return one.conditions.filter(isDue).reduce(
    (now, { name, gives }) => {
      const { what, amount } = gives!;
      if (what === 'tempHp') return giveTempHp(now, id, amount, name);
      const { hp, maxHp } = now.combatants.find((known) => known.id === id)!;
      const isHealed = what === 'hp' ? hp < maxHp : hp === 0 && maxHp > 0;
      return isHealed ? healCombatant(now, id, amount) : now;
    },
    withCombatant(state, id, () => ({ ...one, conditions: noted })),
  );
}
