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

test('a new proficiency bonus moves only what is proficient, and expertise twice', () => {
  const rogue = readStatBlock({ dex: 16, saves: 'Dex +5, Wis +1', skills: ' Stealth  − 7' })!;
  expect(rescaleBonuses(rogue, 2, rogue, 4).saves).toBe('Dex +7, Wis +1');
  const thief = { ...rogue, skills: 'Stealth +7' };
  expect(rescaleBonuses(thief, 2, thief, 3).skills).toBe('Stealth +9');
  expect(rescaleBonuses(rogue, null, rogue, 3).skills).toBe(' Stealth  -7');
});
