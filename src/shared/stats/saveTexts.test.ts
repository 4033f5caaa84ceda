import { readStatBlock } from '@shared/store/statBlock';
import { expect, test } from 'vitest';
import { rescaleBonuses, setSaveBonus } from './saveTexts';

test.each([
  ['Dex +4, Wis +2', 'Con', 5, 'Dex +4, Wis +2, Con +5'],
  ['Dex +4, Wis +2', 'Wis', null, 'Dex +4'],
  ['Dexterity +4,, Wis +2', 'Dex', -1, 'Dex -1, Wis +2'],
  ['Sleight of Hand +7', 'Stealth', null, 'Sleight of Hand +7'],
])('"%s" with %s %s', (text, name, bonus, expected) => {
  expect(setSaveBonus(text, name, bonus)).toBe(expected);
});

test.each([
  ['proficient', 'Str +5', 'Str +6'],
  ['with expertise', 'Athletics +7', 'Athletics +8'],
  ['neither', 'Str +4 (chain), Dex +2', 'Str +5 (chain), Dex +2'],
  ['no ability', 'Luck +1', 'Luck +1'],
])('Strength 16 becomes 18 with proficiency +2, %s: %s', (_, saves, expected) => {
  const before = readStatBlock({ str: 16, saves })!;
  expect(rescaleBonuses(before, 2, { ...before, str: 18 }, 2).saves).toBe(expected);
});

test.each([
  [
    'an aura of +3 on all of them',
    'Str +3, Dex +3, Con +3, Int +3, Wis +6, Cha +6',
    'Wis +7, Cha +7',
  ],
  ['an aura on those that are listed', 'Wis +6, Cha +6', 'Wis +7, Cha +7'],
  ['a ring for one', 'Str +3, Wis +4, Cha +1', 'Wis +5, Cha +1'],
])('saves with %s rise with proficiency', (_, saves, expected) => {
  const paladin = readStatBlock({ saves })!;
  expect(rescaleBonuses(paladin, 3, paladin, 4).saves).toContain(expected);
});

test('initiative moves with Dexterity, and with the proficiency in it', () => {
  const lich = readStatBlock({ dex: 16, initiative: '+17' })!;
  expect(rescaleBonuses(lich, 7, { ...lich, dex: 18 }, 6).initiative).toBe('+16');
  expect(rescaleBonuses({ ...lich, initiative: '' }, 7, lich, 6).initiative).toBe('+15');
});

test('a new proficiency bonus moves only what is proficient, and expertise twice', () => {
  const rogue = readStatBlock({ dex: 16, saves: 'Dex +5, Wis +1', skills: ' Stealth  − 7' })!;
  expect(rescaleBonuses(rogue, 2, rogue, 4).saves).toBe('Dex +7, Wis +1');
  const thief = { ...rogue, skills: 'Stealth +7' };
  expect(rescaleBonuses(thief, 2, thief, 3).skills).toBe('Stealth +9');
  expect(rescaleBonuses(rogue, null, rogue, 3).skills).toBe(' Stealth  -7');
});
