import { escapeRegExp } from '@shared/basics/escapeRegExp';

/* The rules' words that a fight is told in, each in the order in which lists show them. */

export const CONDITIONS = [
  'Blinded',
  'Charmed',
  'Deafened',
  'Exhaustion',
  'Frightened',
  'Grappled',
  'Incapacitated',
  'Invisible',
  'Paralyzed',
  'Petrified',
  'Poisoned',
  'Prone',
  'Restrained',
  'Stunned',
  'Unconscious',
  // The last two are marks of the fight, no conditions of the rules.
  'Concentrating',
  'Bloodied',
] as const;

/** Whoever has one of these can't act. */
export const HELPLESS = /incapacitated|paralyzed|petrified|stunned|unconscious/i;

/** "Prone" and "hexed" say how somebody is; "Haste" is a spell that lies on them. */
const saysHow = (name: string) =>
  (CONDITIONS as readonly string[]).includes(name) || /^\p{Ll}/u.test(name);

/** "Concentrating: Web" */
export const conditionWords = (one: { conc: string | null }, { name }: { name: string }): string =>
  name === 'Concentrating' && one.conc ? `${name}: ${one.conc}` : name;

/** "Ana is prone"; of what only lies on her, "Ana: Haste" */
export const suffersWords = (who: string, condition: string): string =>
  saysHow(condition) ? `${who} is ${condition.toLowerCase()}` : `${who}: ${condition}`;

/** "Ana is no longer prone", "Haste ends for Ana" */
export const overWords = (who: string, condition: string): string =>
  saysHow(condition)
    ? `${who} is no longer ${condition.toLowerCase()}`
    : `${condition} ends for ${who}`;

/** "Ana is down", "Bo has fled" */
export const outWords = (who: string, out: 'down' | 'fled' | 'surrendered'): string =>
  `${who} ${out === 'down' ? 'is' : 'has'} ${out}`;

/** Smallest first. */
export const SIZES = ['Tiny', 'Small', 'Medium', 'Large', 'Huge', 'Gargantuan'] as const;

export const CREATURE_TYPES = [
  'Aberration',
  'Beast',
  'Celestial',
  'Construct',
  'Dragon',
  'Elemental',
  'Fey',
  'Fiend',
  'Giant',
  'Humanoid',
  'Monstrosity',
  'Ooze',
  'Plant',
  'Undead',
] as const;

export const ABILITIES6 = ['STR', 'DEX', 'CON', 'INT', 'WIS', 'CHA'] as const;

const LEADER =
  /\b(captain|commander|chief|chieftain|boss|leader|warlord|lieutenant|sergeant|king|queen|lord)\b/i;
export const isLeaderName = (name: string) => LEADER.test(name);
/** Creature types that never break. */
export const FEARLESS = /\b(undead|construct|ooze|plant)\b/i;
/** They hold their ground while a leader stands. */
export const GUARD = /\bguard/i;

const ALLIES = /\b(allies|ally|each friendly|friendly creature|its companions)\b/i;
const BOOST = /\b(advantage|bonus|extra|add|temporary hit points|reaction|attack)\b|[a-z\d]\+\d/i;
/** A trait or action that makes others stronger. */
export const boostsAllies = (text: string) => ALLIES.test(text) && BOOST.test(text);

/** "Goblin" of "Goblin 2" and "Goblin B" */
export const baseName = (name: string) => name.replace(/\s+(\d+|[A-Z])$/, '');

const ROUNDS = { round: 1, minute: 10, hour: 600, day: 14_400 } as const;

/** "Concentration, up to 1 minute" is 10 rounds. */
export function durationRounds(text: string): number | undefined {
  const found = /(\d+)\s*(round|minute|hour|day)/i.exec(text);
  return found
    ? Number(found[1]) * ROUNDS[found[2]!.toLowerCase() as keyof typeof ROUNDS]
    : undefined;
}

/** Those of the names that a text holds as whole words. */
export const namedIn = (text: string, names: readonly string[]): string[] =>
  names.filter((name) => new RegExp(`\\b${escapeRegExp(name)}\\b`, 'i').test(text));
