import { leadingNumber } from '@shared/basics/numbers';
import { expect, test } from 'vitest';
import { castingAbility, classesOf, levelOf, profFor, usesOf } from './characters';
import {
  crToNumber,
  passiveScore,
  proficiencyBonus,
  readStatBlock,
  type StatBlock,
  saveBonus,
  skillBonus,
  statLine,
} from './statBlock';

const block = (fields: Partial<StatBlock> = {}) => readStatBlock(fields)!;

test.each([
  ['1/2', 0.5],
  [' 1 / 8 ', 0.125],
  ['1/0', null],
  ['10', 10],
  ['0', 0],
  ['2.5 (450 XP)', 2.5],
  ['', null],
  ['varies', null],
])('the challenge rating "%s" is %s', (cr, number) => {
  expect(crToNumber(cr)).toBe(number);
});

test('a stat block sums up in one line, with what it has', () => {
  const goblin = {
    size: 'Small',
    creatureType: 'Fey',
    cr: '1/4',
    hp: '10 (3d6)',
    ac: '15 (shield)',
  };
  expect(statLine(block(goblin))).toBe('Small Fey · CR 1/4 · HP 10 · AC 15');
  expect(statLine(block({ hp: 'half of its maker’s' }))).toBe('HP half of its maker’s');
  expect(statLine(block())).toBe('');
  expect(readStatBlock({ str: 31 })).toBeNull();
});

test('saves and skills come from the text, else from the ability', () => {
  const rogue = block({
    dex: 17,
    saves: 'Dex +5, Int −1',
    skills: 'Sleight of Hand +7, Stealth +9',
  });
  expect(saveBonus(rogue, 'dex')).toEqual({ bonus: 5, proficient: true });
  expect(saveBonus(rogue, 'int')).toEqual({ bonus: -1, proficient: true });
  expect(saveBonus(rogue, 'wis')).toEqual({ bonus: 0, proficient: false });
  expect(skillBonus(rogue, 'Sleight of Hand', 'dex')).toEqual({ bonus: 7, proficient: true });
  expect(skillBonus(rogue, 'Acrobatics', 'dex')).toEqual({ bonus: 3, proficient: false });
  expect(passiveScore(rogue, 'Stealth')).toBe(19);
  expect(passiveScore(rogue, 'Stealth', 'A')).toBe(24);
  const stating = (score: number) => block({ wis: 12, senses: `Passive Perception ${score}` });
  const passive = (score: number) => passiveScore(stating(score), 'Perception', 'A');
  expect([11, 13, 16].map(passive)).toEqual([16, 18, 16]);
  expect(
    passiveScore(block({ senses: 'Darkvision 60 ft., Passive Perception 14' }), 'Perception'),
  ).toBe(14);
});

test.each([
  { who: 'a level 5 character', type: 'PC', attributes: { level: '5 (Druid)' }, cr: '', prof: 3 },
  { who: 'a character without a level', type: 'PC', attributes: {}, cr: '9', prof: null },
  { who: 'a rat', type: 'MONSTER', attributes: {}, cr: '0', prof: 2 },
  {
    who: 'the game master’s own bonus',
    type: 'NPC',
    attributes: { prof_bonus: 0 },
    cr: '17',
    prof: 0,
  },
])('$who: proficiency $prof', ({ type, attributes, cr, prof }) => {
  expect(profFor(type, attributes, block({ cr })).prof).toBe(prof);
});

test('character fields of any form read as something sensible', () => {
  const attributes = {
    level: '25',
    classes: [{ name: 'Druid', level: '3' }, null, 'Wizard', { level: 99 }],
    uses: [{ name: 'Wild Shape', max: 2, used: 5, reset: 'short' }, { max: -1 }],
  };
  expect(levelOf(attributes)).toBe(20);
  expect(levelOf({})).toBe(0);
  expect(classesOf(attributes)).toEqual([
    { name: 'Druid', subclass: '', level: 3 },
    { name: '', subclass: '', level: 20 },
  ]);
  expect(usesOf(attributes)).toEqual([
    { name: 'Wild Shape', max: 2, used: 2, reset: 'short' },
    { name: '', max: 0, used: 0, reset: 'long' },
  ]);
  expect(classesOf({ classes: 'Druid 3' })).toEqual([]);
});

test.each([
  [{ int: 14, wis: 14, cha: 14 }, 'int'],
  [{ int: 10, wis: 14, cha: 14 }, 'cha'],
  [{ int: 10, wis: 15, cha: 14 }, 'wis'],
] as const)('with %o one casts with %s', (scores, ability) => {
  expect(castingAbility({}, block(scores))).toBe(ability);
  expect(castingAbility({ spell_ability: 'con' }, block(scores))).toBe('con');
});

test('numbers in texts, and proficiency by level or rating', () => {
  expect(['45 (6d8 + 18)', 'about -3', 'none'].map(leadingNumber)).toEqual([45, -3, null]);
  expect([0, 0.25, 4, 5, 9, 17, 30].map(proficiencyBonus)).toEqual([2, 2, 2, 3, 4, 6, 9]);
});
