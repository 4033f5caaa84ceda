import { expect, test } from 'vitest';
import { changeBetween, withChange } from './viewChanges';

const sent = <T>(value: T): T => JSON.parse(JSON.stringify(value));

test.each([
  { what: 'a new field', before: { a: 1 }, after: { b: 2, a: 1 } },
  { what: 'a field that is gone', before: { a: 1, b: 2 }, after: { b: 2 } },
  { what: 'a field without a value', before: { a: 1, b: 2 }, after: { a: 1, b: undefined } },
  { what: 'a field that is null now', before: { a: { b: 1 } }, after: { a: null } },
  { what: 'a list for a record', before: { a: {} }, after: { a: [] } },
  { what: 'rows in another order', before: [{ id: 1 }, { id: 2 }], after: [{ id: 2 }, { id: 1 }] },
  { what: 'fewer rows', before: [1, 1, 1], after: [1, 1] },
  { what: 'the same row twice', before: [{ id: 1, a: 1 }], after: [{ id: 1, a: 1 }, { id: 1 }] },
  { what: 'names that every object has', before: {}, after: JSON.parse('{"__proto__":{"a":1}}') },
])('$what', ({ before, after }) => {
  const change = sent(changeBetween(before, after));
  expect(JSON.stringify(withChange(sent(before), change))).toBe(JSON.stringify(after));
});

test('one changed row leaves all others the objects they were', () => {
  const held = {
    cards: { a: { name: 'Mira' }, b: { name: 'Oriel' } },
    rows: [{ id: 1 }, { id: 2 }],
  };
  const after = sent(held);
  after.cards.a.name = 'Mirabel';
  after.rows.push({ id: 3 });

  const view = withChange(held, sent(changeBetween(held, after))) as typeof held;
  expect(view).toEqual(after);
  expect(view.cards.b).toBe(held.cards.b);
  expect(view.rows[1]).toBe(held.rows[1]);
  expect(withChange(held, sent(changeBetween(held, sent(held))))).toBe(held);
});
