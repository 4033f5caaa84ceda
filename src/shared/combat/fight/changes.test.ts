import { expect, test } from 'vitest';
import { applyChange, FightChange, type NewFightChange } from './changes';
import { type CombatState, newCombatant } from './state';

const aFight = (...names: string[]): CombatState => ({
  round: 1,
  turn: 0,
  combatants: names.map((name) => newCombatant({ id: name, name, side: 'foe', hp: 20, maxHp: 20 })),
  log: [],
  effects: [],
});
const apply = (state: CombatState, change: NewFightChange) =>
  applyChange(state, FightChange.parse(change));
const namesOf = ({ combatants }: CombatState) => combatants.map(({ name }) => name).join('');

test.each<[NewFightChange, string]>([
  [{ kind: 'nextTurn' }, 'B’s turn (round 1)'],
  [{ kind: 'damage', ids: ['A'], hit: [{ amount: 12, type: 'fire' }] }, 'A: 12 fire damage'],
  [{ kind: 'damage', ids: ['A', 'B'], hit: [{ amount: 15 }] }, '15 damage to 2'],
  [{ kind: 'heal', id: 'A', amount: 3 }, 'A: healed 3'],
  [{ kind: 'addCondition', id: 'A', condition: { name: 'Stunned' } }, 'A is stunned'],
  [{ kind: 'out', id: 'A', out: null }, 'A is back in the fight'],
  [
    { kind: 'used', id: 'A', key: 're:Breath', name: 'Breath', count: 0, recharge: true },
    'A: Breath recharged',
  ],
  [{ kind: 'tick', id: 'A', round: 1, what: 'r', on: true }, 'A: reaction used'],
  [{ kind: 'heal', id: 'gone', amount: 3 }, ''],
])('History calls %o "%s"', (change, label) => {
  expect(apply(aFight('A', 'B'), change).label).toBe(label);
});

test.each<[NewFightChange, string]>([
  [{ kind: 'out', id: 'A', out: 'fled' }, 'A: fled'],
  [{ kind: 'setHp', id: 'A', amount: 7 }, 'A: HP set to 7'],
  [{ kind: 'tempHp', id: 'A', amount: 5 }, 'A: 5 temporary HP'],
])('the log of the fight tells what is set by hand: %o', (change, line) => {
  expect(apply(aFight('A'), change).state.log).toEqual([`Round 1: ${line}.`]);
});

test('a condition that is typed in small letters is the known one', () => {
  const given = (name: string) =>
    apply(aFight('A'), { kind: 'addCondition', id: 'A', condition: { name } }).label;
  expect(['par', 'PRONE', 'po', 'p', 'hexed'].map(given)).toEqual([
    'A is paralyzed',
    'A is prone',
    'A is poisoned',
    'A is p',
    'A is hexed',
  ]);
  const prone = (name: string) => ({ kind: 'addCondition', id: 'A', condition: { name } }) as const;
  const { state } = apply(apply(aFight('A'), prone('Prone')).state, prone('prone'));
  expect(state.combatants[0]!.conditions.map(({ name }) => name)).toEqual(['Prone']);
});

test('who made the save takes half, and hit points set above 0 end death saves', () => {
  const hurt = apply(aFight('A', 'B'), {
    kind: 'damage',
    ids: ['A', 'B'],
    hit: [{ amount: 15 }],
    halved: ['B'],
  });
  expect(hurt.state.combatants.map(({ hp }) => hp)).toEqual([5, 13]);
  const down = apply(hurt.state, { kind: 'damage', ids: ['A'], hit: [{ amount: 5 }] }).state;
  expect(down.combatants[0]!.out).toBe('down');
  expect(apply(down, { kind: 'setHp', id: 'A', amount: 40 }).state.combatants[0]).toMatchObject({
    hp: 40,
    maxHp: 40,
    out: null,
  });
  const none = apply(aFight('A'), { kind: 'setHp', id: 'A', amount: 0 }).state;
  expect(none.combatants[0]!.out).toBe('down');
});

test('a breath is spent with the damage that it deals, however many it reaches', () => {
  const breath = { kind: 'damage', hit: [{ amount: 5 }], spends: { id: 'A', key: 're:Breath' } };
  const first = apply(aFight('A', 'B', 'C'), { ...breath, ids: ['B'] } as NewFightChange).state;
  const { combatants } = apply(first, { ...breath, ids: ['C'] } as NewFightChange).state;
  expect(combatants.map(({ hp, used }) => [hp, used])).toEqual([
    [20, { 're:Breath': 1 }],
    [15, {}],
    [15, {}],
  ]);
});

test('a turn that two windows pass on at once is one turn', () => {
  const pass = { kind: 'nextTurn', from: 'first' } as const;
  const once = apply(aFight('A', 'B', 'C'), pass).state;
  expect([once.turn, apply(once, pass).state]).toEqual([1, once]);
  expect(apply(once, { ...pass, from: '1 B' }).state.turn).toBe(2);
});

test('whoever has the turn keeps it when others move or leave', () => {
  const fight = { ...aFight('A', 'B', 'C'), turn: 1 };
  const moved = apply(fight, { kind: 'move', id: 'B', by: -1 }).state;
  expect([namesOf(moved), moved.turn]).toEqual(['BAC', 0]);
  const left = apply(fight, { kind: 'takeOut', id: 'A' }).state;
  expect([namesOf(left), left.turn]).toEqual(['BC', 0]);
  const last = apply({ ...fight, turn: 2 }, { kind: 'takeOut', id: 'C' }).state;
  expect([namesOf(last), last.turn]).toEqual(['AB', 1]);
});

test.each([
  { turn: 0, change: { kind: 'place', id: 'C', before: 'A' }, order: 'CAB', now: 'C' },
  { turn: 0, change: { kind: 'move', id: 'A', by: 1 }, order: 'BAC', now: 'B' },
  { turn: 1, change: { kind: 'place', id: 'C', before: 'A' }, order: 'CAB', now: 'B' },
  { turn: 1, change: { kind: 'place', id: 'B', before: null }, order: 'ACB', now: 'B' },
  { turn: 1, change: { kind: 'place', id: 'A', before: 'B' }, order: 'ABC', now: 'B' },
] as const)('$change puts them in the order $order, and $now has the turn', (row) => {
  const { state } = apply({ ...aFight('A', 'B', 'C'), turn: row.turn }, row.change);
  expect([namesOf(state), state.combatants[state.turn]!.name]).toEqual([row.order, row.now]);
});

test('whoever stops concentrating lets go of what the spell did', () => {
  const fight = aFight('A', 'B');
  const concentrating = { name: 'Concentrating', rounds: null };
  fight.combatants[0] = {
    ...fight.combatants[0]!,
    conc: 'Hold Person',
    conditions: [concentrating],
  };
  fight.combatants[1]!.conditions = [
    { name: 'Paralyzed', rounds: 10, src: 'A:Hold Person' },
    { name: 'Prone', rounds: null },
  ];
  const { state, label } = apply(fight, {
    kind: 'removeCondition',
    id: 'A',
    name: 'Concentrating',
  });
  expect(label).toBe('A stops concentrating on Hold Person');
  expect(state.combatants.map(({ conditions }) => conditions.map(({ name }) => name))).toEqual([
    [],
    ['Prone'],
  ]);
  // Nobody could end it any more.
  const gone = apply(fight, { kind: 'takeOut', id: 'A' }).state.combatants;
  expect(gone.map(({ conditions }) => conditions.length)).toEqual([1]);
});
