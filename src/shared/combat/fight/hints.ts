import { counted } from '@shared/basics/counted';
import { listed } from '@shared/basics/listed';
import { leadingNumber } from '@shared/basics/numbers';
import { shortened } from '@shared/basics/shortened';
import { slotsLine } from '@shared/stats/spellSlots';
import { effectLabel, effectsOn, onItsPath } from './effects';
import type { CombatantInfo } from './fightView';
import { type Combatant, type CombatState, hasReacted, isConcentrating } from './state';
import { FEARLESS, HELPLESS, outWords } from './words';

/** What matters for one combatant right now, a line each. */
export function combatantHints(state: CombatState, one: Combatant, info?: CombatantInfo): string[] {
  if (one.out) return [`${outWords(one.name, one.out)}.`, ...(info ? lastWords(one, info) : [])];
  // Each of its steps has a press of its own.
  const thorns = onItsPath(state, one);
  return [
    ...effectsOn(state, one.id)
      .filter((effect) => !thorns.includes(effect))
      .map((effect) => effectLabel(effect)),
    ...ownState(state, one),
    ...(info ? atZero(one, info) : []),
    ...(info && state.combatants[state.turn] === one ? onItsTurn(one, info) : []),
    ...(info ? whatIsLeft(one, info) : []),
    ...(info && one.side === 'foe' && !isHelpless(one) ? targets(state, one, info) : []),
  ];
}

/** What comes of its death, such as a magmin's Death Burst. */
export const lastWords = ({ out }: Combatant, { traits }: CombatantInfo): string[] =>
  out === 'down'
    ? traits
        .filter(({ text }) => /\bwhen [\w' -]+ dies\b/i.test(text) && /\bexplodes\b/i.test(text))
        .map(({ name, text }) => `${name}: ${text}`)
    : [];

/** Why somebody isn't down yet. */
const atZero = ({ lastStand }: Combatant, { traits }: CombatantInfo): string[] =>
  traits
    .filter(({ name }) => name === lastStand?.trait)
    .map(({ name, text }) => `At 0 HP, and not down yet. ${name}: ${text}`);

/** What its traits do on its turn, such as Regeneration as it begins, or a Fire Aura as it ends. */
const onItsTurn = ({ lastStand, seared }: Combatant, info: CombatantInfo): string[] =>
  info.traits
    .filter(
      ({ name, text }) =>
        name !== lastStand?.trait &&
        EACH_TURN.test(text) &&
        !info.auras.some((aura) => aura.name === name),
    )
    .map(({ name, text }) =>
      seared === 'now' && name === info.lastStand?.trait
        ? `${name}: not on this turn, after the damage it took.`
        : `${name}: ${shortened(text, 200)}`,
    );
const EACH_TURN =
  /\b(?:start|end) of each of its turns\b|\bstart of its turn\b|\bwhenever it starts its turn\b/i;

/** What has to be rolled before anything else. */
export const deathSaveHint = (one: Combatant): string | null =>
  isDying(one) && !one.stable
    ? `At 0 HP: roll a death save (${one.death.s} made, ${one.death.f} failed).`
    : null;

function ownState(state: CombatState, one: Combatant): string[] {
  const { round } = state;
  const { mirror } = one;
  const lines: string[] = [];
  if (isDying(one)) lines.push(deathSaveHint(one) ?? 'Stable at 0 HP: no death saves.');
  if (hasReacted(state, one)) lines.push('Reaction used: back at the start of its turn.');
  if (isConcentrating(one, round)) {
    const spell = one.conc ? ` on ${one.conc}` : '';
    lines.push(
      `Concentrating${spell}: taking damage means a Constitution save (DC 10 or half the damage, whichever is higher).`,
    );
  }
  if (mirror) {
    const left = `${counted(mirror, 'duplicate')} left`;
    lines.push(
      `Mirror Image: ${left} (on a hit roll 1d6 for each: one 3 or higher, and a duplicate is destroyed instead).`,
    );
  }
  for (const { name, resists = [] } of one.conditions) {
    if (resists.length > 0) lines.push(`${name}: half of any ${kindsOf(resists)} damage.`);
  }
  if (one.displacement === 'on') {
    lines.push('Displacement: attacks against it have disadvantage.');
  }
  return lines;
}

const kindsOf = (resists: readonly string[]) => listed(resists, 'or').replace(/^all$/, 'kind of');

const isHelpless = ({ conditions }: Combatant) =>
  conditions.some(({ name }) => HELPLESS.test(name));

/** A character at 0 hit points stays in the fight, and rolls for it. */
export const isDying = ({ side, hp, maxHp }: Combatant): boolean =>
  side === 'party' && hp === 0 && maxHp > 0;

function whatIsLeft(one: Combatant, info: CombatantInfo): string[] {
  const limited = info.limited.flatMap(({ key, name, kind, max, recharge }) => {
    const spent = one.used[key] ?? 0;
    if (kind !== 'recharge') return spent >= max ? [`${name}: none left today.`] : [];
    const howBack = `roll a d6 at the start of its turn, recharges on ${recharge}`;
    return [spent > 0 ? `${name} is spent: ${howBack}.` : `${name} is ready.`];
  });
  const { lair, slots, pc } = info;
  // A character's page has boxes for them.
  const slotsLeft = pc ? '' : slotsLine(slots);
  return [
    ...limited,
    ...(lair ? ['Lair action on initiative 20 (losing ties).'] : []),
    ...(slotsLeft ? [`Spell slots left: ${slotsLeft}.`] : []),
  ];
}

function targets(state: CombatState, one: Combatant, { creatureType }: CombatantInfo): string[] {
  const party = state.combatants.filter(({ side, out, hp }) => side === 'party' && !out && hp > 0);
  const concentrating = party.filter((target) => isConcentrating(target, state.round));
  // Beasts don't look for the weakest.
  const bloodied = /beast/i.test(creatureType) ? [] : party.filter(isBloodied);
  const byAc = party
    .flatMap(({ name, ac }) => {
      const value = leadingNumber(ac);
      return value === null ? [] : [{ name, value }];
    })
    .sort((a, b) => a.value - b.value);
  const [easiest] = byAc;
  const isBadlyHurt = one.hp > 0 && one.hp <= one.maxHp / 4;
  return [
    ...(concentrating.length > 0 ? [`Break concentration: ${namesOf(concentrating)}.`] : []),
    ...(bloodied.length > 0
      ? [`Bloodied targets: ${bloodied.map(({ name, hp }) => `${name} (${hp} HP)`).join(', ')}.`]
      : []),
    ...(easiest ? [`Easiest to hit: ${easiest.name} (AC ${easiest.value}).`] : []),
    ...(isBadlyHurt && !FEARLESS.test(creatureType)
      ? ['Badly hurt: it may flee, beg or bargain.']
      : []),
  ];
}

const namesOf = (people: readonly Combatant[]) => people.map(({ name }) => name).join(', ');

/** At half its hit points or less, and still standing. */
export const isBloodied = ({ hp, maxHp }: Combatant): boolean => hp > 0 && hp <= maxHp / 2;
