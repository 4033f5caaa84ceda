import { expect, test } from 'vitest';
import { withArmorNow } from './armorNow';
import { applyChange } from './changes';
import type { CombatantInfo } from './fightView';
import { guarded, guardOf, hitReactions } from './hitReactions';
import { textSpellRules } from './spellRules';
import { type Combatant, type CombatState, newCombatant } from './state';
import { nextTurn } from './turns';

const PARRY = 'Trigger: it is hit by a melee attack roll. It adds 2 to its AC against that attack.';
const WARD = "When the spell's own trigger comes up, it casts Counterspell or Shield.";
const PROTECTION =
  'Trigger: the amulet’s wearer is hit by an attack roll. The wearer has +5 AC, against that attack too, until the start of the guardian’s next turn.';

const card = (name: string, full: string): CombatantInfo =>
  ({
    actions: [{ name, kind: 'REACTION', text: full, full }],
    limited: [{ key: 'day:Ward', name: 'Ward', kind: 'perDay', max: 1, recharge: '' }],
  }) as unknown as CombatantInfo;
const CARDS = {
  Captain: card('Parry', PARRY),
  Mage: card('Ward (1/Day)', WARD),
  Guardian: card('Protection', PROTECTION),
};

const foe = (name: string): Combatant =>
  newCombatant({ id: name, entityId: name, name, side: 'foe', hp: 30, maxHp: 30, ac: '15' });
const FIGHT: CombatState = {
  round: 1,
  turn: 0,
  combatants: [foe('Wolf'), foe('Captain'), foe('Mage'), foe('Guardian')],
  log: [],
  effects: [],
};
const answersFor = (
  state: CombatState,
  name: string,
  from: 'melee' | 'ranged' | null = null,
  types: string[] = [],
) => {
  const target = state.combatants.find(({ id }) => id === name)!;
  return hitReactions(state, target, CARDS, textSpellRules, { from, types });
};
const namesFor = (...asked: Parameters<typeof answersFor>) =>
  answersFor(...asked).map(({ by, name }) => `${by.name}: ${name}`);

test('a hit can be answered by whoever is hit, and by who guards them', () => {
  const guardian = 'Guardian: Protection';
  expect(namesFor(FIGHT, 'Wolf')).toEqual([guardian]);
  expect(namesFor(FIGHT, 'Captain')).toEqual(['Captain: Parry', guardian]);
  expect(namesFor(FIGHT, 'Captain', 'ranged')).toEqual([guardian]);
  expect(namesFor(FIGHT, 'Mage')).toEqual(['Mage: Shield', guardian]);
});

test('it costs the reaction and a use, and a shield stays up until its next turn', () => {
  const [shield] = answersFor(FIGHT, 'Mage');
  const { state } = applyChange(
    FIGHT,
    {
      kind: 'reaction',
      id: 'Mage',
      name: shield!.name,
      of: shield!.of,
      level: null,
      ac: shield!.guard.ac,
      answers: { target: 'Mage', hit: [] },
    },
    ({ id }) => CARDS[id as keyof typeof CARDS] as never,
  );
  const mage = (now: CombatState) => withArmorNow(now.combatants[2]!);
  expect([mage(state).ac, mage(state).hp, mage(state).used]).toEqual(['20', 30, { 'day:Ward': 1 }]);
  expect(state.log).toEqual([
    'Round 1: Mage uses Shield (reaction).',
    'Round 1: The attack misses Mage.',
  ]);
  expect(namesFor(state, 'Mage')).toEqual(['Guardian: Protection']);
  const later = nextTurn(nextTurn(state));
  expect(mage(later).ac).toBe('15');
  expect(namesFor(later, 'Mage')).toEqual(['Guardian: Protection']);
});

test.each([
  ['Uncanny Dodge', 'It halves the attack’s damage against it.', [6, 3]],
  ['Deflect Missile', 'It takes 11 (1d10 + 6) less.', [1, 6]],
  ['Deflect Missile', 'It reduces the damage it takes by 20.', [0, 0]],
])('%s leaves of 12 piercing and 6 fire damage: %s', (name, text, left) => {
  const hit = guarded(
    [
      { amount: 12, type: 'piercing' },
      { amount: 6, type: 'fire' },
    ],
    guardOf({ name, text })!,
  );
  expect(hit.map(({ amount }) => amount)).toEqual(left);
});
