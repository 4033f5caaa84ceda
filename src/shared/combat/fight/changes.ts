import { counted } from '@shared/basics/counted';
import { z } from 'zod';
import { BURNING } from './auras';
import { applyCast, Cast, withConditions } from './casting';
import { concentrateOn, endConditions, isMirrorImage, stopConcentration } from './concentration';
import { damageWords, Hit, halfOf } from './damage';
import { withEffect } from './effects';
import {
  endLastStand,
  healCombatant,
  hitCombatant,
  lastStandOf,
  markDeathSave,
  upAgain,
} from './hitPoints';
import { spendResistance } from './legendaryResistance';
import { spendReaction } from './reactions';
import { splitCombatant } from './splitting';
import {
  Combatant,
  type CombatState,
  Condition,
  cameNow,
  type DefencesOf,
  Effect,
  FIGHT_LIMITS,
  tallyOf,
  withCombatant,
  withLines,
} from './state';
import { striking, turnNow } from './strikes';
import { isBeginning, nextTurn, previousTurn, turnKey } from './turns';
import { CONDITIONS, HELPLESS, overWords, suffersWords } from './words';

/*
 * What the game master does in a fight. The core applies each to the fight as it is by then, so two
 * quick presses, or two windows, never undo each other.
 */

const Amount = z.int().min(0).max(FIGHT_LIMITS.hp);
const WhoId = Combatant.shape.id;
/** It failed, and succeeds by Legendary Resistance. */
const Resists = z.boolean().default(false);

/** The only use of what dealt damage, such as a breath. */
const Spends = z.object({ id: WhoId, key: z.string().min(1).max(300) }).optional();

export const FightChange = z.discriminatedUnion('kind', [
  z.object({
    kind: z.enum(['nextTurn', 'previousTurn']),
    /** The turn that was seen: when another window has passed it on, nobody loses the next one. */
    from: z.string().max(100).optional(),
  }),
  z.object({
    kind: z.literal('damage'),
    ids: z.array(WhoId).min(1).max(FIGHT_LIMITS.combatants),
    hit: Hit,
    /** Those who made their save and take half. */
    halved: z.array(WhoId).max(FIGHT_LIMITS.combatants).default([]),
    /** It costs somebody at 0 hit points two death saves. */
    critical: z.boolean().default(false),
    spends: Spends,
  }),
  z.object({ kind: z.literal('heal'), id: WhoId, amount: Amount }),
  z.object({ kind: z.literal('setHp'), id: WhoId, amount: Amount }),
  z.object({ kind: z.literal('tempHp'), id: WhoId, amount: Amount }),
  z.object({ kind: z.literal('deathSave'), id: WhoId, mark: z.enum(['s', 'f']), add: z.boolean() }),
  z.object({
    kind: z.literal('addCondition'),
    id: WhoId,
    condition: Condition.omit({ src: true, since: true, until: true, again: true }),
  }),
  /** The oldest save that is owed to keep concentrating. */
  z.object({
    kind: z.literal('concentrationSave'),
    id: WhoId,
    made: z.boolean(),
    resists: Resists,
  }),
  /** The save against a spell that a turn ends with. */
  z.object({
    kind: z.literal('saveAgain'),
    id: WhoId,
    spell: z.string().max(200),
    made: z.boolean(),
    resists: Resists,
    /** What a failure costs. */
    hit: Hit.default([]),
  }),
  /** The damage of a condition that is due on its bearer's turn. */
  z.object({ kind: z.literal('harm'), id: WhoId, name: Condition.shape.name, hit: Hit }),
  /** Something strikes somebody where they are: an effect, or the aura of somebody near. */
  z.object({
    kind: z.literal('strike'),
    id: WhoId,
    by: z.string().max(250),
    name: z.string().max(200),
    /** Whether the save was made; null without one. */
    made: z.boolean().nullable(),
    resists: Resists,
    hit: Hit,
    halfOnSave: z.boolean(),
    conditions: z.array(Condition).max(6),
    /** After a success it can't harm this one any more. */
    spares: z.boolean(),
    spends: Spends,
  }),
  /** Somebody comes into the area of an effect, or leaves it. */
  z.object({
    kind: z.literal('inEffect'),
    effectId: Effect.shape.id,
    who: WhoId,
    on: z.boolean(),
  }),
  z.object({ kind: z.literal('removeCondition'), id: WhoId, name: Condition.shape.name }),
  /** At 0 hit points, for one of its traits: it stands up, or is down. */
  z.object({ kind: z.literal('lastStand'), id: WhoId, stands: z.boolean() }),
  z.object({
    kind: z.literal('out'),
    id: WhoId,
    out: z.enum(['down', 'fled', 'surrendered']).nullable(),
  }),
  z.object({ kind: z.literal('notes'), id: WhoId, notes: z.string().max(20_000) }),
  z.object({ kind: z.literal('split'), id: WhoId }),
  z.object({ kind: z.literal('move'), id: WhoId, by: z.union([z.literal(-1), z.literal(1)]) }),
  /** To the place before somebody, else to the end. */
  z.object({ kind: z.literal('place'), id: WhoId, before: WhoId.nullable() }),
  z.object({ kind: z.literal('takeOut'), id: WhoId }),
  z.object({ kind: z.literal('addEffect'), effect: Effect }),
  z.object({ kind: z.literal('endEffect'), id: Effect.shape.id }),
  /** A tick in the track of rounds: reaction, concentration. */
  z.object({
    kind: z.literal('tick'),
    id: WhoId,
    round: z.int().min(1).max(10_000),
    what: z.enum(['r', 'c']),
    on: z.boolean(),
  }),
  z.object({
    kind: z.literal('legendaryUsed'),
    id: WhoId,
    count: z.int().min(0).max(FIGHT_LIMITS.tally),
  }),
  z.object({
    kind: z.literal('used'),
    id: WhoId,
    key: z.string().min(1).max(300),
    name: z.string().max(200),
    count: z.int().min(0).max(FIGHT_LIMITS.tally),
    /** It is spent or back, in place of counted. */
    recharge: z.boolean().default(false),
  }),
  z.object({ kind: z.literal('refresh'), id: WhoId }),
  z.object({ kind: z.literal('lair'), id: WhoId, on: z.boolean() }),
  z.object({ kind: z.literal('mirror'), id: WhoId, left: z.int().min(0).max(3).nullable() }),
  z.object({ kind: z.literal('displacement'), id: WhoId, on: z.boolean() }),
  z.object({ kind: z.literal('cast'), id: WhoId, cast: Cast }),
  z.object({
    kind: z.literal('reaction'),
    id: WhoId,
    name: z.string().min(1).max(200),
    /** Of a reaction spell: it costs a slot. */
    level: z.int().min(1).max(9).nullable(),
    /** The action it belongs to, where that has another name, as Protective Magic has. */
    of: z.string().max(200).optional(),
    /** The armour class that it gives until the next turn of whoever reacts. */
    ac: z.int().min(0).max(20).optional(),
    /** The hit that it answers: on whom, and what is left of it; nothing, when it misses now. */
    answers: z.object({ target: WhoId, hit: Hit, spends: Spends }).optional(),
  }),
]);
export type FightChange = z.infer<typeof FightChange>;
export type NewFightChange = z.input<typeof FightChange>;

export interface ChangedFight {
  state: CombatState;
  /** What History calls it. */
  label: string;
}

/** Who is no longer in the fight can't be changed: then it stays as it is. */
export function applyChange(
  state: CombatState,
  change: FightChange,
  defencesOf: DefencesOf = () => undefined,
): ChangedFight {
  if ('id' in change && change.kind !== 'endEffect') {
    const one = state.combatants.find(({ id }) => id === change.id);
    return one ? changeOne(state, one, change, defencesOf) : { state, label: '' };
  }
  return changeAll(state, change as ChangeOfAll, defencesOf);
}

type ChangeOfOne = Exclude<Extract<FightChange, { id: string }>, { kind: 'endEffect' }>;
type ChangeOfAll = Exclude<FightChange, ChangeOfOne>;
type ChangeOf<Kind extends FightChange['kind']> = Extract<FightChange, { kind: Kind }>;

function changeAll(state: CombatState, change: ChangeOfAll, defencesOf: DefencesOf): ChangedFight {
  if ('from' in change && change.from && change.from !== turnKey(state))
    return { state, label: '' };
  switch (change.kind) {
    case 'nextTurn': {
      const next = nextTurn(state);
      const name = next.combatants[next.turn]?.name;
      return { state: next, label: `${name}’s turn (round ${next.round})` };
    }
    case 'previousTurn':
      return { state: previousTurn(state), label: 'Back one turn' };
    case 'damage': {
      const { ids, hit, halved, critical, spends } = change;
      const spent = withSpent(state, spends);
      const hurt = ids.reduce(
        (now, id) =>
          hitCombatant(now, id, halved.includes(id) ? halfOf(hit) : hit, defencesOf, critical),
        spent,
      );
      const what = damageWords(hit);
      const only = ids.length === 1 && state.combatants.find(({ id }) => id === ids[0]);
      return { state: hurt, label: only ? `${only.name}: ${what}` : `${what} to ${ids.length}` };
    }
    case 'addEffect': {
      const { effect } = change;
      const { heldBy, name } = effect;
      const held = heldBy ? concentrateOn(state, heldBy, name) : state;
      return { state: withEffect(held, effect), label: `${name} in the fight` };
    }
    case 'inEffect':
      return moveInto(state, change);
    case 'endEffect': {
      const ended = state.effects.find(({ id }) => id === change.id);
      if (!ended) return { state, label: '' };
      const effects = state.effects.filter((effect) => effect !== ended);
      const line = `Round ${state.round}: ${ended.name} ends.`;
      return { state: withLines({ ...state, effects }, line), label: `${ended.name} ends` };
    }
  }
}

function changeOne(
  state: CombatState,
  one: Combatant,
  change: ChangeOfOne,
  defencesOf: DefencesOf,
): ChangedFight {
  const { name, id } = one;
  if ('resists' in change && change.resists) {
    const spent = spendResistance(state, one, defencesOf(one));
    return changeOne(spent, one, { ...change, resists: false }, defencesOf);
  }
  const patched = (patch: Partial<Combatant>, label: string): ChangedFight => ({
    state: withCombatant(state, id, (now) => ({ ...now, ...patch })),
    label: `${name}${label}`,
  });
  /** The fight's own log says it, too: else its figures wouldn’t add up. */
  const told = ({ state, label }: ChangedFight): ChangedFight => ({
    state: withLines(state, `Round ${state.round}: ${label}.`),
    label,
  });
  switch (change.kind) {
    case 'heal': {
      const healed = healCombatant(state, id, change.amount);
      return { state: healed, label: `${name}: healed ${change.amount}` };
    }
    case 'setHp': {
      const hp = change.amount;
      const back = hp > 0 ? upAgain(one) : atZero(one, defencesOf);
      const maxHp = Math.max(one.maxHp, hp);
      const set = told(patched({ ...back, hp, maxHp }, `: HP set to ${hp}`));
      return hp > 0 ? set : { ...set, state: stopConcentration(set.state, id) };
    }
    case 'tempHp':
      return told(patched({ tempHp: change.amount }, `: ${change.amount} temporary HP`));
    case 'deathSave':
      return {
        state: markDeathSave(state, id, change.mark, change.add),
        label: `${name}: death save`,
      };
    case 'addCondition':
      return addCondition(state, one, change.condition);
    case 'removeCondition': {
      if (change.name === 'Concentrating') {
        const on = one.conc ? ` on ${one.conc}` : '';
        return {
          state: stopConcentration(state, id),
          label: `${name} stops concentrating${on}`,
        };
      }
      const label = overWords(name, change.name);
      const told = withLines(state, `Round ${state.round}: ${label}.`);
      return { state: endConditions(told, id, (known) => known.name === change.name), label };
    }
    case 'concentrationSave': {
      const [dc, ...owes] = one.owes;
      if (dc === undefined) return { state, label: '' };
      const made = `Round ${state.round}: ${name} keeps concentrating (DC ${dc}).`;
      return change.made
        ? {
            state: withLines(patched({ owes }, '').state, made),
            label: `${name} keeps concentrating`,
          }
        : { state: stopConcentration(state, id), label: `${name} loses concentration` };
    }
    case 'saveAgain':
      return saveAgain(state, one, change, defencesOf);
    case 'harm':
      return harm(state, one, change, defencesOf);
    case 'strike':
      return strike(state, one, change, defencesOf);
    case 'lastStand':
      return {
        state: endLastStand(state, one, change.stands),
        label: change.stands ? `${name} is up again` : `${name} is down`,
      };
    case 'out': {
      const label = change.out ? `: ${change.out}` : ' is back in the fight';
      const marked = told(patched({ out: change.out, lastStand: null }, label));
      return change.out === 'down'
        ? { ...marked, state: stopConcentration(marked.state, id) }
        : marked;
    }
    case 'notes':
      return { ...patched({ notes: change.notes }, ''), label: `Notes for ${name}` };
    case 'split':
      return { state: splitCombatant(state, id, defencesOf(one)?.size), label: `${name} splits` };
    case 'move':
      return move(state, one, change.by);
    case 'place':
      return place(state, one, change.before);
    case 'takeOut':
      return takeOut(state, one);
    case 'tick': {
      const { round, what, on } = change;
      const rounds = { ...one.rounds, [round]: { ...tallyOf(one, round), [what]: on } };
      const reaction = on ? ': reaction used' : ': reaction back';
      const concentrating = on ? ': concentrating' : ': not concentrating';
      return patched({ rounds }, what === 'r' ? reaction : concentrating);
    }
    case 'legendaryUsed':
      return patched({ legendaryUsed: change.count }, ': legendary actions');
    case 'used': {
      const { key, count, recharge } = change;
      const again = recharge ? (count ? ' used' : ' recharged') : count ? '' : ' refreshed';
      return patched({ used: { ...one.used, [key]: count } }, `: ${change.name}${again}`);
    }
    case 'refresh':
      return patched({ used: {}, legendaryUsed: 0 }, ': everything refreshed');
    case 'lair':
      return patched({ inLair: change.on }, change.on ? ' is in its lair' : ' is out of its lair');
    case 'mirror': {
      const { left } = change;
      const label = left === 3 ? ' casts Mirror Image' : ': a duplicate is destroyed';
      const set = patched({ mirror: left }, left === null ? ': Mirror Image ends' : label);
      return left ? set : { ...set, state: endConditions(set.state, id, isMirrorImage) };
    }
    case 'displacement':
      return patched(
        { displacement: change.on ? 'on' : 'off' },
        `: Displacement ${change.on ? 'on' : 'off'}`,
      );
    case 'cast':
      return {
        state: applyCast(state, id, change.cast, defencesOf),
        label: `${name} casts ${change.cast.spell}`,
      };
    case 'reaction':
      return react(state, one, change, defencesOf);
  }
}

function withSpent(state: CombatState, spends: z.infer<typeof Spends>): CombatState {
  if (!spends) return state;
  const { id, key } = spends;
  return withCombatant(state, id, (one) => ({ ...one, used: { ...one.used, [key]: 1 } }));
}

/** What is left of the hit that it answers comes with it, as one step. */
function react(
  state: CombatState,
  one: Combatant,
  { name, of, ac, answers }: ChangeOf<'reaction'>,
  defencesOf: DefencesOf,
): ChangedFight {
  const label = `${one.name} uses ${name}`;
  const reaction = { name, of, ac, target: answers?.target };
  const spent = spendReaction(state, one.id, reaction, defencesOf(one));
  if (!answers) return { state: spent, label };
  const { target, hit, spends } = answers;
  const struck = withSpent(spent, spends);
  const who = state.combatants.find(({ id }) => id === target)?.name;
  return {
    state:
      hit.length > 0
        ? hitCombatant(struck, target, hit, defencesOf)
        : withLines(struck, `Round ${state.round}: The attack misses ${who}.`),
    label,
  };
}

function atZero(one: Combatant, defencesOf: DefencesOf): Combatant {
  if (one.side === 'party') return one;
  const lastStand = lastStandOf(one, [{ amount: one.hp, type: '' }], defencesOf(one));
  return { ...one, lastStand, out: lastStand ? one.out : (one.out ?? 'down') };
}

/** "par" is Paralyzed: the only one that begins so. "p" and "hexed" stay as they are. */
export function conditionName(typed: string): string {
  const text = typed.toLowerCase();
  const known = CONDITIONS.filter((name) => name.toLowerCase().startsWith(text));
  const same = known.find((name) => name.length === text.length);
  return same ?? (known.length === 1 ? known[0]! : typed);
}

/** The same condition again only lasts anew. */
function addCondition(state: CombatState, one: Combatant, typed: Condition): ChangedFight {
  const name = conditionName(typed.name);
  const condition = { ...(/^burning$/i.test(name) && BURNING), ...typed, name };
  const others = one.conditions.filter(({ name }) => name !== condition.name);
  if (others.length >= FIGHT_LIMITS.conditions) {
    throw new Error(`${one.name} can have at most ${FIGHT_LIMITS.conditions} conditions`);
  }
  const conditions = [...others, cameNow(state, one.id, condition)];
  const given = withCombatant(state, one.id, (now) => ({ ...now, conditions }));
  const label = suffersWords(one.name, condition.name);
  const often = condition.rounds ? ` (${counted(condition.rounds, 'round')})` : '';
  const told = withLines(given, `Round ${state.round}: ${label}${often}.`);
  return {
    state: HELPLESS.test(condition.name) ? stopConcentration(told, one.id) : told,
    label,
  };
}

/** A success frees from all that the spell did, or the third one; else the next turn ends with the same save. */
function saveAgain(
  state: CombatState,
  one: Combatant,
  { spell, made, hit }: ChangeOf<'saveAgain'>,
  defencesOf: DefencesOf,
): ChangedFight {
  const isOfSpell = ({ again }: Condition) => again?.spell === spell;
  const which = made ? 'made' : 'failed';
  const before = one.conditions.find(isOfSpell)?.again?.three;
  const three = before && { ...before, [which]: before[which] + 1 };
  const isDecided = !three || three[which] === 3;
  const what = made && isDecided ? 'is free of' : `${made ? 'makes' : 'fails'} the save against`;
  const label = `${one.name} ${what} ${spell}${three ? ` (${three[which]} of 3)` : ''}`;
  const told = withLines(state, `Round ${state.round}: ${label}.`);
  if (made && isDecided) return { state: endConditions(told, one.id, isOfSpell), label };
  const conditions = one.conditions.flatMap((condition): Condition[] => {
    const { again, src, holds, ...rest } = condition;
    if (!again || !isOfSpell(condition)) return [condition];
    if (!isDecided) return [{ ...condition, again: { ...again, due: false, three } }];
    // After the third failure no more saves follow.
    const worse = again.worse ?? (three ? [rest] : null);
    return worse
      ? worse.map((one) => ({ ...one, ...(src && { src, holds }) }))
      : [{ ...condition, again: { ...again, due: false } }];
  });
  const failed = withCombatant(told, one.id, (now) => ({ ...now, conditions }));
  return { state: made ? failed : hitCombatant(failed, one.id, hit, defencesOf), label };
}

/** What comes only once is over with it. */
function harm(
  state: CombatState,
  one: Combatant,
  { name, hit }: ChangeOf<'harm'>,
  defencesOf: DefencesOf,
): ChangedFight {
  const conditions = one.conditions.flatMap((condition): Condition[] => {
    if (condition.name !== name || !condition.harm) return [condition];
    return condition.harm.last ? [] : [{ ...condition, harm: { ...condition.harm, due: false } }];
  });
  const taken = withCombatant(state, one.id, (now) => ({ ...now, conditions }));
  return { state: hitCombatant(taken, one.id, hit, defencesOf), label: `${one.name}: ${name}` };
}

function strike(
  state: CombatState,
  one: Combatant,
  change: ChangeOf<'strike'>,
  defencesOf: DefencesOf,
): ChangedFight {
  const { by, name, made, hit, halfOnSave, conditions, spares, spends } = change;
  const turn = turnNow(state);
  const sofar = one.struck?.turn === turn ? one.struck.by : [];
  const struck = withCombatant(withSpent(state, spends), one.id, (now) => ({
    ...now,
    strikes: now.strikes.filter((id) => id !== by),
    struck: { turn, by: [...sofar, by].slice(-FIGHT_LIMITS.effects) },
    safeFrom: made && spares ? [...now.safeFrom, by].slice(-FIGHT_LIMITS.combatants) : now.safeFrom,
  }));
  const label = `${one.name}: ${name}`;
  const how = made ? 'makes' : 'fails';
  const what =
    made === null ? `${name} strikes ${one.name}` : `${one.name} ${how} the save against ${name}`;
  const told = withLines(struck, `Round ${state.round}: ${what}.`);
  if (made) {
    return { state: hitCombatant(told, one.id, halfOnSave ? halfOf(hit) : [], defencesOf), label };
  }
  const hurt = hitCombatant(told, one.id, hit, defencesOf);
  const given = conditions.map((condition) => sinceNow(state, one.id, condition));
  const after = withLines(
    withCombatant(hurt, one.id, (now) => withConditions(now, given)),
    ...given.map(({ name }) => `Round ${state.round}: ${suffersWords(one.name, name)}.`),
  );
  const isHelpless = given.some((condition) => HELPLESS.test(condition.name));
  return { state: isHelpless ? stopConcentration(after, one.id) : after, label };
}

/** What lasts until one's own next turn starts doesn't end with this one. */
const sinceNow = (state: CombatState, id: string, condition: Condition): Condition =>
  condition.until ? { ...condition, until: cameNow(state, id, condition.until) } : condition;

/** Whoever comes into a cloud is struck by it at once. */
function moveInto(state: CombatState, { effectId, who, on }: ChangeOf<'inEffect'>): ChangedFight {
  const effect = state.effects.find(({ id }) => id === effectId);
  const one = state.combatants.find(({ id }) => id === who);
  if (!effect || !one || effect.ids.includes(who) === on) return { state, label: '' };
  const ids = on ? [...effect.ids, who] : effect.ids.filter((id) => id !== who);
  const effects = state.effects.map((known) => (known === effect ? { ...effect, ids } : known));
  const label = `${one.name} ${on ? 'is in' : 'is out of'} ${effect.name}`;
  const moved = withLines({ ...state, effects }, `Round ${state.round}: ${label}.`);
  const strikes = on ? striking(moved, one, 'enter', 'stay') : [];
  const isStruck = strikes.includes(effectId);
  const others = one.strikes.filter((id) => id !== effectId);
  return {
    state: withCombatant(moved, who, (now) => ({
      ...now,
      strikes: isStruck ? [...others, effectId] : others,
    })),
    label,
  };
}

/** Whoever has the turn keeps it; before the first turn has passed, it is the first one's. */
function inOrder(state: CombatState, combatants: Combatant[]): CombatState {
  if (isBeginning(state)) return { ...state, combatants };
  const current = state.combatants[state.turn];
  const turn = combatants.findIndex(({ id }) => id === current?.id);
  return { ...state, combatants, turn: Math.max(0, turn) };
}

function move(state: CombatState, one: Combatant, by: number): ChangedFight {
  const at = state.combatants.indexOf(one);
  const neighbour = state.combatants[at + by];
  const label = `Moved ${one.name} ${by < 0 ? 'up' : 'down'}`;
  if (!neighbour) return { state, label };
  const combatants = state.combatants.with(at, neighbour).with(at + by, one);
  return { state: inOrder(state, combatants), label };
}

function place(state: CombatState, one: Combatant, before: string | null): ChangedFight {
  const others = state.combatants.filter((other) => other !== one);
  const at = others.findIndex(({ id }) => id === before);
  const combatants = others.toSpliced(at < 0 ? others.length : at, 0, one);
  const isSame = combatants.every((other, index) => other === state.combatants[index]);
  const label = `Moved ${one.name} in the order`;
  return { state: isSame ? state : inOrder(state, combatants), label };
}

/** Nobody is left to end the spells of whoever goes. */
function takeOut(state: CombatState, one: Combatant): ChangedFight {
  const at = state.combatants.indexOf(one);
  const over = stopConcentration(state, one.id);
  const combatants = over.combatants.toSpliced(at, 1);
  const last = Math.max(0, combatants.length - 1);
  const turn = Math.min(last, at < state.turn ? state.turn - 1 : state.turn);
  return { state: { ...over, combatants, turn }, label: `Took ${one.name} out of the list` };
}
