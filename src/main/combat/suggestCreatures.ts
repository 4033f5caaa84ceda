import type { MonsterIndexEntry } from '@main/rulebooks/srdView';
import { groupBy } from '@shared/basics/groupBy';
import type { Difficulty } from '@shared/combat/budgets';
import themes from '@shared/combat/encounterThemes.json';
import { pick, type Random } from '@shared/combat/generators';
import type { EncounterSuggestion } from '@shared/combat/suggestRequests';
import { xpForCr } from '@shared/stats/challengeRatings';

/** What the creatures are chosen for. */
export interface Wanted {
  difficulty: Difficulty;
  /** XP */
  budget: number;
  partySize: number;
}

type Costed = MonsterIndexEntry & { xp: number };

/** The most creatures that an encounter is given, however large the party. */
const MAX_ROLLED = 30;
const maxCreatures = (partySize: number) => Math.min(MAX_ROLLED, Math.max(4, 2 * partySize));

/** Creatures that the words are found in, at random; any without words. Null only without words. */
export function suggestEncounter(
  random: Random,
  monsters: readonly MonsterIndexEntry[],
  wanted: Wanted,
  words: string,
): EncounterSuggestion | null {
  const { budget, partySize } = wanted;
  const matching = matchMonsters(withCosts(monsters), words);
  if (matching.length === 0) {
    if (!words.trim()) return null;
    return nothing(wanted, `No monster in the rules mentions “${words.trim()}”.`);
  }
  const pool = matching.filter(({ xp }) => xp <= budget);
  if (pool.length === 0) {
    const cheapest = matching.toSorted((a, b) => a.xp - b.xp).slice(0, 3);
    const names = cheapest.map(({ name, cr, xp }) => `${name} (CR ${cr}, ${xp} XP)`).join(', ');
    const more = matching.length - cheapest.length;
    const list = more > 0 ? `${names} and ${more} more` : names;
    return nothing(wanted, `${list} match, but each costs more than the ${budget} XP budget.`);
  }
  return suggestion(wanted, fill(random, pool, budget, maxCreatures(partySize)));
}

export interface ThemeOptions {
  /** The kinds of land where it happens. */
  lands: readonly string[];
  creatureType?: string;
  /** What the cards that are in it already cost. */
  spentXp?: number;
  includeNames?: readonly string[];
  /** The name of the encounter that is shown; it begins with its theme. */
  instead?: string;
}

/**
 * A group with a leader, a reason to be there and a first sign of it; null where none fits, or none is a
 * match for the party.
 */
export function suggestThemed(
  random: Random,
  monsters: readonly MonsterIndexEntry[],
  wanted: Wanted,
  { lands, creatureType = '', spentXp = 0, includeNames = [], instead = '' }: ThemeOptions,
): EncounterSuggestion | null {
  const left = wanted.budget - spentXp;
  const byName = new Map(thereIn(lands, monsters).map((monster) => [monster.name, monster]));
  const found = (names: readonly string[]) => names.flatMap((name) => byName.get(name) ?? []);
  const isType = (monster: Costed) =>
    monster.creatureType.toLowerCase() === creatureType.trim().toLowerCase();

  const fitting = themes
    .map((theme) => ({
      ...theme,
      found: { leaders: found(theme.leaders), troops: found(theme.troops) },
    }))
    .filter(({ found }) => found.troops.some(({ xp }) => xp <= left))
    .filter(
      ({ found }) => !creatureType.trim() || [...found.leaders, ...found.troops].some(isType),
    );
  const words = new Set(includeNames.flatMap(nameWords));
  const suiting = firstFilled(
    fitting.filter(({ leaders, troops }) =>
      [...leaders, ...troops].flatMap(nameWords).some((word) => words.has(word)),
    ),
    fitting.filter((theme) => theme.lands.some((land) => lands.includes(land))),
    fitting,
  );
  const leaderOf = ({ found }: (typeof fitting)[number]) =>
    found.leaders.filter(({ xp }) => xp <= left * LEADERS_SHARE).sort((a, b) => b.xp - a.xp)[0];
  const groups = suiting.map((theme) => {
    const leader = leaderOf(theme);
    const others = theme.found.troops.filter(({ key }) => key !== leader?.key);
    const led = leader ? [leader] : [];
    return { theme, led, troops: theme.troops.length === 1 ? theme.found.troops : others };
  });
  const most = maxCreatures(wanted.partySize);
  // Bandits are no moderate fight for the heroes of a kingdom.
  const choices = groups.filter(
    ({ led, troops }) =>
      canFill(troops, left - sumOf(led), most - led.length) + sumOf(led) >= left * LEAST_FILLED,
  );
  if (choices.length === 0) return null;
  const others = choices.filter(({ theme }) => !instead.startsWith(theme.name));
  const { theme, led, troops } = pick(random, firstFilled(others, choices));
  const chosen = [...led, ...fill(random, troops, left - sumOf(led), most - led.length)];
  if (chosen.length === 0) return null;
  const { name, scene, banner } = theme;
  return { ...suggestion(wanted, chosen, spentXp), theme: name, scene, banner };
}

/** Creatures of one type that are a match for the party, without a story of their own. */
export function suggestGroup(
  random: Random,
  monsters: readonly MonsterIndexEntry[],
  wanted: Wanted,
  { lands, creatureType = '', spentXp = 0 }: ThemeOptions,
): EncounterSuggestion | null {
  const left = wanted.budget - spentXp;
  const most = maxCreatures(wanted.partySize);
  const type = creatureType.trim().toLowerCase();
  const pool = thereIn(lands, monsters).filter(({ xp }) => xp <= left);
  const kinds = [...groupBy(pool, (monster) => monster.creatureType.toLowerCase())]
    .filter(([name]) => !type || name === type)
    .map(([, kind]) => kind);
  const strong = kinds.filter((kind) => canFill(kind, left, most) >= left * LEAST_FILLED);
  const choices = firstFilled(strong, kinds);
  if (choices.length === 0) return null;
  return suggestion(wanted, fill(random, pick(random, choices), left, most), spentXp);
}

const sumOf = (creatures: readonly Costed[]) => creatures.reduce((sum, { xp }) => sum + xp, 0);

/** How much of the budget so many of the strongest ones would take. */
function canFill(pool: readonly Costed[], budget: number, places: number): number {
  const each = Math.max(0, ...pool.map(({ xp }) => (xp <= budget ? xp : 0)));
  return Math.min(budget, places * each);
}

/** What swims only is a danger in the water. */
const thereIn = (lands: readonly string[], monsters: readonly MonsterIndexEntry[]) =>
  withCosts(monsters).filter(({ onlySwims }) => !onlySwims || lands.includes('water'));

/** The most of the budget that a leader may cost. */
const LEADERS_SHARE = 0.6;

/** The part of the budget that a theme's creatures must be able to fill: less would be an easier fight. */
const LEAST_FILLED = 0.75;

const firstFilled = <T>(...lists: T[][]): T[] => lists.find((list) => list.length > 0) ?? [];

const nameWords = (name: string): string[] =>
  name
    .toLowerCase()
    .split(/[^a-z]+/)
    .filter((word) => word.length > 2);

const withCosts = (monsters: readonly MonsterIndexEntry[]): Costed[] =>
  monsters.map((monster) => ({ ...monster, xp: xpForCr(monster.cr) })).filter(({ xp }) => xp > 0);

/** Those in which every word is found: as their type, else at the start of a word of their text. */
export function matchMonsters<T extends MonsterIndexEntry>(
  monsters: readonly T[],
  words: string,
): T[] {
  const types = new Set(monsters.map(({ creatureType }) => creatureType.toLowerCase()));
  const tests = words
    .toLowerCase()
    .split(/[^a-z0-9]+/)
    .filter((word) => word.length > 1)
    .map((word) => {
      const forms = formsOf(word);
      const type = forms.find((form) => types.has(form));
      if (type) return (monster: T) => monster.creatureType.toLowerCase() === type;
      const start = new RegExp(`\\b(?:${forms.join('|')})`);
      return (monster: T) => start.test(monster.text);
    });
  return monsters.filter((monster) => tests.every((test) => test(monster)));
}

const PLURALS = [
  [/e?s$/, ''],
  [/ves$/, 'f'],
  [/ies$/, 'y'],
] as const;

/** What a word can be the plural of: "wolves" is looked for as "wolf", too. */
const formsOf = (word: string): string[] =>
  word.length > 3 ? [...new Set(PLURALS.map(([end, one]) => word.replace(end, one)))] : [word];

function fill(random: Random, pool: readonly Costed[], budget: number, places: number): Costed[] {
  const chosen: Costed[] = [];
  for (let left = budget; chosen.length < places; ) {
    const fits = pool.filter(({ xp }) => xp <= left);
    if (fits.length === 0) break;
    const one = pick(random, strongEnough(fits, left, places - chosen.length));
    chosen.push(one);
    left -= one.xp;
  }
  return chosen;
}

/** Without this a large budget would be filled with a crowd of weak creatures. */
function strongEnough(fits: readonly Costed[], left: number, places: number): readonly Costed[] {
  const strong = fits.filter(({ xp }) => xp * places * 1.5 >= left);
  const most = Math.max(...fits.map(({ xp }) => xp));
  return strong.length > 0 ? strong : fits.filter(({ xp }) => xp === most);
}

function suggestion(
  { difficulty, budget }: Wanted,
  chosen: readonly Costed[],
  spentXp = 0,
): EncounterSuggestion {
  const kinds = [...new Set(chosen)].sort((a, b) => b.xp - a.xp);
  const groups = kinds.map((kind) => {
    const count = chosen.filter((one) => one === kind).length;
    return { key: kind.key, name: kind.name, cr: kind.cr, count, xp: count * kind.xp };
  });
  const totalXp = groups.reduce((sum, { xp }) => sum + xp, 0);
  const who = groups.map(({ count, name }) => `${count} × ${name}`).join(', ');
  return {
    difficulty,
    budget,
    totalXp,
    creatureType: [...new Set(kinds.map(({ creatureType }) => creatureType))].join(', '),
    groups,
    summary: `${who} · ${difficulty} · ${totalXp + spentXp} of ${budget} XP`,
  };
}

const nothing = ({ difficulty, budget }: Wanted, note: string): EncounterSuggestion => ({
  difficulty,
  budget,
  totalXp: 0,
  creatureType: '',
  groups: [],
  summary: note,
  note,
});
