import type { SrdSpell, SrdWeapon } from '@shared/rulebooks/srd';
import { readStatBlock } from '@shared/store/statBlock';
import { expect, test } from 'vitest';
import { abilityFacts, macroFor, spellLevel } from './abilityTexts';
import { type AttackSpec, abilityFromAttack, spellAttack, weaponAttack } from './attacks';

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
    'Longsword. Ranged Attack Roll: +4, range 25/100 ft. Hit: ? (1 + 2)',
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
  attack: false,
  save: '',
  dice: '1d10',
  types: [],
  concentration: true,
  duration: '1 minute',
  ritual: true,
  classes: [],
  components: '',
  desc: 'Hot.',
  higher: '',
  trigger: '',
};

test.each([
  [1, 'Two at level 5, three at 11, four at 17.', '1d10'],
  [5, '2d10 at level 5, 3d10 at 11, 4d10 at 17.', '2d10'],
  [17, '2d10 at level 5, 3d10 at 11, 4d10 at 17.', '4d10'],
  [17, 'Two beams at level 5, three at 11, four at 17.', '1d10'],
  [17, '', '1d10'],
])('a cantrip at level %i, "%s": %s', (level, higher, dice) => {
  expect(spellAttack({ ...SPELL, higher }, 0, 2, level).damage[0]!.dice).toBe(dice);
});

test.each([
  [
    'regains 2d8 + your spellcasting modifier hit points',
    '2d8',
    '12 (2d8 + 3) Hit Points regained',
  ],
  [
    'regains 2d8 hit points. It uses your spellcasting modifier',
    '2d8',
    '9 (2d8) Hit Points regained',
  ],
  ['regains 4d8 + 15 hit points', '4d8 + 15', '33 (4d8 + 15) Hit Points regained'],
  ['takes 10d6 + 40 damage', '10d6 + 40', '75 (10d6 + 40) damage'],
  ['1d8 + your spellcasting modifier force damage', '1d8', '7 (1d8 + 3) damage'],
])('a spell that says "%s"', (desc, dice, told) => {
  const spell = spellAttack({ ...SPELL, level: 1, desc, dice }, 3, 2, 1);
  expect(abilityFromAttack(spell).description).toContain(told);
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
