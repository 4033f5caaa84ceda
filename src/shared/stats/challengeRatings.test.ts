import { expect, test } from 'vitest';
import { crProficiency, xpForCr } from './challengeRatings';

test.each([
  ['0', 10, 2],
  [' 1/2 ', 100, 2],
  ['0.5', 100, 2],
  ['5', 1_800, 3],
  ['30', 155_000, 9],
  ['31', 0, null],
  ['', 0, null],
])('challenge rating "%s" is worth %i XP', (cr, xp, proficiency) => {
  expect(xpForCr(cr)).toBe(xp);
  expect(crProficiency(cr)).toBe(proficiency);
});
