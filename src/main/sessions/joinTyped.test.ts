import type { Block } from '@shared/notes/blocks';
import { expect, test } from 'vitest';
import { joinTyped } from './joinTyped';

const page = (lines: string): Block[] =>
  lines.split(' ').flatMap((text) => (text ? { kind: 'p', runs: [{ text }] } : []));

test.each([
  ['nobody else wrote', 'a b', 'a b c', 'a b', 'a b c'],
  ['both wrote at the end', 'a', 'a mine', 'a theirs', 'a theirs mine'],
  ['theirs stands above', 'a b c', 'a b mine', 'theirs b c', 'theirs b mine'],
  ['theirs stands below', 'a b c', 'new a b c', 'a b theirs', 'new a b theirs'],
  ['both changed one line', 'a b c', 'a mine c', 'a theirs c', 'a theirs mine c'],
  ['mine is around theirs', 'a b c d', 'x b c y', 'a b2 c d', 'a b2 c d x y'],
  ['both wrote on one line', 'a', 'a+mine', 'a+theirs', 'a+theirs a+mine'],
  ['the rest has gone into a log', 'a b', 'a b new', '', 'new'],
  ['so has the line that was written on', 'a b', 'a b+new', '', '+new'],
])('%s', (_, before, written, stored, joined) => {
  expect(joinTyped(page(before), page(written), page(stored))).toEqual(page(joined));
});
