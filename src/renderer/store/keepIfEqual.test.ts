import { expect, test } from 'vitest';
import { keepIfEqual } from './keepIfEqual';

const copy = <T>(value: T): T => JSON.parse(JSON.stringify(value));

test('an equal answer gives the object that is already shown', () => {
  const held = { cards: [{ id: 'a', tags: ['x'], at: null }, { id: 'b' }], count: 2 };
  expect(keepIfEqual(held, copy(held))).toBe(held);
});

test('after one change everything else stays the same object', () => {
  const held = {
    cards: { a: { name: 'Mira' }, b: { name: 'Oriel' } },
    rows: [{ id: 1 }, { id: 2 }],
  };
  const renamed = copy(held);
  renamed.cards.a.name = 'Mirabel';

  const kept = keepIfEqual(held, renamed);
  expect(kept.cards.a).toEqual({ name: 'Mirabel' });
  expect(kept.cards.b).toBe(held.cards.b);
  expect(kept.rows).toBe(held.rows);
});

test.each([
  { what: 'a row added in front', next: [{ id: 'z' }, { id: 'a' }, { id: 'b' }], kept: ['a', 'b'] },
  { what: 'rows that changed places', next: [{ id: 'b' }, { id: 'a' }], kept: ['a', 'b'] },
  { what: 'a row removed', next: [{ id: 'b' }], kept: ['b'] },
])('$what keeps the other rows and gives a new list', ({ next, kept }) => {
  const held = [{ id: 'a' }, { id: 'b' }];
  const wanted = copy(next);
  const list = keepIfEqual(held, next);
  expect(list).toEqual(wanted);
  expect(list).not.toBe(held);
  for (const id of kept) {
    expect(list.find((row) => row.id === id)).toBe(held.find((row) => row.id === id));
  }
});

test.each([
  { previous: { a: undefined }, next: { b: undefined } },
  { previous: [1, 2], next: [1, 2, undefined] },
  { previous: {}, next: [] },
  { previous: null, next: {} },
  { previous: { a: 1 }, next: {} },
])('$previous and $next are not the same', ({ previous, next }) => {
  expect(keepIfEqual(previous, next)).toBe(next);
});
