import { expect, test } from 'vitest';
import { fightEnd } from './ending';
import type { CombatantInfo } from './fightView';
import { newCombatant } from './state';

test('what the fallen were worth is shared; whoever fights on is not over and done with', () => {
  const aHero = (name: string) =>
    newCombatant({ id: name, entityId: name, name, side: 'party', hp: 5, maxHp: 9 });
  const aFoe = (name: string, entityId: string, out: 'down' | null) =>
    newCombatant({ id: name, entityId, name, side: 'foe', hp: 0, maxHp: 9, out });
  const info = {
    ogre: { xp: 450, cardType: 'MONSTER' },
    wolf: { xp: 0, cardType: 'MONSTER' },
  } as unknown as Record<string, CombatantInfo>;
  const combatants = [
    ...['Ana', 'Bo', 'Cy', 'Dee'].map(aHero),
    aFoe('Ogre', 'ogre', 'down'),
    aFoe('Wolf 1', 'wolf', 'down'),
    aFoe('Wolf 2', 'wolf', null),
  ];
  const state = { round: 3, turn: 0, combatants, log: [], effects: [] };
  const end = fightEnd({ encounterName: 'Ambush', info, state });
  expect(end).toMatchObject({ earned: 450, share: 112, resolvable: [{ name: 'Ogre' }] });
  expect(end.summary).toContain('Ogre down, Wolf 1 down. 3 rounds.');
});
