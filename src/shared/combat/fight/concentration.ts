import { type CombatState, withLines } from './state';

/** What a condition says of the spell that gave it. */
export const conditionSource = (casterId: string, spell: string) => `${casterId}:${spell}`;

/** The spell ends, with everything that it did to others. */
export function stopConcentration(state: CombatState, id: string): CombatState {
  const caster = state.combatants.find((one) => one.id === id);
  const spell = caster?.conc;
  if (!caster || !spell) return state;
  const source = conditionSource(id, spell);
  const combatants = state.combatants.map((one) => {
    const conditions = one.conditions.filter(
      ({ name, src }) => src !== source && !(one === caster && name === 'Concentrating'),
    );
    if (one === caster) return { ...one, conditions, conc: null };
    return conditions.length === one.conditions.length ? one : { ...one, conditions };
  });
  return withLines(
    { ...state, combatants },
    `Round ${state.round}: ${caster.name} stops concentrating on ${spell}.`,
  );
}
