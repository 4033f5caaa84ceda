import type { GenPerson, GenTavern } from './generatorRequests';
import words from './generatorWords.json';

/** A number from 0 up to 1; `Math.random`, or one with a seed where the same is wanted again. */
export type Random = () => number;

export const pick = <T>(random: Random, of: readonly T[]): T =>
  of[Math.floor(random() * of.length)]!;

const rollName = (random: Random) => `${pick(random, words.first)} ${pick(random, words.last)}`;

/** Up to that many different names for people whom nobody planned. */
export function rollNames(random: Random, count: number): string[] {
  const names = new Set<string>();
  for (let draws = 0; names.size < count && draws < count * 20; draws++) {
    names.add(rollName(random));
  }
  return [...names];
}

export function rollCharacter(random: Random): GenPerson {
  const job = pick(random, words.occupations);
  const name = rollName(random);
  const species = pick(random, words.species);
  const attitude = pick(random, words.attitudes);
  const quirk = pick(random, words.quirks);
  const wants = pick(random, words.wants);
  return inShort({ ...job, name, species, attitude, quirk, wants });
}

/** A tavern with its keeper, three to five patrons, tonight's dish and a rumour. */
export function fillTavern(random: Random): GenTavern {
  const name = `The ${pick(random, words.tavernAdjectives)} ${pick(random, words.tavernNouns)}`;
  const keeper = inShort({
    ...rollCharacter(random),
    occupation: 'innkeeper',
    statblockName: 'Commoner',
  });
  const patrons = Array.from({ length: 3 + Math.floor(random() * 3) }, () => rollCharacter(random));
  const dish = pick(random, words.dishes);
  const rumour = pick(random, words.rumours);
  const summary = `Tavern kept by ${keeper.name} · tonight: ${dish}`;
  return { name, keeper, patrons, rumour, dish, summary };
}

const inShort = (person: Omit<GenPerson, 'summary'>): GenPerson => ({
  ...person,
  summary: `${person.species} ${person.occupation} · ${person.attitude}`,
});
