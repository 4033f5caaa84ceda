import { expect, test } from 'vitest';
import { cutToSentences } from './cutToSentences';

const long = (letter: string, length = 99) => `${letter.repeat(length)}.`;

test.each([
  ['  One  line.\nTwo! ', 'One line. Two!'],
  [`${long('a')} ${long('b')} ${long('c')}`, long('a')],
  [long('a', 300), long('a', 300)],
  ['No stop at the end', 'No stop at the end'],
  ['A reward of 2.5 gp. Then sleep', 'A reward of 2.5 gp. Then sleep'],
  ['', ''],
])('%s', (text, cut) => {
  expect(cutToSentences(text)).toBe(cut);
});
