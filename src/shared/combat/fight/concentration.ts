import {
  type CombatState,
  type Condition,
  cameNow,
  isConcentrating,
  tallyOf,
  withCombatant,
  withLines,
} from './state';
import { HELPLESS, suffersWords } from './words';

/** What a condition says of the spell that gave it. */
export const conditionSource = (casterId: string, spell: string) => `${casterId}:${spell}`;

/** The spell ends, with everything that it did to others and put on the field. */
export function stopConcentration(state: CombatState, id: string): CombatState {
  const { round } = state;
  const caster = state.combatants.find((one) => one.id === id);
  if (!caster || (!caster.conc && !isConcentrating(caster, round))) return state;
  const spell = caster.conc;
  const free = withCombatant(state, id, (one) => ({
    ...one,
    conditions: one.conditions.filter(({ name }) => name !== 'Concentrating'),
    rounds: one.rounds[round]
      ? { ...one.rounds, [round]: { ...tallyOf(one, round), c: false } }
      : one.rounds,
    conc: null,
    owes: [],
  }));
  const on = spell ? ` on ${spell}` : '';
  const ended = state.effects.filter(({ heldBy }) => heldBy === id);
  const effects = state.effects.filter((effect) => !ended.includes(effect));
  const told = withLines(
    { ...free, effects },
    `Round ${round}: ${caster.name} stops concentrating${on}.`,
    ...ended.map(({ name }) => `Round ${round}: ${name} ends.`),
  );
  if (!spell) return told;
  const source = conditionSource(id, spell);
  return told.combatants.reduce(
    (now, one) => endConditions(now, one.id, ({ src }) => src === source),
    told,
  );
}

/** Takes conditions from somebody, with what their end leaves behind. */
export function endConditions(
  state: CombatState,
  id: string,
  isOver: (condition: Condition) => boolean,
): CombatState {
  const over = state.combatants.find((one) => one.id === id)?.conditions.filter(isOver) ?? [];
  if (over.length === 0) return state;
  const without = withCombatant(state, id, (one) => ({
    ...one,
    conditions: one.conditions.filter((condition) => !over.includes(condition)),
  }));
  return over.reduce(letGo, leaveBehind(without, id, over));
}

/** Whoever held somebody who was the last one stops concentrating on that. */
function letGo(state: CombatState, { src, holds }: Condition): CombatState {
  const { combatants } = state;
  const caster = combatants.find(({ id, conc }) => conc && src === conditionSource(id, conc));
  // The caster's own mark is from the spell, too.
  const isLeft = combatants.some(({ conditions }) =>
    conditions.some((one) => one.src === src && one.name !== 'Concentrating'),
  );
  return caster && holds && !isLeft ? stopConcentration(state, caster.id) : state;
}

/** Its duplicates last no longer than the spell, nor the spell longer than they do. */
export const isMirrorImage = ({ name }: { name: string }) => /^mirror image$/i.test(name);

/** Haste leaves its target Incapacitated until its next turn is over. */
export function leaveBehind(
  state: CombatState,
  id: string,
  over: readonly Condition[],
): CombatState {
  return over.reduce((now, condition) => {
    const { name, leaves } = condition;
    if (isMirrorImage(condition))
      return withCombatant(now, id, (one) => ({ ...one, mirror: null }));
    if (condition.tempHp) return withCombatant(now, id, (one) => ({ ...one, tempHp: 0 }));
    if (!leaves) return now;
    const left = cameNow(now, id, { name: leaves, rounds: 1 });
    const after = withCombatant(now, id, (one) => ({
      ...one,
      conditions: [...one.conditions.filter((known) => known.name !== leaves), left],
    }));
    const who = after.combatants.find((one) => one.id === id)!.name;
    const line = `Round ${now.round}: ${suffersWords(who, leaves)} for a turn, after ${name}.`;
    const told = withLines(after, line);
    return HELPLESS.test(leaves) ? stopConcentration(told, id) : told;
  }, state);
}

/** Somebody holds an effect from now on, and nothing else. */
export function concentrateOn(state: CombatState, id: string, spell: string): CombatState {
  const caster = state.combatants.find((one) => one.id === id);
  if (!caster || isSame(caster.conc, spell)) return state;
  // Marked by hand as concentrating, on nothing by name: this is what it was.
  const isUnnamed = !caster.conc && isConcentrating(caster, state.round);
  const free = isUnnamed ? state : stopConcentration(state, id);
  return withCombatant(free, id, (one) => {
    const isMarked = one.conditions.some(({ name }) => name === 'Concentrating');
    const mark = cameNow(free, id, { name: 'Concentrating', rounds: null });
    return {
      ...one,
      conc: spell,
      conditions: isMarked ? one.conditions : [...one.conditions, mark],
    };
  });
}

/** Who concentrates on an effect of this name; of a spell, else the only one who holds something unnamed. */
export function likelyHolder(
  { combatants, round }: CombatState,
  effect: string,
  isHeldSpell: boolean,
): string | null {
  const named = combatants.find(({ conc }) => isSame(conc, effect));
  if (named || !isHeldSpell) return named?.id ?? null;
  const [only, other] = combatants.filter((one) => !one.conc && isConcentrating(one, round));
  return only && !other ? only.id : null;
}

const isSame = (one: string | null, other: string) => one?.toLowerCase() === other.toLowerCase();
