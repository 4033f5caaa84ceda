import type { MonsterRow } from '@shared/rulebooks/srd';
import { expect, test } from 'vitest';
import {
  ANY_MONSTER,
  type MonsterFilters,
  readCount,
  type Sort,
  shownMonsters,
} from './browserRows';

const monster = (name: string, rest: Partial<MonsterRow>): MonsterRow => ({
  key: name,
  name,
  size: 'Medium',
  type: 'humanoid',
  alignment: 'neutral',
  cr: '',
  crNum: 0,
  ac: 10,
  hp: 10,
  moves: [],
  legendary: false,
  speed: '30 ft.',
  senses: '',
  actions: [],
  ...rest,
});
const MONSTERS = [
  monster('Tough', { crNum: 0.5, hp: 32 }),
  monster('Gray Ooze', { type: 'ooze', alignment: 'unaligned', crNum: 0.5, moves: ['climb'] }),
  monster('Wererat', { size: 'Medium or Small', alignment: 'lawful evil', crNum: 2 }),
  monster('Unicorn', { size: 'Large', type: 'celestial', crNum: 5, legendary: true }),
  monster('Salt Imp', { size: 'small', moves: ['fly', 'swim'], book: 'Salt and Bone', crNum: 1 }),
];
const BY_CR: Sort = { by: 'cr', isDescending: false };

test.each<{ filters: Partial<MonsterFilters>; sort?: Sort; names: string[] }>([
  { filters: {}, names: ['Gray Ooze', 'Tough', 'Salt Imp', 'Wererat', 'Unicorn'] },
  { filters: { search: ' Grey ooze' }, names: ['Gray Ooze'] },
  { filters: { search: 'thug' }, names: ['Tough'] },
  { filters: { search: 'bone' }, names: ['Salt Imp'] },
  { filters: { search: 'evil' }, names: ['Wererat'] },
  { filters: { crFrom: '1/2', crTo: '2' }, names: ['Gray Ooze', 'Tough', 'Salt Imp', 'Wererat'] },
  { filters: { size: 'Medium', crFrom: '1' }, names: ['Salt Imp', 'Wererat'] },
  { filters: { moves: ['swim', 'fly'] }, names: ['Salt Imp'] },
  { filters: { legendary: true }, names: ['Unicorn'] },
  {
    filters: { crTo: '1/2' },
    sort: { by: 'cr', isDescending: true },
    names: ['Tough', 'Gray Ooze'],
  },
])('$filters lists $names', ({ filters, sort = BY_CR, names }) => {
  const shown = shownMonsters(MONSTERS, { ...ANY_MONSTER, ...filters }, sort);
  expect(shown.map(({ name }) => name)).toEqual(names);
});

test.each([
  ['3', 3],
  ['0', 1],
  ['80', 50],
  ['', 1],
])('"%s" asks for %i', (text, count) => {
  expect(readCount(text)).toBe(count);
});
