import type { SrdSpell, SrdWeapon } from '@shared/rulebooks/srd';
import { readStatBlock } from '@shared/store/statBlock';
import { expect, test } from 'vitest';
import { abilityFacts, macroFor, spellLevel } from './abilityTexts';
import { type AttackSpec, abilityFromAttack, spellAttack, weaponAttack } from './attacks';
import { grownDice, growth } from './spellDice';

const LONGSWORD: SrdWeapon = {
  key: 'longsword',
  name: 'Longsword',
  dice: '1d8',
  type: 'Slashing',
  simple: false,
  range: '',
  properties: ['Sap', 'Versatile (1d10)'],
};
const PLAIN = { proficient: true, magic: 0 };
const wielder = (scores: object) => readStatBlock(scores)!;

test('a longsword in a strong hand', () => {
  const spec = weaponAttack(LONGSWORD, wielder({ str: 16 }), 2, PLAIN);
  expect(abilityFromAttack(spec)).toEqual({
    name: 'Longsword',
    kind: 'ACTION',
    description:
      'Melee Attack Roll: +5, reach 5 ft. Hit: 7 (1d8 + 3) Slashing damage. Sap, Versatile (1d10)',
    macroText:
      '&{template:default} {{name=Longsword}} {{attack=[[1d20+5]]}} {{damage=[[1d8+3]] slashing}} {{description=Sap, Versatile (1d10)}}',
  });
});

test.each<[string, Partial<SrdWeapon>, object, object, string]>([
  [
    'magic',
    {},
    { str: 16 },
    { magic: 1 },
    'Longsword +1. Melee Attack Roll: +6, reach 5 ft. Hit: 8 (1d8 + 4)',
  ],
  [
    'finesse, both alike',
    { properties: ['Finesse'] },
    { str: 8, dex: 8 },
    {},
    'Longsword. Melee Attack Roll: +1, reach 5 ft. Hit: 3 (1d8 − 1)',
  ],
  [
    'thrown',
    { properties: ['Thrown (Range 20/60)'], range: '20/60 ft.' },
    {},
    { proficient: false },
    'Longsword. Melee or Ranged Attack Roll: +0, reach 5 ft. or range 20/60 ft. Hit: 4 (1d8)',
  ],
  [
    'shot',
    { properties: ['Ammunition (Range 25/100; Needle)'], range: '25/100 ft.', dice: '1' },
    { str: 20, dex: 14 },
    {},
    'Longsword. Ranged Attack Roll: +4, range 25/100 ft. Hit: 3 Slashing damage',
  ],
])('a weapon: %s', (_, weapon, scores, options, start) => {
  const spec = weaponAttack({ ...LONGSWORD, ...weapon }, wielder(scores), 2, {
    ...PLAIN,
    ...options,
  });
  const { name, description } = abilityFromAttack(spec);
  expect(`${name}. ${description}`).toContain(start);
});

const OWN: AttackSpec = {
  name: 'Spit {{hack=1}}',
  kind: 'ACTION',
  toHit: 0,
  reach: '15-foot Cone',
  save: { dc: 13, ability: 'Dexterity' },
  damage: [
    { dice: ' ', bonus: 3, type: 'Cold' },
    { dice: '2D6', bonus: -1, type: 'Fire}} {{x=1' },
    { dice: '1d4', bonus: 0, type: '' },
  ],
  note: 'It  burns.',
};

test('an attack with everything, and with braces where they could break its macro', () => {
  const { description, macroText } = abilityFromAttack(OWN);
  expect(description).toContain('Melee Attack Roll: +0, 15-foot Cone. Hit: 6 (2D6 − 1) Fire');
  expect(description).toContain(' plus 2 (1d4) damage. Dexterity Saving Throw: DC 13. It  burns.');
  expect(macroText).toBe(
    '&{template:default} {{name=Spit hack=1}} {{attack=[[1d20+0]]}} {{damage=[[2d6-1]] fire x=1}} {{damage 2=[[1d4]]}} {{save=DC 13 Dex}} {{description=It burns.}}',
  );
});

test.each<[Partial<AttackSpec>, string]>([
  [{ toHit: null }, 'Dexterity Saving Throw: DC 13, 15-foot Cone. Failure: 2 (1d4) damage.'],
  [{ toHit: null, save: null }, '15-foot Cone. 2 (1d4) damage.'],
  [{ toHit: null, save: null, reach: '', damage: [], note: ' ' }, ''],
])('an ability with %j', (fields, description) => {
  const spec = { ...OWN, damage: OWN.damage.slice(2), note: '', ...fields };
  expect(abilityFromAttack(spec).description).toBe(description);
});

const SPELL: SrdSpell = {
  key: 'spell',
  name: 'Fire Bolt',
  level: 0,
  school: 'Evocation',
  time: 'bonus-action',
  range: '120 feet',
  attack: '',
  save: '',
  damage: [{ dice: '1d10', types: [], more: '1d10' }],
  concentration: true,
  duration: '1 minute',
  ritual: true,
  classes: [],
  components: '',
  desc: 'Hot.',
  higher: '',
  trigger: '',
};

const RADIANT = { dice: '5d6', types: ['Radiant'] };
const FIRE = { dice: '5d6', types: ['Fire'], more: '1d6' };
test.each<[Partial<SrdSpell>, string]>([
  [{}, '16 (3d10) damage'],
  [{ damage: [{ dice: '1d10', types: ['Force'] }] }, '5 (1d10) Force damage'],
  [{ level: 5, damage: [FIRE, RADIANT] }, '17 (5d6) Fire damage plus 17 (5d6) Radiant damage'],
  [
    { damage: [{ dice: '3d8', types: ['Radiant', 'Necrotic'] }] },
    '(3d8) Radiant or Necrotic damage',
  ],
  [{ damage: [{ dice: '3d8', types: ['Acid', 'Cold', 'Fire'] }] }, '13 (3d8) damage'],
  [{ damage: [{ dice: '20', types: ['Radiant'] }] }, '20 Radiant damage'],
  [{ damage: [{ dice: '10d6 + 40', types: [] }] }, '75 (10d6 + 40) damage'],
  [{ damage: [], healing: { dice: '2d8', modifier: true } }, '12 (2d8 + 3) Hit Points regained'],
  [{ damage: [], healing: { dice: '4d8 + 15' } }, '33 (4d8 + 15) Hit Points regained'],
  [
    { attack: 'ranged', save: 'Dexterity', burst: [FIRE] },
    'Dexterity Saving Throw: DC 13. Failure: 24 (7d6) Fire damage. Hot.',
  ],
])('a spell of a character of level 11 with %j', (spell, told) => {
  expect(abilityFromAttack(spellAttack({ ...SPELL, ...spell }, 3, 2, 11)).description).toContain(
    told,
  );
});

test.each([
  [3, 5, { dice: '8d6', more: '1d6' }, '10d6'],
  [6, 7, { dice: '10d6 + 40', more: '3d6' }, '13d6 + 40'],
  [6, 8, { dice: '70', more: '10' }, '90'],
  [5, 9, { dice: '8d8' }, '8d8'],
  [0, 17, { dice: '1d8', more: '1d8' }, '4d8'],
])('a spell of level %i at level %i with %j rolls %s', (own, level, roll, dice) => {
  expect(grownDice(roll, growth(own, level))).toBe(dice);
});

test('a spell reads back from its text', () => {
  const { description } = abilityFromAttack(spellAttack(SPELL, 3, 2, 1));
  expect(description).toMatch(
    /^Cantrip Evocation · bonus action · 120 feet · Concentration, 1 minute · Ritual\. /,
  );
  expect(spellLevel(description)).toBe(0);
  expect(abilityFacts(description, 'SPELL')).toMatchObject({
    time: 'bonus action',
    range: '120 feet',
    notes: 'Concentration, Ritual',
  });
});

test.each([
  [
    'Melee or Ranged Attack Roll: +4, reach 5 ft. or range 20/60 ft. Hit: 5 (1d6 + 2) Piercing damage.',
    { time: 'action', range: '5 ft. or 20/60 ft.', hitDc: '+4', effect: '1d6+2 Piercing' },
  ],
  ['makes a DC 15 Dexterity saving throw: 3d6 fire damage', { hitDc: 'DEX 15', attack: false }],
  [
    '(Recharge 5–6) Wisdom Saving Throw: DC 12',
    { notes: '(Recharge 5–6)', hitDc: 'WIS 12', limited: true },
  ],
  [
    'Hit: 13 (1d10 + 8) Slashing damage plus 5 (2d4) Fire damage.',
    { effect: '1d10+8 Slashing + 2d4 Fire' },
  ],
  ['Failure: 13 (3d8) Radiant or Necrotic damage.', { effect: '3d8 Radiant or Necrotic' }],
  ['Hit: 1 Piercing damage plus 5 (2d4) Poison damage.', { effect: '1 Piercing + 2d4 Poison' }],
  ['70 Hit Points regained.', { effect: '70 Healing' }],
  ['7 (2d4 + 2) Hit Points regained, once per day', { effect: '2d4+2 Healing', limited: true }],
  ['Nothing to see.', { range: '', hitDc: '', effect: '', notes: '', limited: false }],
])('the facts of "%s"', (text, facts) => {
  expect(abilityFacts(text, 'ACTION')).toMatchObject(facts);
});

test.each([
  [
    'Melee Attack Roll: +4, reach 5 ft. 7 (2d4 + 2) Slashing damage plus 3 (1d6 − 1) Cold damage.',
    '{{attack=[[1d20+4]]}} {{damage=[[2d4+2]] slashing}} {{damage 2=[[1d6-1]] cold}} {{description=',
  ],
  ['+5 to hit, DC 13 Dexterity saving throw', '{{attack=[[1d20+5]]}} {{save=DC 13 Dex}}'],
  ['Each creature makes a DC 18 Constitution save or is Slowed.', '{{save=DC 18 Con}}'],
  [' ', '&{template:default} {{name=Claw}}'],
])('the macro read out of "%s"', (description, parts) => {
  expect(macroFor({ name: 'Claw', description, macroText: '' })).toContain(parts);
  expect(macroFor({ name: 'Claw', description, macroText: ' /roll 1d4 ' })).toBe('/roll 1d4');
});
