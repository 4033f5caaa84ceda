import { readStatBlock, type StatBlock } from '@shared/store/statBlock';
import { expect, test } from 'vitest';
import { blockToEdit, withFollowing } from './sheetEdits';

const block = (fields: Partial<StatBlock>) => readStatBlock(fields)!;
const WIZARD = block({ str: 16, int: 16, saves: 'Str +5', skills: 'Arcana +7' });
const GUARD = block({
  wis: 12,
  hp: '11',
  skills: 'Perception +3',
  senses: 'Passive Perception (13)',
});

test.each([
  ['a higher score', { statblock: { ...WIZARD, str: 18 } }, 'Str +6', 'Arcana +7'],
  ['a level that brings proficiency +3', { level: '5' }, 'Str +6', 'Arcana +9'],
  ['a bonus of their own', { prof_bonus: 0 }, 'Str +3', 'Arcana +3'],
])('saves and skills follow %s', (_, patch, saves, skills) => {
  const card = { type: 'PC', attributes: { level: '4', statblock: WIZARD } } as const;
  expect(withFollowing(card, patch).statblock).toMatchObject({ saves, skills });
});

test.each([
  ['ticked before there was a level', 'Str +5', 'Str +6'],
  ['typed from a sheet before its level', 'Str +6', 'Str +6'],
])('a save %s is right at level 5', (_, saves, expected) => {
  const card = { type: 'PC', attributes: { statblock: block({ str: 16, saves }) } } as const;
  const { statblock = card.attributes.statblock } = withFollowing(card, { level: '5' });
  expect(statblock).toMatchObject({ saves: expected });
});

test.each([
  [
    'passive Perception, with its skill',
    { skills: 'Perception +5' },
    { senses: 'Passive Perception (15)' },
  ],
  ['skills, with a typed rating', { cr: '5' }, { skills: 'Perception +4' }],
])('of a creature follows %s', (_, change, expected) => {
  const card = { type: 'MONSTER', attributes: { statblock: { ...GUARD, cr: '1' } } } as const;
  const patch = { statblock: { ...card.attributes.statblock, ...change } };
  expect(withFollowing(card, patch).statblock).toMatchObject(expected);
});

test.each([
  [11, null],
  [4, 4],
])('with %i of 11 hit points and a new maximum of 20: %s', (current_hp, expected) => {
  const attributes = { current_hp, statblock: GUARD };
  const patch = withFollowing({ type: 'PC', attributes }, { statblock: { ...GUARD, hp: '20' } });
  expect({ ...attributes, ...patch }.current_hp).toBe(expected);
});

test('one field that does not read takes no other with it', () => {
  const statblock = { ac: 'as hard as its maker was stubborn', hp: '45', str: 18 };
  expect(blockToEdit({ attributes: { statblock } })).toMatchObject({ ac: '', hp: '45', str: 18 });
});

test('what moves no bonus is stored as it came', () => {
  const patch = { level: '4', statblock: { ...WIZARD, ac: '15' } };
  const card = { type: 'PC', attributes: { level: '4', statblock: WIZARD } } as const;
  expect(withFollowing(card, patch)).toEqual(patch);
});
