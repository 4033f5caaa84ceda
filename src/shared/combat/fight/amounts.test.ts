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

test.each([
  ['Hit: 13 (2d6 + 6) Slashing damage plus 4 (1d8) Acid damage.', ['13 slashing + 4 acid']],
  ['At night 7 (2d6) cold damage and 1 piercing damage.', ['7 cold', '1 piercing']],
  ['Hit: 1 Piercing damage plus 7 (2d6) damage.', ['1 piercing + 7']],
  ['With a run-up, 3 (1d6) more piercing damage.', ['more 3 piercing']],
  ['13 (3d8) Radiant or Necrotic damage', ['13 radiant']],
  ['It regains 5 (1d10) hit points. 12 (2d8 + 3) Hit Points regained.', ['heals 5', 'heals 12']],
  ['It gains 16 (2d10 + 5) Temporary Hit Points, and its rolls are 3 (1d6) lower.', []],
])('"%s" is %j', (text, told) => {
  const found = hitsIn(text).map(({ hit, isMore, heals }) => {
    const parts = hit.map(({ amount, type }) => `${amount} ${type}`.trim()).join(' + ');
    return `${isMore ? 'more ' : ''}${heals ? 'heals ' : ''}${parts}`;
  });
  expect(found).toEqual(told);
});
