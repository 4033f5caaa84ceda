import { slotState } from '@shared/stats/spellSlots';
import { expect, test } from 'vitest';
import type { CombatantInfo } from './fightView';
import { combatantHints } from './hints';
import { type Combatant, Effect, newCombatant } from './state';

const aCard = (known: Partial<CombatantInfo>): CombatantInfo =>
  ({
    creatureType: 'Humanoid',
    limited: [],
    auras: [],
    leftBehind: [],
    traits: [],
    legendaryActions: 0,
    lair: false,
    slots: slotState({}, ''),
    ...known,
  }) as CombatantInfo;
const breath = {
  key: 're:Fire Breath',
  name: 'Fire Breath',
  kind: 'recharge',
  max: 1,
  recharge: '5–6',
} as const;
const PARTY: Partial<Combatant>[] = [
  { name: 'Ana', ac: '15', hp: 9, conc: 'Web', conditions: [{ name: 'Concentrating', rounds: 9 }] },
  { name: 'Bo', ac: '12 (leather)' },
  { name: 'Cy', ac: '', hp: 0 },
];

function hintsFor(who: Partial<Combatant>, info?: Partial<CombatantInfo>): string[] {
  const make = (one: Partial<Combatant>) =>
    newCombatant({ id: one.name!, name: '', side: 'party', hp: 20, maxHp: 20, ...one });
  const one = make({ name: 'It', side: 'foe', ...who });
  const effects = [Effect.parse({ id: 'w', name: 'Wind', scope: 'all', trigger: 'always' })];
  const state = { round: 1, turn: 0, combatants: [one, ...PARTY.map(make)], log: [], effects };
  return combatantHints(state, one, info && aCard(info)).filter((line) => !/^Wind: /.test(line));
}
const EASIEST = 'Easiest to hit: Bo (AC 12).';
const BREAK = 'Break concentration: Ana.';

test.each<[string, Partial<Combatant>, Partial<CombatantInfo> | undefined, string[]]>([
  ['who is out', { out: 'down', mirror: 2 }, {}, ['It is down.']],
  [
    'dying',
    { side: 'party', hp: 0, death: { s: 2, f: 1 } },
    undefined,
    ['At 0 HP: roll a death save (2 made, 1 failed).'],
  ],
  [
    'stable',
    { side: 'party', hp: 0, stable: true },
    undefined,
    ['Stable at 0 HP: no death saves.'],
  ],
  [
    'a beast in spells',
    {
      conditions: [
        { name: 'Protection from Energy', rounds: 9, resists: ['fire'] },
        { name: 'Warding Bond', rounds: 9, resists: ['all'] },
      ],
    },
    { creatureType: 'Beast' },
    [
      'Protection from Energy: half of any fire damage.',
      'Warding Bond: half of any kind of damage.',
      BREAK,
      EASIEST,
    ],
  ],
  ['a beast', {}, { creatureType: 'Beast' }, [BREAK, EASIEST]],
  ['a foe with a plan', {}, {}, [BREAK, 'Bloodied targets: Ana (9 HP).', EASIEST]],
  ['a wounded beast', { hp: 5 }, { creatureType: 'Beast' }, [BREAK, EASIEST, expect.any(String)]],
  ['a wounded zombie', { hp: 5 }, { creatureType: 'Undead beast' }, [BREAK, EASIEST]],
  [
    'a stunned troll, who picks no target',
    { conditions: [{ name: 'Stunned', rounds: 1 }] },
    { traits: [{ name: 'Regeneration', text: 'At the start of each of its turns: 15 HP.' }] },
    ['Regeneration: At the start of each of its turns: 15 HP.'],
  ],
  [
    'what is spent',
    { used: { 're:Fire Breath': 1 }, legendaryUsed: 1, side: 'party' },
    { limited: [breath], legendaryActions: 3 },
    ['Fire Breath is spent: roll a d6 at the start of its turn, recharges on 5–6.'],
  ],
])('the hints for %s', (_, who, info, lines) => {
  expect(hintsFor(who, info)).toEqual(lines);
});
