import { expect, test } from 'vitest';
import { fightEnd, isWon } from './ending';
import type { CombatantInfo } from './fightView';
import { newCombatant } from './state';

test('what the fallen were worth is shared; whoever fights on is not over and done with', () => {
  const aHero = (name: string) =>
    newCombatant({ id: name, entityId: name, name, side: 'party', hp: 5, maxHp: 9 });
  const aFoe = (name: string, entityId: string, out: 'down' | 'fled' | null, id = name) =>
    newCombatant({ id, entityId, name, side: 'foe', hp: 0, maxHp: 9, out });
  const cards = {
    ogre: { xp: 450, cardType: 'MONSTER' },
    wolf: { xp: 0, cardType: 'MONSTER' },
    jelly: { xp: 100, cardType: 'MONSTER' },
    ooze: { xp: 100, cardType: 'MONSTER' },
    vex: { xp: 50, cardType: 'NPC' },
    rat: { xp: 0, cardType: 'MONSTER', onBoard: null },
    // Made stronger for this fight.
    marl: { xp: 0, cardType: 'NPC', onBoard: 'old marl' },
  };
  const info = Object.fromEntries(
    Object.entries(cards).map(([id, card]) => [id, { onBoard: id, ...card }]),
  ) as unknown as Record<string, CombatantInfo>;
  const combatants = [
    ...['Ana', 'Bo', 'Cy', 'Dee'].map(aHero),
    aFoe('Ogre', 'ogre', 'down'),
    aFoe('Wolf 1', 'wolf', 'down'),
    aFoe('Wolf 2', 'wolf', null),
    // One jelly in two parts, and another one of which a part still stands.
    aFoe('Jelly A', 'jelly', 'down', 'j1'),
    aFoe('Jelly B', 'jelly', 'down', 'j1-split-1-3'),
    aFoe('Ooze A', 'ooze', 'down', 'o1'),
    aFoe('Ooze B', 'ooze', null, 'o1-split-1-3'),
    aFoe('Vex', 'vex', 'fled'),
    aFoe('Rat', 'rat', 'down'),
    aFoe('Marl (CR 3)', 'marl', 'down'),
  ];
  const state = { round: 3, turn: 0, combatants, log: [], effects: [] };
  const end = fightEnd({ encounterName: 'Ambush', info, state });
  expect(end).toMatchObject({
    earned: 600,
    share: 150,
    defeated: 6,
    resolvable: [
      { name: 'Ogre', isGone: false },
      { name: 'Jelly', isGone: false },
      { name: 'Vex', isGone: true },
      { id: 'old marl', name: 'Marl (CR 3)' },
    ],
  });
  expect(end.summary).toContain('Ogre down, Wolf 1 down, Jelly A down');
});

test('what lasts longer than a fight stays, and is named', () => {
  const rounds = null;
  const conditions = [
    { name: 'Prone', rounds },
    { name: 'Poisoned', rounds },
    { name: 'Frightened', rounds: 4 },
    { name: 'Concentrating', rounds: 600 },
    { name: 'Unconscious', rounds },
  ];
  const hero = { side: 'party', maxHp: 9, conc: 'Hex', conditions } as const;
  const ana = newCombatant({ id: 'a', name: 'Ana', hp: 9, ...hero });
  const bo = newCombatant({ id: 'b', name: 'Bo', hp: 1, ...hero, conditions: conditions.slice(3) });
  const state = { round: 3, turn: 0, combatants: [ana, bo], log: [], effects: [] };
  const dead = { ...state, combatants: [{ ...ana, hp: 0, death: { s: 0, f: 3 } }, bo] };
  expect(fightEnd({ encounterName: '', info: {}, state: dead }).summary).toContain(
    'Party: Ana dead, Bo 1/9 HP.',
  );
  expect(fightEnd({ encounterName: '', info: {}, state }).staying).toEqual([
    'Ana: Poisoned, Concentrating: Hex',
    'Bo: Concentrating: Hex, Unconscious',
  ]);
});

test('a fight goes on while a foe stands or a character rolls death saves', () => {
  const foe = newCombatant({ id: 'f', name: 'Ogre', side: 'foe', hp: 0, maxHp: 9, out: 'fled' });
  const hero = newCombatant({ id: 'h', name: 'Ana', side: 'party', hp: 0, maxHp: 9 });
  expect(isWon({ combatants: [foe, hero] })).toBe(false);
  expect(isWon({ combatants: [foe, { ...hero, stable: true }] })).toBe(true);
  expect(isWon({ combatants: [foe, { ...hero, out: 'down' }] })).toBe(true);
  expect(
    isWon({
      combatants: [
        { ...foe, out: null },
        { ...hero, hp: 5 },
      ],
    }),
  ).toBe(false);
  expect(isWon({ combatants: [{ ...hero, hp: 5 }] })).toBe(false);
});
