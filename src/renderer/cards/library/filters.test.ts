import { expect, test } from 'vitest';
import { readBound } from './filters';

test.each([
  ['1/2', 0.5],
  [' 7 ', 7],
  ['2.5', 2.5],
  ['0', 0],
  ['', undefined],
  ['1/0', undefined],
  ['0/0', undefined],
  ['1 / 2', undefined],
  ['12 hp', undefined],
])('a bound of %j reads as %j', (text, bound) => {
  expect(readBound(text)).toBe(bound);
});
