import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { resetRulesLists } from './campaignReset';
import { srdMonsters } from './rulesLists';

/** The answers of the core that are still to come, in the order of the requests. */
let waiting: ((answer: unknown) => void)[];
const answer = (...names: string[]) =>
  waiting.shift()!({ ok: true, value: names.map((name) => ({ name })) });

beforeEach(() => {
  waiting = [];
  const invoke = () => new Promise((resolve) => waiting.push(resolve));
  vi.stubGlobal('window', { corvane: { invoke } });
  resetRulesLists();
});
afterEach(() => vi.unstubAllGlobals());

const held = () => {
  const { list, failure } = srdMonsters.useHeld.getState();
  return failure ?? list?.map(({ name }) => name);
};

test('a list is asked for once, and again after a failure', async () => {
  const failing = srdMonsters.ask();
  waiting.shift()!({ ok: false, error: 'The disk is full' });
  await expect(failing).rejects.toThrow('The disk is full');
  expect(held()).toBe('The disk is full');

  const both = [srdMonsters.ask(), srdMonsters.ask()];
  expect(held()).toBeUndefined();
  answer('Wolf', 'Bat');
  await Promise.all(both);
  expect(held()).toEqual(['Bat', 'Wolf']);
  expect(waiting).toEqual([]);
});

test('an answer from before the rule books changed is not kept', async () => {
  const early = srdMonsters.ask();
  resetRulesLists();
  const late = srdMonsters.ask();
  answer('Wolf');
  await early;
  expect(held()).toBeUndefined();
  answer('Bat');
  await late;
  expect(held()).toEqual(['Bat']);
});
