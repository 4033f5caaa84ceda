import { expect, test } from 'vitest';
import { TypeAhead } from './typeAhead';

const names = ['Coast', 'Crypt', 'crypt 2', 'Harbour', 'The Ninth Bell'];

test.each([
  { keys: 'h', at: 'Harbour' },
  { keys: 'c', at: 'Coast' },
  { keys: 'cc', at: 'Crypt' },
  { keys: 'cccc', at: 'Coast' },
  { keys: 'cry', at: 'Crypt' },
  { keys: 'crypt 2', at: 'crypt 2' },
  { keys: 'the n', at: 'The Ninth Bell' },
  { keys: 'h…c', at: 'Coast' },
  { keys: 'x', at: undefined },
])('typing "$keys" jumps to $at', ({ keys, at }) => {
  const typeAhead = new TypeAhead();
  let place = -1;
  let now = 0;
  for (const key of keys) {
    now += key === '…' ? 5000 : 100;
    if (key !== '…') place = typeAhead.press(key, names, place, now);
  }
  expect(names[place]).toBe(at);
});
