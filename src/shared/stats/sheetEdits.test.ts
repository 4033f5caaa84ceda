import { readStatBlock, type StatBlock } from '@shared/store/statBlock';
import { expect, test } from 'vitest';
import { blockToEdit, withMovedBonuses } from './sheetEdits';

const block = (fields: Partial<StatBlock>) => readStatBlock(fields)!;
const WIZARD = block({ str: 16, int: 16, saves: 'Str +5', skills: 'Arcana +7' });

test.each([
  ['a higher score', { statblock: { ...WIZARD, str: 18 } }, 'Str +6', 'Arcana +7'],
  ['a level that brings proficiency +3', { level: '5' }, 'Str +6', 'Arcana +9'],
  ['a bonus of their own', { prof_bonus: 0 }, 'Str +3', 'Arcana +3'],
])('saves and skills follow %s', (_, patch, saves, skills) => {
  const card = { type: 'PC', attributes: { level: '4', statblock: WIZARD } } as const;
  expect(withMovedBonuses(card, patch).statblock).toMatchObject({ saves, skills });
});

test('one field that does not read takes no other with it', () => {
  const statblock = { ac: 'as hard as its maker was stubborn', hp: '45', str: 18 };
  expect(blockToEdit({ attributes: { statblock } })).toMatchObject({ ac: '', hp: '45', str: 18 });
});

test('what moves no bonus is stored as it came', () => {
  const patch = { level: '4', statblock: { ...WIZARD, ac: '15' } };
  const card = { type: 'PC', attributes: { level: '4', statblock: WIZARD } } as const;
  expect(withMovedBonuses(card, patch)).toBe(patch);
});
