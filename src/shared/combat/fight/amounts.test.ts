import { expect, test } from 'vitest';
import { amountIn, hitIn } from './amounts';
import { hitsIn } from './hitsInText';

test.each([
  ['12', 12],
  ['0', 0],
  ['5+4', 9],
  ['+4', 4],
  ['-4', null],
  [' 12 + 7 - 3 ', 16],
  ['2d6', null],
  ['1e3', null],
  ['5+', null],
  ['3-5', null],
  ['', null],
])('"%s" is %s', (text, amount) => {
  expect(amountIn(text)).toBe(amount);
});

test.each([
  ['5+4', ['slashing'], { slashing: 9 }],
  ['20+6', ['slashing', 'fire'], { slashing: 20, fire: 6 }],
  ['7+13+6', ['slashing', '', 'fire'], { slashing: 20, fire: 6 }],
  ['20+6', ['', 'fire'], { '': 20, fire: 6 }],
] as const)('"%s" of %j', (text, types, parts) => {
  const hit = hitIn(text, types)!;
  expect(Object.fromEntries(hit.map(({ amount, type }) => [type, amount]))).toEqual(parts);
});

test('the figures of one attack are one hit, those of another sentence another', () => {
  const text =
    'Melee Attack Roll: +11, reach 10 ft. Hit: 13 (2d6 + 6) Slashing damage plus 4 (1d8) Acid damage. At night 7 (2d6) cold damage and 1 piercing damage.';
  expect(hitsIn(text).map(({ from, to, hit }) => [text.slice(from, to), hit.length])).toEqual([
    ['13 (2d6 + 6) Slashing damage plus 4 (1d8)', 2],
    ['7 (2d6)', 1],
    ['1', 1],
  ]);
});
