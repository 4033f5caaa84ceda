import { expect, test } from 'vitest';
import { clockForms } from './clockForms';

test.each([
  ['12 March 1491 · 09:00', '12 Mar 1491 · 09:00', '12 Mar · 09:00'],
  ['1 Hammer 1492 DR · 09:00', '1 Ham 1492 · 09:00', '1 Ham · 09:00'],
  ['30 Third Month -4 · 21:40', '30 Thi -4 · 21:40', '30 Thi · 21:40'],
  [
    'The Feast of the Moon 1491 DR · 21:40',
    'The Feast of the Moon 1491 · 21:40',
    'The Feast of the Moon · 21:40',
  ],
  ['Day 3 · 09:00', 'Day 3 · 09:00', 'Day 3 · 09:00'],
])('%s', (long, middle, short) => {
  expect(clockForms(long)).toEqual({ long, middle, short });
});
