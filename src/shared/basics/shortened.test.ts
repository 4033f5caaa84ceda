import { expect, test } from 'vitest';
import { shortened } from './shortened';

test.each([
  ['The Bell', 8, 'The Bell'],
  ['The Drowned Bell', 12, 'The Drowned…'],
  ['Harbourmaster', 8, 'Harbourm…'],
  ['Bells🔔🔔🔔', 8, 'Bells🔔…'],
])('"%s" of at most %i characters is "%s"', (text, most, start) => {
  expect(shortened(text, most)).toBe(start);
});
