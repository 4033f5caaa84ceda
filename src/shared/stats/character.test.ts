import type { Attributes } from '@shared/cards/cards';
import { readStatBlock } from '@shared/store/statBlock';
import { expect, test } from 'vitest';
import { applyHpChange, hitDice, hitDiceOf, withConstitution, woundOf } from './hitPoints';
import { classesLine, levelInfo, levelUp, withClasses, withLevel } from './levels';
import { omenOf } from './omen';
import { restPatch } from './rests';
import {
  castSpell,
  convertSorceryPoints,
  slotState,
  slotsForClasses,
  slotsLine,
} from './spellSlots';

const a = (name: string, level: number, subclass = '') => ({ name, subclass, level });

test.each([
  ['damage takes temporary hit points first', 10, 5, 20, 7, false, 8, 0],
  ['nobody falls below 0', 10, 0, 20, 25, false, 0, 0],
  ['healing ends at the maximum', 18, 3, 20, 5, true, 20, 3],
  ['healing without a maximum', 18, 0, null, 5, true, 23, 0],
  ['who has more than the maximum keeps it', 25, 0, 20, 5, true, 25, 0],
] as const)('%s', (_, hp, temp, max, amount, heal, current_hp, temp_hp) => {
  expect(applyHpChange(hp, temp, max, amount, heal)).toEqual({ current_hp, temp_hp });
});

test.each([
  ['45 (6d8 + 18)', [], 0, { total: 6, dice: '6d8' }],
  ['', [a('Fighter', 5), a(' wizard ', 2), a('Chef', 3)], 0, { total: 7, dice: '5d10 + 2d6' }],
  ['', [], 3, { total: 3, dice: '3d8', guessed: true }],
  ['', [], 0, { total: 0, dice: '' }],
])('hit dice of "%s" with %j at level %i', (text, classes, level, expected) => {
  expect(hitDice(text, classes, level)).toEqual(expected);
});

test.each([
  ['45 (6d8 + 12)', '', 16, { hp: '51 (6d8 + 18)', hitDice: '' }],
  ['45', '6d10', 10, { hp: '33', hitDice: '6d10' }],
  ['45', '5d10 + 1d8', 17, { hp: '51', hitDice: '5d10 + 1d8' }],
  ['45', '', 16, undefined],
  ['lots', '6d8', 16, undefined],
])('hit points %s (%s) with Constitution 14 becoming %i', (hp, hitDice, con, fields) => {
  const block = readStatBlock({ hp, hitDice, con: 14 })!;
  expect(withConstitution({}, block, con)?.fields).toEqual(fields);
});

test('more hit dice spent than there are count as all of them', () => {
  expect(hitDiceOf({ level: '5', hit_dice_used: 9 }, null)).toMatchObject({ total: 5, left: 0 });
});

test.each<{ who: string; attributes: Attributes; hp: string; con: number; expected: Attributes }>([
  {
    who: 'a frail wizard',
    attributes: { classes: [a('Wizard', 4)], current_hp: 0, death_saves: { f: 2 } },
    hp: '22',
    con: 8,
    expected: {
      level: '5',
      current_hp: 3,
      death_saves: null,
      statblock: { hp: '25' },
      spell_slots: [4, 3, 2, 0, 0, 0, 0, 0, 0],
    },
  },
  {
    who: 'a warlock whose hit points are told in words',
    attributes: { classes: [a('Warlock', 10)] },
    hp: 'about 45',
    con: 10,
    expected: { current_hp: 50, pact_slots: { count: 3, level: 5 }, statblock: { hp: '50' } },
  },
  {
    who: 'a class at the top',
    attributes: { classes: [a('Bard', 20)] },
    hp: '100',
    con: 10,
    expected: {},
  },
])('$who gains a level', ({ attributes, hp, con, expected }) => {
  const { patch } = levelUp(attributes, hp, con, 0);
  expect(patch).toMatchObject(expected);
  if (Object.keys(expected).length === 0) expect(patch).toEqual({});
});

const [first, third] = [
  [2, 0, 0, 0, 0, 0, 0, 0, 0],
  [4, 2, 0, 0, 0, 0, 0, 0, 0],
];
test.each([
  ['come with a class', {}, a('Wizard', 3), { spell_slots: third }],
  [
    'grow with its level',
    { classes: [a('Wizard', 1)], spell_slots: first },
    a('Wizard', 3),
    { spell_slots: third },
  ],
  [
    'stay as the DM wants them',
    { classes: [a('Wizard', 1)], spell_slots: third },
    a('Wizard', 5),
    {},
  ],
  ['are none for a fighter', { classes: [a('Fighter', 1)] }, a('Fighter', 3), {}],
  ['are others for a warlock', {}, a('Warlock', 3), { pact_slots: { count: 2, level: 2 } }],
])('the spell slots of typed classes %s', (_, attributes, typed, patch) => {
  const { spell_slots, pact_slots } = withClasses(attributes, [typed]);
  expect({ spell_slots, pact_slots }).toEqual(patch);
});

test.each([
  ['are one more', '5d10 + 15', [a('Fighter', 5)], '6d10'],
  ['are of each class', '5d10 + 1d6', [a('Fighter', 5), a('Wizard', 1)], '6d10 + 1d6'],
  ['of a class from elsewhere', '5d12', [a('Chef', 5)], '6d12'],
  ['of their own stay', '9d4', [a('Fighter', 5)], '9d4'],
  ['that nobody wrote stay unwritten', '', [a('Fighter', 5)], ''],
])('hit dice in the stat block %s after a level', (_, hitDice, classes, expected) => {
  const { patch } = levelUp({ classes, statblock: { hitDice } }, '40', 10, 0);
  expect(patch.statblock).toMatchObject({ hitDice: expected });
});

test('a typed level is that of the only class, and of none of several', () => {
  const wizard = { classes: [a('Wizard', 1)], spell_slots: first };
  expect(withLevel(wizard, '3')).toEqual({
    classes: [a('Wizard', 3)],
    level: '3',
    spell_slots: third,
  });
  const both = { classes: [a('Wizard', 1), a('Fighter', 1)] };
  expect(withLevel(both, '3')).toEqual({ level: '3' });
});

test.each([
  [6_300, 0, { xpLevel: 4, next: 6_500, toNext: 200, close: true, levelUp: false }],
  [900, 2, { xpLevel: 3, next: 900, toNext: 0, close: false, levelUp: true }],
  [400_000, 20, { xpLevel: 20, next: null, toNext: null, close: false, levelUp: false }],
])('%i XP at level %i', (xp, level, expected) => {
  expect(levelInfo(xp, level)).toEqual(expected);
});

test('classes in one line', () => {
  const classes = [a('Fighter', 5), a(' ', 1), a('Druid', 0, 'Circle of the Moon')];
  expect(classesLine(classes)).toBe('Fighter 5 / Druid (Circle of the Moon)');
  expect(slotsForClasses([a('Paladin', 5), a('Wizard', 3)]).slice(0, 4)).toEqual([4, 3, 3, 0]);
  expect(slotsForClasses([a('Warlock', 9)])).toEqual(Array(9).fill(0));
});

test('slots come from the card, else from the text of its traits', () => {
  const text = 'Spellcasting 1st level (4 slots): sleep; 3rd-level (2 slots): fly';
  expect(slotsLine(slotState({ slots_used: [1] }, text))).toBe('1st 3/4 · 3rd 2/2');
  expect(slotsLine(slotState({ spell_slots: [3], slots_bonus: [0, 1] }, text))).toBe(
    '1st 3/3 · 2nd 1/1',
  );
});

test('a warlock casts low spells with Pact Magic, as often as it lasts', () => {
  const warlock: Attributes = { pact_slots: { count: 2, level: 3 } };
  const first = castSpell(slotState(warlock, ''), 1);
  const second = castSpell(slotState({ ...warlock, ...first }, ''), 1);
  expect([first, second]).toEqual([{ pact_used: 1 }, { pact_used: 2 }]);
  expect(castSpell(slotState({ ...warlock, ...second }, ''), 1)).toBeNull();
  expect(castSpell(slotState(warlock, ''), 4)).toBeNull();
  expect(castSpell(slotState({ spell_slots: [0, 0, 0, 2] }, ''), 3)).toBeNull();
});

test.each<[what: string, attributes: Attributes, 'make' | 'burn', number, object]>([
  ['no points', {}, 'make', 1, { error: expect.stringMatching(/^No Sorcery Points/) }],
  ['5 of 5', points(0), 'make', 3, { patch: { uses: [left(5)], slots_bonus: only(3, 1) } }],
  ['too few', points(4), 'make', 1, { error: 'A level 1 slot costs 2 Sorcery Points; 1 left.' }],
  ['too high', points(0), 'make', 6, { error: 'Sorcery Points make slots of level 1 to 5.' }],
  ['no such slot', points(5), 'burn', 3, { error: 'No level 3 slot left.' }],
  [
    'all there',
    { ...points(0), spell_slots: [1] },
    'burn',
    1,
    { error: 'Sorcery Points are already full.' },
  ],
  [
    'a slot for points',
    { ...points(1), spell_slots: [0, 1] },
    'burn',
    2,
    { patch: { uses: [left(0)], slots_used: only(2, 1) } },
  ],
])('Sorcery Points, %s: %j %s %i', (_, attributes, direction, level, expected) => {
  const state = slotState(attributes, '');
  expect(convertSorceryPoints(attributes, state, direction, level)).toEqual(expected);
});

test.each([
  ['a druid of the stars', { classes: [a('Druid', 10, 'Circle of the Stars')] }, 8, 1],
  ['whoever was given one', { omen: { on: true } }, 16, 3],
  [
    'one that is hidden',
    { omen: { on: false }, classes: [a('Druid', 10, 'Circle of the Stars')] },
    16,
    undefined,
  ],
  ['a druid too young', { classes: [a('Druid', 9, 'Circle of the Stars')] }, 16, undefined],
])('the omen of %s', (_, attributes, wisdom, max) => {
  expect(omenOf(attributes, wisdom)?.max).toBe(max);
});

test('what rests give back', () => {
  const tired = {
    statblock: readStatBlock({ hp: '45 (6d8 + 18)' }),
    current_hp: 3,
    exhaustion: 3,
    omen: { on: true, kind: 'woe', used: 1 },
    uses: [
      { name: 'Wild Shape', max: 2, used: 2, reset: 'short' },
      { name: 'Rage', max: 3, used: 2, reset: 'long' },
    ],
  };
  const usedAfter = (patch: Attributes) =>
    (patch.uses as { used: number }[]).map(({ used }) => used);
  expect(usedAfter(restPatch(tired, 'short'))).toEqual([0, 2]);
  expect(restPatch(tired, 'short')).not.toHaveProperty('current_hp');
  const long = restPatch(tired, 'long');
  expect(usedAfter(long)).toEqual([0, 0]);
  expect(long).toMatchObject({
    current_hp: 45,
    exhaustion: 2,
    slots_used: null,
    omen: { on: true, kind: null, used: 0 },
  });
  expect(restPatch({ ...tired, current_hp: 0, death_saves: { s: 1, f: 3 } }, 'long')).toEqual({});
  // Nobody without a maximum loses what was typed.
  expect(restPatch({ current_hp: 12 }, 'long')).not.toHaveProperty('current_hp');
});

function points(used: number): Attributes {
  return { uses: [left(used)] };
}

function left(used: number) {
  return { name: 'Sorcery Points', max: 5, used, reset: 'long' };
}

function only(level: number, count: number): number[] {
  return Array(9)
    .fill(0)
    .with(level - 1, count);
}

test.each([
  [23, 45, null],
  [22, 45, 'hurt'],
  [12, 45, 'hurt'],
  [11, 44, 'low'],
  [0, 44, 'low'],
  [0, null, null], // nobody has told the hit points yet
  [null, 20, null],
])('%s of %s hit points: %s', (current, max, wound) => {
  expect(woundOf(current, max)).toBe(wound);
});
