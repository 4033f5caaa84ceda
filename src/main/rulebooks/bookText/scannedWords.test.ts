import { expect, test } from 'vitest';
import { withScannedDice } from './scannedText';
import { withUsualWords } from './scannedWords';

test.each([
  ['its hit point maximum to O. Until then', 'its hit point maximum to 0. Until then'],
  ['Melee Weapon Attack: 43 to hit, reach b ft.', 'Melee Weapon Attack: +3 to hit, reach 5 ft.'],
  ['Hit: 9 (1d66 + 6) slashing damage', 'Hit: 9 (1d6 + 6) slashing damage'],
  ['HP 84 (13d10 4 13)', 'HP 84 (13d10 + 13)'],
  ['HP 103 (9d12 + 45)', 'HP 103 (9d12 + 45)'],
  ['Skills Achletics 412, Stealth +4', 'Skills Athletics +12, Stealth +4'],
  ['skills History +3, Nature +2', 'Skills History +3, Nature +2'],
  ['Concentration, up to minute', 'Concentration, up to 1 minute'],
  ['Concentration, up to I minute', 'Concentration, up to 1 minute'],
  [
    'If you use the last charge, roll a d20. Ona,',
    'If you use the last charge, roll a d20. On a 1,',
  ],
  ['esistances Cold, Fire', 'Resistances Cold, Fire'],
  ['condition immunities poisoned', 'Condition Immunities poisoned'],
  ['Bell-Note (Recharge 6): The horror', 'Bell-Note (Recharge 6). The horror'],
  ['it has advantage on attack rolls', 'it has advantage on attack rolls'],
])('"%s" on a scan is read as "%s"', (seen, printed) => {
  expect(withUsualWords(seen)).toBe(printed);
});

test('lost signs and large bonuses of dice are told by their average', () => {
  expect(withScannedDice('7 (2d8 2)')).toBe('7 (2d8 - 2)');
  expect(withScannedDice('362 (29410 + 203)')).toBe('362 (29d10 + 203)');
});
