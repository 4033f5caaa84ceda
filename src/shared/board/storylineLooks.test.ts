import { expect, test } from 'vitest';
import { emblemFromId, romanNumeral, storylineEmblem } from './storylineLooks';

test('a storyline keeps a known emblem, and gets the same one every time without', () => {
  expect(storylineEmblem('a', 'key')).toBe('key');
  expect(storylineEmblem('a', 'no longer drawn')).toBe('crown');
  expect(emblemFromId('a')).toBe('crown');
  const long = '7b0c3f3e-1a52-4f6e-9d0a-5e1f0f6c2b11'.repeat(3);
  expect(emblemFromId(long)).toBe(emblemFromId(long));
});

test.each([
  [0, '0'],
  [4, 'IV'],
  [14, 'XIV'],
  [99, 'XCIX'],
  [400, 'CCCC'],
])('%i is written %s', (n, text) => expect(romanNumeral(n)).toBe(text));
