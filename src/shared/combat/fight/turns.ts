import { endConditions, leaveBehind, stopConcentration } from './concentration';
import { giveOnTurn } from './givenHp';
import { harmBy, type OwedSave, owedSaves, owedWords } from './owedSaves';
import { NO_REACTIONS } from './reactions';
import {
  type Combatant,
  type CombatState,
  type Condition,
  type Effect,
  withCombatant,
  withLines,
} from './state';
import { effectStrikes, striking } from './strikes';
import { HELPLESS, overWords } from './words';

/** Nobody's turn has passed yet: the order is still being set. */
export const isBeginning = ({ round, turn }: Pick<CombatState, 'round' | 'turn'>): boolean =>
  round === 1 && turn === 0;

/** The same as long as one turn lasts, however the order changes. */
export function turnKey(state: CombatState): string {
  return isBeginning(state) ? 'first' : `${state.round} ${state.combatants[state.turn]?.id}`;
}

/** The next one who is still in the fight. With everybody out, a whole round passes. */
export function nextTurn(state: CombatState): CombatState {
  const { length } = state.combatants;
  if (length === 0) return state;
  let next = state;
  for (let steps = 0; steps < length; steps++) {
    next = endTurn(next);
    const turn = next.turn + 1;
    next = turn < length ? { ...next, turn } : beginRound({ ...next, turn: 0 });
    next = endAtTurnOf(next, next.combatants[next.turn]!.id, 'start');
    if (!next.combatants[next.turn]!.out) break;
  }
  const { id } = next.combatants[next.turn]!;
  const begun = giveOnTurn(
    withCombatant(next, id, (one) => beginTurn(next, one)),
    id,
  );
  const asked = withLines(begun, ...owedLines(begun, begun.combatants[next.turn]!));
  return withHarmBy(asked, id, 'start');
}

/** What somebody's turn asks of them, as it starts or ends. */
function owedLines({ round, effects }: CombatState, one: Combatant): string[] {
  if (one.out) return [];
  const conditions = one.conditions.filter(({ harm }) => !harm?.of);
  const owed = owedSaves({ ...one, conditions, owes: [], lastStand: null });
  return [...effectStrikes(one, effects), ...owed].map((save) => owedLine(round, one, save));
}

const owedLine = (round: number, { name }: Combatant, save: OwedSave) =>
  `Round ${round}: ${owedWords(name, save)}.`;

/** What others take on the turns of whoever has swallowed them. */
function withHarmBy(state: CombatState, id: string, now: 'start' | 'end'): CombatState {
  const { round } = state;
  return state.combatants.reduce((next, one) => {
    const isNow = ({ harm }: Condition) => harm?.of === id && (now === 'start' || harm.at === now);
    if (!one.conditions.some(isNow)) return next;
    const conditions = one.conditions
      .filter((known) => !(isNow(known) && now === 'start' && isMissed(known)))
      .map((known) => (isNow(known) ? withHarmDue(known, now, round) : known));
    const struck = { ...one, conditions };
    return withLines(
      withCombatant(next, one.id, () => struck),
      ...harmBy({ ...struck, conditions: conditions.filter(isNow) }, id).map((save) =>
        owedLine(round, one, save),
      ),
    );
  }, state);
}

/** What should have come once, as the last turn ended, is over. */
const isMissed = ({ harm }: Condition) => !!harm?.last && harm.due;

function beginTurn(state: CombatState, one: Combatant): Combatant {
  const { round } = state;
  const isHelpless = one.conditions.some(({ name }) => HELPLESS.test(name));
  const displacement = one.displacement === 'off' && !isHelpless ? 'on' : one.displacement;
  const conditions = one.conditions
    // Slow lasts, and with it that.
    .filter(
      (known) =>
        (known.again || !NO_REACTIONS.test(known.name)) && (known.harm?.of || !isMissed(known)),
    )
    .map((condition) => withDue(condition, 'start', round));
  const tally = one.rounds[round];
  const seared = one.seared === 'next' ? 'now' : null;
  const { lastStand } = one;
  return {
    ...one,
    legendaryUsed: 0,
    displacement,
    conditions,
    owes: [],
    strikes: striking(state, one, 'start', 'enter'),
    rounds: tally?.r ? { ...one.rounds, [round]: { ...tally, r: false } } : one.rounds,
    seared,
    lastStand:
      lastStand?.dc === null && lastStand.hp > 0
        ? { ...lastStand, hp: seared ? 0 : lastStand.hp, due: true }
        : lastStand,
  };
}

/** Its save and its damage come as a turn starts, or as it ends. */
function withDue(condition: Condition, now: 'start' | 'end', round: number): Condition {
  const { again, harm } = condition;
  const isStart = now === 'start';
  // Some ask for it after damage only.
  const isAsked = again?.hurt !== 'only' && (again?.at ?? 'end') === now;
  return {
    ...(harm?.of ? condition : withHarmDue(condition, now, round)),
    ...(again && (isStart || isAsked) && { again: { ...again, due: isAsked } }),
  };
}

function withHarmDue(condition: Condition, now: 'start' | 'end', round: number): Condition {
  const { harm, since } = condition;
  // What comes on the next turn doesn't come with this one.
  const isDue = harm?.at === now && !(harm.last && since === round);
  return harm && (isDue || now === 'start')
    ? { ...condition, harm: { ...harm, due: isDue } }
    : condition;
}

/** Conditions last until so many turns of whoever has them are over. */
function endTurn(state: CombatState): CombatState {
  const { round } = state;
  const one = state.combatants[state.turn]!;
  // It was taken back, and ends again.
  if (one.ended >= round) return state;
  const { left, over } = countDown(
    one.conditions,
    // What a save decides on waits for it, and what somebody else's turn ends for that.
    ({ since, again, harm, until }) =>
      since !== round &&
      !again?.worse &&
      !harm?.last &&
      !state.combatants.some(({ id }) => id === until?.id),
  );
  const spent = over.filter(({ name }) => name === 'Concentrating');
  const conditions = [...left, ...spent].map((condition) => withDue(condition, 'end', round));
  const strikes = striking(state, one, 'end', 'stay');
  const after = { ...one, conditions, strikes, ended: round };
  const effects = countDown(
    state.effects,
    (effect) => effect.since !== round && isCountedBy(state, effect, one),
  );
  const ended = withLines(
    withCombatant({ ...state, effects: effects.left }, one.id, () => after),
    ...over
      .filter((condition) => !spent.includes(condition))
      .map(({ name }) => `Round ${round}: ${overWords(one.name, name)}.`),
    ...owedLines(state, after),
    ...effects.over.map(({ name }) => `Round ${round}: ${name} ends.`),
  );
  const behind = leaveBehind(ended, one.id, over);
  const past = endAtTurnOf(one.out ? behind : withHarmBy(behind, one.id, 'end'), one.id, 'end');
  return spent.length > 0 ? stopConcentration(past, one.id) : past;
}

/** What lasts until somebody's next turn starts or ends, whoever has it. */
function endAtTurnOf(state: CombatState, id: string, at: 'start' | 'end'): CombatState {
  const { round } = state;
  const isOver = ({ until }: Condition) =>
    until?.id === id && until.at === at && until.since !== round;
  return state.combatants.reduce((now, one) => {
    const over = one.conditions.filter(isOver);
    const lines = over.map(({ name }) => `Round ${round}: ${overWords(one.name, name)}.`);
    return over.length > 0 ? withLines(endConditions(now, one.id, isOver), ...lines) : now;
  }, state);
}

/** What belongs to the turns of nobody who is here is counted as the round ends. */
function isCountedBy({ combatants }: CombatState, { turnsOf }: Effect, one: Combatant): boolean {
  return combatants.some(({ id }) => id === turnsOf)
    ? turnsOf === one.id
    : one === combatants.at(-1);
}

const LAST_ROUND = 10_000;

function beginRound(state: CombatState): CombatState {
  const round = Math.min(LAST_ROUND, state.round + 1);
  if (round <= (state.begun ?? 0)) return { ...state, round };
  return withLines({ ...state, round, begun: round }, `Round ${round} begins.`);
}

function countDown<T extends { rounds: number | null }>(
  things: readonly T[],
  counts: (thing: T) => boolean,
) {
  const isOver = (thing: T) => thing.rounds === 1 && counts(thing);
  const left = things
    .filter((thing) => !isOver(thing))
    .map((thing) =>
      thing.rounds === null || !counts(thing) ? thing : { ...thing, rounds: thing.rounds - 1 },
    );
  return { left, over: things.filter(isOver) };
}

/**
 * Only whose turn it is goes back, for a key pressed once too often: to the last one before who is still
 * in the fight.
 */
export function previousTurn(state: CombatState): CombatState {
  const { turn, round, combatants } = state;
  const before = combatants.findLastIndex(({ out }, at) => !out && at < turn);
  if (before >= 0) return { ...state, turn: before };
  const last = combatants.findLastIndex(({ out }) => !out);
  return round > 1 && last >= 0 ? { ...state, round: round - 1, turn: last } : state;
}
