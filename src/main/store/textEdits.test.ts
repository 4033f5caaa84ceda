import { expect, test } from 'vitest';
import { editsBetween, reversedEdits, withEdits } from './textEdits';

const words = ['goblin', '"hp":12,', '"conditions":[],', 'é', '🐉', '{', '}', ' ', ''];
const some = (count: number) =>
  Array.from({ length: count }, () => words[Math.floor(Math.random() * words.length)]).join('');

test('edits lead from one text to the other and back, whatever changed', () => {
  for (let round = 0; round < 500; round++) {
    const from = some(round % 90);
    const cut = Math.floor(Math.random() * from.length);
    const to = round % 5 ? from.slice(0, cut) + some(4) + from.slice(cut + 9) + some(2) : some(60);
    const edits = editsBetween(from, to);
    expect(withEdits(from, edits)).toBe(to);
    expect(withEdits(to, reversedEdits(edits))).toBe(from);
  }
});

test('few changes in a long text take few characters', () => {
  const fighter = (hp: number, id: number) => ({ id: `combatant-${id}`, hp, maxHp: 100, log: [] });
  const fight = (hps: number[], turn: number) => JSON.stringify({ turn, all: hps.map(fighter) });
  const hps = Array.from({ length: 500 }, (_, i) => i % 90);
  const edits = editsBetween(fight(hps, 9), fight(hps.with(20, 7).with(400, 0), 10));
  expect(JSON.stringify(edits).length).toBeLessThan(200);
});

test('a text that has lost what an edit would cut is left alone', () => {
  expect(withEdits('a b d', editsBetween('a b c', 'a b e'))).toBeNull();
});
