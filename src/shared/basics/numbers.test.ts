import { expect, test } from 'vitest';
import { typedDecimal } from './numbers';

test.each([
  ['1.5', 1.5],
  ['1,5', 1.5],
  ['0,125', 0.125],
  ['1,500', 1500],
  ['1,200,300.5', 1_200_300.5],
  [' 300 miles', 300],
  ['.5', 0.5],
  ['1.2.3', null],
  ['-5', null],
  ['far', null],
  ['', null],
])('"%s" is typed for %s', (text, number) => {
  expect(typedDecimal(text)).toBe(number);
});
