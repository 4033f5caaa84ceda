import {
  SPELL_FORUM_RULINGS,
  SPELL_RULINGS,
  SPELL_TIPS_HIGH,
  SPELL_TIPS_LOW,
  SPELL_TIPS_SOURCED,
} from '@shared/reference/tips/spellTables';
import { SPELL_TIPS } from '@shared/reference/tips/spellTips';
import { expect, test } from 'vitest';
import { srdSpells } from './srdTables';

const advice = [SPELL_TIPS_LOW, SPELL_TIPS_HIGH, SPELL_TIPS_SOURCED];
const rulings = [SPELL_RULINGS, SPELL_FORUM_RULINGS];
const written = [...advice, ...rulings].flatMap((table) => [...table]);
const sizes = (tables: typeof advice) => tables.map(({ size }) => size);

test('every spell of the rules has advice, and all advice has its spell', () => {
  expect([...sizes(advice), ...sizes(rulings)]).toEqual([112, 142, 71, 15, 26]);
  const names = srdSpells().map(({ name }) => name);
  const advised = new Set(written.map(([name]) => name));
  expect(names.filter((name) => !advised.has(name))).toEqual([]);
  const known = new Set(names);
  expect([...advised].filter((name) => !known.has(name))).toEqual([
    'Booming Blade',
    'Silvery Barbs',
  ]);
});

test('it can be read between two turns, and says where it comes from', () => {
  for (const [, { tip, source }] of written) {
    expect(tip.length).toBeGreaterThanOrEqual(83);
    expect(source).toMatch(/^.+, .+|^(Tasha|Strixhaven)/);
  }
  const longest = (tables: typeof advice) =>
    Math.max(...tables.flatMap((table) => [...table.values()].map(({ tip }) => tip.length)));
  expect(longest(advice)).toBeLessThanOrEqual(250);
  expect(longest(rulings)).toBeLessThanOrEqual(340);
  expect(new Set(written.map(([, { tip }]) => tip)).size).toBe(366);
});

test('a ruling comes first where players ask, and the other books fill only what is left', () => {
  const tipsOf = (name: string) => SPELL_TIPS.get(name);
  expect(tipsOf('Counterspell')).toEqual([
    SPELL_FORUM_RULINGS.get('Counterspell'),
    SPELL_TIPS_SOURCED.get('Counterspell'),
  ]);
  expect(tipsOf('Hex')).toEqual([SPELL_TIPS_SOURCED.get('Hex'), SPELL_RULINGS.get('Hex')]);
  for (const name of ['Fog Cloud', 'Disintegrate', 'Silvery Barbs']) {
    expect(tipsOf(name)).toEqual([SPELL_RULINGS.get(name)]);
  }
  expect(tipsOf('Ice Knife')).toEqual([SPELL_TIPS_SOURCED.get('Ice Knife')]);
  expect(tipsOf('Thorn Whip')![0]).toMatchObject({
    source: "Corvane, our own words (the spell is in Player's Handbook (2024))",
    url: '',
  });
  expect(tipsOf('fireball')).toBeUndefined();
});
