import { expect, test } from 'vitest';
import { elapsedText, logTimeText } from './logTexts';

test('times of the session log', () => {
  expect([1500, -30, 545].map(logTimeText)).toEqual(['1:00', '23:30', '9:05']);
  const seconds = [-5, 59 * 60 + 29, 59 * 60 + 31, 65 * 60];
  expect(seconds.map((s) => elapsedText(s * 1000))).toEqual([
    '0 min',
    '59 min',
    '1 h 00',
    '1 h 05',
  ]);
});
