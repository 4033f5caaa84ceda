import { expect, test } from 'vitest';
import { healthOf } from './partyHealth';

const card = (attributes: object) => ({ id: 'ana', name: 'Ana', attributes: { ...attributes } });

test('what a character has left', () => {
  const ana = card({
    statblock: { hp: '45 (6d8 + 18)', ac: '15 (shield)', wis: 14, skills: 'Perception +5' },
    temp_hp: 3,
    level: '6',
    xp: 12_500,
    hit_dice_used: 2,
    spell_slots: [4, 2],
    slots_used: [1],
  });
  const { skills, saves, ...health } = healthOf(ana, []);
  expect(health).toMatchObject({ hp: 45, maxHp: 45, tempHp: 3, ac: '15', level: 6, pp: 15 });
  expect(saves[4]).toEqual({ name: 'WIS', bonus: 2, prof: false });
  expect(skills[11]).toEqual({ name: 'Perception', bonus: 5, prof: true });
  expect(health.resources).toEqual([
    { label: 'Spell slots', value: '1st 3/4 · 2nd 2/2' },
    { label: 'Hit dice', value: '4 of 6 left (6d8)' },
    { label: 'XP', value: '12,500' },
  ]);
});

test.each([
  [{ s: 0, f: 0 }, undefined],
  [{ s: 1, f: 2 }, '1 made, 2 failed'],
  [{ s: 3, f: 1 }, '3 made: stable'],
  [{ s: 0, f: 3 }, '3 failed: dead'],
])('death saves %o: %s', (death_saves, words) => {
  const { resources } = healthOf(card({ current_hp: 0, death_saves }), []);
  expect(resources.find(({ label }) => label === 'Death saves')?.value).toBe(words);
});

test('a character without a stat block, whose spells tell the slots', () => {
  const spells = [{ name: 'Spellcasting', description: '1st level (2 slots)' }];
  expect(healthOf(card({ current_hp: 7 }), spells)).toEqual({
    id: 'ana',
    name: 'Ana',
    hp: 7,
    maxHp: 0,
    ac: '',
    colour: null,
    tempHp: 0,
    conditions: '',
    level: 0,
    pp: null,
    saves: [],
    skills: [],
    resources: [{ label: 'Spell slots', value: '1st 2/2' }],
  });
});
