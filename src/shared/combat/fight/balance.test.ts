import { expect, test } from 'vitest';
import { balanceOf } from './balance';
import { limitedUses } from './creatureTexts';
import { legendaryActionsNow } from './lair';
import { usesLeft } from './limitedUses';
import { newCombatant } from './state';

let ids = 0;
const someone = (
  side: 'party' | 'foe',
  entityId: string,
  out: 'down' | null = null,
  id = `${ids++}`,
) => newCombatant({ id, name: entityId, side, entityId, hp: 1, maxHp: 1, out });

test('those who stand are weighed, each creature once, and nobody who is out', () => {
  const info = { pc: { cr: '', level: 3 }, ogre: { cr: '1', level: null } };
  const party = [someone('party', 'pc'), someone('party', 'pc')];
  const part = someone('foe', 'ogre', null, 'whole-split-1-2');
  const foes = [
    someone('foe', 'ogre', null, 'whole'),
    part,
    someone('foe', 'ogre'),
    someone('foe', 'ogre', 'down'),
  ];
  expect(balanceOf({ combatants: [...party, ...foes] }, info)).toMatchObject({
    foes: { cr: '1', xp: 400, count: 3 },
    party: { cr: '3', count: 2, level: 3 },
    rating: 'moderate',
    fill: 33,
    marks: [{ at: 25 }, { at: 37.5 }, { at: expect.closeTo(66.67) }],
  });
  expect(balanceOf({ combatants: [someone('foe', 'nobody')] }, info)?.party.level).toBe(1);
  expect(balanceOf({ combatants: [someone('foe', 'ogre', 'down')] }, info)).toBeNull();
});

test('a dragon in its lair is worth a rating more, and withstands once more', () => {
  const [resistance] = limitedUses([
    { name: 'Legendary Resistance (4/Day, or 5/Day in Lair)', text: '' },
  ]);
  const dragon = { ...someone('foe', 'dragon'), inLair: true };
  const away = { ...dragon, inLair: false };
  const worth = (one: typeof dragon) =>
    balanceOf({ combatants: [one] }, { dragon: { cr: '24', level: null } })!.foes.xp;
  expect([worth(away), worth(dragon)]).toEqual([62_000, 75_000]);
  expect([usesLeft(away, resistance!), usesLeft(dragon, resistance!)]).toEqual([4, 5]);
  expect(legendaryActionsNow(dragon, { legendaryActions: 3 })).toBe(4);
});
