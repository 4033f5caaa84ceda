import { expect, test } from 'vitest';
import { balanceOf } from './balance';
import { newCombatant } from './state';

const someone = (side: 'party' | 'foe', entityId: string, out: 'down' | null = null) =>
  newCombatant({ id: '', name: entityId, side, entityId, hp: 1, maxHp: 1, out });

test('those who stand are weighed, and nobody who is out', () => {
  const info = { pc: { cr: '', level: 3 }, ogre: { cr: '1', level: null } };
  const party = [someone('party', 'pc'), someone('party', 'pc')];
  const foes = [someone('foe', 'ogre'), someone('foe', 'ogre'), someone('foe', 'ogre', 'down')];
  expect(balanceOf({ combatants: [...party, ...foes] }, info)).toMatchObject({
    foes: { cr: '1', xp: 400, count: 2 },
    party: { cr: '3', count: 2, level: 3 },
    rating: 'moderate',
    fill: 33,
    marks: [{ at: 25 }, { at: 37.5 }, { at: expect.closeTo(66.67) }],
  });
  expect(balanceOf({ combatants: [someone('foe', 'nobody')] }, info)?.party.level).toBe(1);
  expect(balanceOf({ combatants: [someone('foe', 'ogre', 'down')] }, info)).toBeNull();
});
