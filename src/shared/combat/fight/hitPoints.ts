import { concentrationDc, concentrationWords, killedWords } from '@shared/stats/damageDue';
import { afterDamage } from '@shared/stats/hitPoints';
import { endConditions, stopConcentration } from './concentration';
import { afterDefences, damageOf, damageWords, type Hit } from './damage';
import { splitCombatant } from './splitting';
import {
  type Combatant,
  type CombatState,
  type Condition,
  type Defences,
  type DefencesOf,
  FIGHT_LIMITS,
  isConcentrating,
  withCombatant,
  withLines,
  withTally,
} from './state';
import { overWords } from './words';

/** Gives hit points back. */
export function healCombatant(state: CombatState, id: string, amount: number): CombatState {
  const target = state.combatants.find((one) => one.id === id);
  return target ? heal(state, target, amount) : state;
}

/** Deals one hit: one save to keep concentrating, and one failed death save, however many its parts. */
export function hitCombatant(
  state: CombatState,
  id: string,
  hit: Hit,
  defencesOf: DefencesOf = () => undefined,
  isCritical = false,
): CombatState {
  const target = state.combatants.find((one) => one.id === id);
  // Of 0, a fight tells as of damage, too.
  if (!target || damageOf(hit) === 0) return state;
  const defences = defencesOf(target);
  const struck = damage(state, target, hit, defences, isCritical);
  const dealt = damageOf(afterDefences(hit, target, defences).hit);
  const after = dealt > 0 ? shareDamage(struck, target, dealt, defencesOf) : struck;
  const absorbed = damageOf(hit.filter(({ type }) => defences?.absorbs?.includes(type)));
  const left = after.combatants.find((one) => one.id === id);
  return absorbed > 0 && left && left.hp > 0 ? heal(after, left, absorbed) : after;
}

/** Whoever protects somebody by a Warding Bond takes the same. It isn't shared any further. */
function shareDamage(
  state: CombatState,
  { conditions }: Combatant,
  dealt: number,
  defencesOf: DefencesOf,
): CombatState {
  return conditions.reduce((now, { name, sharedWith }) => {
    const caster = now.combatants.find(({ id, out }) => id === sharedWith && !out);
    if (!caster) return now;
    const told = withLines(now, `Round ${now.round}: ${name}: ${caster.name} takes the same.`);
    return damage(told, caster, [{ amount: dealt, type: '' }], defencesOf(caster), false);
  }, state);
}

function heal(state: CombatState, target: Combatant, amount: number): CombatState {
  const { round } = state;
  // Whoever was set above the maximum loses nothing by it.
  const hp = Math.max(target.hp, Math.min(target.hp + amount, target.maxHp || FIGHT_LIMITS.hp));
  const healed = withTally({ ...target, hp }, round, { heal: amount });
  const cameRound = target.side === 'party' && target.maxHp > 0 && target.hp === 0 && hp > 0;
  const isProne = cameRound && !target.conditions.some(({ name }) => name === 'Prone');
  const up = isProne ? prone(upAgain(healed)) : upAgain(healed);
  return withLines(
    withCombatant(state, target.id, () => (hp > 0 ? up : healed)),
    `Round ${round}: ${target.name} heals ${amount} (${hp} HP)${isProne ? ', and is Prone' : ''}.`,
  );
}

/** Whoever was unconscious fell, and has yet to stand up. */
const prone = (one: Combatant): Combatant => ({
  ...one,
  conditions: [...one.conditions, { name: 'Prone', rounds: null }].slice(
    0,
    FIGHT_LIMITS.conditions,
  ),
});

/** Above 0 hit points nobody is dying, however the points came. */
export function upAgain(one: Combatant): Combatant {
  const out = one.out === 'down' ? null : one.out;
  return { ...one, out, death: { s: 0, f: 0 }, stable: false, lastStand: null };
}

function damage(
  state: CombatState,
  target: Combatant,
  asked: Hit,
  defences: Defences | undefined,
  isCritical: boolean,
): CombatState {
  const { round } = state;
  const { name, side } = target;
  const { hit: taken, why } = afterDefences(asked, target, defences);
  const dealt = damageOf(taken);
  const { current, temp: tempHp } = afterDamage(target.hp, target.tempHp, dealt);
  const ward = current === 0 && target.hp > 0 ? wardOn(target) : undefined;
  const hp = ward ? 1 : current;

  const reason = why.length > 0 ? ` (${why.join('; ')})` : '';
  const { maxHp } = target;
  // Somebody whose hit points nobody wrote down is not at 0.
  const isUnknown = maxHp === 0 && target.hp === 0;
  const left = isUnknown ? '' : ` (${hp} HP${tempHp ? `, ${tempHp} temporary` : ''})`;
  const lines = [`${name} takes ${takenWords(taken)}${reason}${left}.`];
  const owes = [...target.owes];
  if (dealt > 0 && hp > 0 && isConcentrating(target, round)) {
    const dc = concentrationDc(dealt);
    owes.push(dc);
    lines.push(concentrationWords(name, dc));
  }
  if (hp === 0 && target.hp > 0) lines.push(`${name} drops to 0 hit points.`);

  const isDying = side === 'party' && target.hp === 0 && !isUnknown && !target.out && dealt > 0;
  const beyond = dealt - target.tempHp - target.hp;
  const isKilled = side === 'party' && !target.out && !ward && maxHp > 0 && beyond >= maxHp;
  const failures = isDying ? (isCritical ? 2 : 1) : 0;
  // Whoever was stable is dying again, and counts anew.
  const death = isDying && target.stable ? { s: 0, f: 0 } : target.death;
  const failed = isKilled ? 3 : Math.min(3, death.f + failures);
  if (isKilled) {
    lines.push(killedWords(name, beyond, maxHp));
  } else if (isDying) {
    const what = isCritical
      ? 'takes a critical hit at 0 HP: two failed death saves'
      : 'takes damage at 0 HP: a failed death save';
    lines.push(`${name} ${what} (${failed} of 3).`);
  }
  const showsItself = dealt > 0 && target.displacement === 'on';
  if (showsItself) lines.push(`${name}’s Displacement fails until the start of its next turn.`);

  const falls = hp === 0 && !isUnknown && side !== 'party';
  const lastStand = falls && dealt > 0 ? lastStandOf(target, taken, defences) : target.lastStand;
  if (falls && lastStand && lastStand !== target.lastStand)
    lines.push(lastStandLine(name, lastStand));
  const isDown = (falls && !lastStand) || failed === 3;
  const hurt = withTally(
    {
      ...target,
      hp,
      tempHp,
      death: { ...death, f: failed },
      stable: target.stable && !isDying,
      owes: owes.slice(-20),
      displacement: showsItself ? 'off' : target.displacement,
      out: isDown ? 'down' : target.out,
      lastStand,
      seared: isSeared(taken, defences) ? 'next' : target.seared,
    },
    round,
    { dmg: dealt },
  );
  const told = withLines(
    withCombatant(state, target.id, () => hurt),
    ...lines.map((line) => `Round ${round}: ${line}`),
  );
  const awake = dealt > 0 ? woken(told, target.id) : told;
  const isBare = target.tempHp > 0 && tempHp === 0;
  const after = endSpells(
    awake,
    target.id,
    (known) => known === ward || (isBare && known.tempHp === 'both'),
  );
  if (hp === 0 && !isUnknown) return endBonds(stopConcentration(after, target.id), target.id);
  const splits = hp >= 10 && isSplitBy(target, hp, asked, defences);
  return splits ? splitCombatant(after, target.id, defences?.size) : after;
}

const wardOn = ({ conditions }: Combatant) => conditions.find(({ wards }) => wards);

/** Spells on somebody that are over, each with its line. */
function endSpells(
  state: CombatState,
  id: string,
  isOver: (condition: Condition) => boolean | undefined,
): CombatState {
  const one = state.combatants.find((known) => known.id === id)!;
  const over = one.conditions.filter(isOver);
  if (over.length === 0) return state;
  const lines = over.map(({ name }) => `Round ${state.round}: ${overWords(one.name, name)}.`);
  return endConditions(withLines(state, ...lines), id, (known) => over.includes(known));
}

/** At 0 hit points nobody shares the damage of others any more. */
const endBonds = (state: CombatState, casterId: string): CombatState =>
  state.combatants.reduce(
    (now, { id }) => endSpells(now, id, ({ sharedWith }) => sharedWith === casterId),
    state,
  );

/** It dies, however many hit points it has left, unless a ward keeps it from that. */
export function slay(state: CombatState, id: string): CombatState {
  const ward = wardOn(state.combatants.find((one) => one.id === id)!);
  if (ward) return endSpells(state, id, (known) => known === ward);
  const dead = withCombatant(state, id, (one) => ({
    ...one,
    hp: 0,
    tempHp: 0,
    out: 'down',
    death: one.side === 'party' ? { s: 0, f: 3 } : one.death,
    stable: false,
    lastStand: null,
  }));
  const { name } = state.combatants.find((one) => one.id === id)!;
  return stopConcentration(withLines(dead, `Round ${state.round}: ${name} dies.`), id);
}

/** Damage ends some conditions, such as the sleep of a spell, and asks anew for the save against others. */
function woken(state: CombatState, id: string): CombatState {
  const one = state.combatants.find((known) => known.id === id)!;
  const awake = endSpells(state, id, ({ hurtEnds }) => hurtEnds);
  if (!one.conditions.some(({ again }) => again?.hurt)) return awake;
  const asked = (condition: Condition): Condition =>
    condition.again?.hurt ? { ...condition, again: { ...condition.again, due: true } } : condition;
  return withCombatant(awake, id, (now) => ({ ...now, conditions: now.conditions.map(asked) }));
}

/** Whom a trait keeps in the fight at 0 hit points. */
export function lastStandOf(
  { lastStand }: Combatant,
  taken: Hit,
  defences?: Defences,
): Combatant['lastStand'] {
  if (!defences?.lastStand) return null;
  const { trait, decidedBy, dc, hp, ruledOutBy } = defences.lastStand;
  if (decidedBy !== 'save') return lastStand ?? { trait, dc: null, hp, due: false };
  return isOfType(taken, ruledOutBy) ? null : { trait, dc: dc + damageOf(taken), hp, due: true };
}

function lastStandLine(name: string, { trait, dc }: NonNullable<Combatant['lastStand']>): string {
  return dc
    ? `${name} makes a Constitution save, DC ${dc}, or is down (${trait}).`
    : `${name} isn’t down yet: ${trait}.`;
}

/** How the last stand ends: it stands up again, or is down. */
export function endLastStand(state: CombatState, one: Combatant, stands: boolean): CombatState {
  const { id, name, lastStand } = one;
  if (!lastStand) return state;
  const { hp, trait } = lastStand;
  const up = withTally({ ...upAgain(one), hp }, state.round, { heal: hp });
  const line = stands ? `${name} is up again with ${hp} HP: ${trait}.` : `${name} is down.`;
  return withLines(
    withCombatant(state, id, () => (stands ? up : { ...one, out: 'down', lastStand: null })),
    `Round ${state.round}: ${line}`,
  );
}

const isOfType = (hit: Hit, types: readonly string[]) =>
  hit.some(({ amount, type }) => amount > 0 && types.includes(type));

const isSeared = (taken: Hit, defences?: Defences) =>
  defences?.lastStand?.decidedBy === 'turn' && isOfType(taken, defences.lastStand.ruledOutBy);

/** To be subjected to such damage is enough: whoever is immune to it splits, too. */
function isSplitBy(target: Combatant, hp: number, hit: Hit, defences?: Defences): boolean {
  const { split } = defences ?? {};
  if (!split) return false;
  const half = target.maxHp / 2;
  const isBloodied = target.maxHp > 0 && target.hp > half && hp <= half;
  return isOfType(hit, split) || (isBloodied && !!defences?.splitOnBloodied);
}

/** "26 damage: 20 slashing and 6 fire"; of one kind, "20 slashing damage". */
function takenWords(hit: Hit): string {
  if (hit.length < 2) return damageWords(hit);
  return `${damageOf(hit)} damage: ${damageWords(hit).replace(/ damage$/, '')}`;
}

/** One success or failure more or less. */
export function markDeathSave(
  state: CombatState,
  id: string,
  kind: 's' | 'f',
  add: boolean,
): CombatState {
  const target = state.combatants.find((one) => one.id === id);
  if (!target) return state;
  const marks = Math.min(3, Math.max(0, target.death[kind] + (add ? 1 : -1)));
  const death = { ...target.death, [kind]: marks };
  const stable = death.s === 3;
  const isDead = death.f === 3 && target.death.f < 3;
  const lines = [
    ...(stable && !target.stable ? [`Round ${state.round}: ${target.name} is stable.`] : []),
    ...(isDead ? [`Round ${state.round}: ${target.name} has failed three death saves.`] : []),
  ];
  const out = isDead ? 'down' : target.out;
  return withLines(
    withCombatant(state, id, (one) => ({ ...one, death, stable, out })),
    ...lines,
  );
}
