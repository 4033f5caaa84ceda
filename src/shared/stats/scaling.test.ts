import { readStatBlock, type StatBlock } from '@shared/store/statBlock';
import { expect, test } from 'vitest';
import { scaleToCr } from './scaling';

const block = (fields: Partial<StatBlock>): StatBlock => readStatBlock(fields)!;

const KNIGHT = block({
  cr: '2',
  hp: '45 (6d8 + 18)',
  hitDice: '6d8 + 18',
  ac: '13',
  saves: 'Dex +4',
  traits: [
    {
      name: 'Bite',
      desc: 'Melee Attack Roll: +5, reach 5 ft. Hit: 7 (1d8 + 3) Piercing damage.',
    },
  ],
});

test('a creature of rating 2 that becomes one of 5', () => {
  const bite = {
    id: 'bite',
    description: '+5 to hit, or DC 13',
    macroText: '{{attack=[[1d20+5]]}} {{damage=[[1d8+3]]}} {{save=DC 13 Dex}}',
  };
  const { statblock, abilities, changes } = scaleToCr(KNIGHT, [bite], '5');
  expect(statblock).toMatchObject({ hp: '67', hitDice: '9d8 + 27', ac: '15', saves: 'Dex +5' });
  expect(statblock.traits[0]!.desc).toBe(
    'Melee Attack Roll: +8, reach 5 ft. Hit: 12 (2d8 + 3) Piercing damage.',
  );
  expect(abilities).toEqual([
    {
      id: 'bite',
      description: '+8 to hit, or DC 15',
      macroText: '{{attack=[[1d20+8]]}} {{damage=[[2d8+3]]}} {{save=DC 15 Dex}}',
    },
  ]);
  expect(changes).toEqual([
    'Challenge rating 2 → 5',
    'Hit points 45 → 67 (9d8 + 27)',
    'Armour class 13 → 15',
    'Attack bonuses +3',
    'Save DCs +2',
    'Saving throws and skills +1',
    'Damage about ×2.03 (more or fewer dice)',
  ]);
});

test.each([
  ['[[1d20+2]]', '[[1d20+-1]]', '[[1d20+2]]'],
  ['[[1d20-1]]', '[[1d20+-4]]', '[[1d20+-1]]'],
])('the macro %s follows to rating 0, and back', (macroText, weak, back) => {
  const ability = { id: 'a', description: '', macroText };
  const at0 = scaleToCr(block({ cr: '5' }), [ability], '0');
  expect(at0.abilities[0]!.macroText).toBe(weak);
  expect(scaleToCr(at0.statblock, at0.abilities, '5').abilities[0]!.macroText).toBe(back);
});

test.each<[string, Partial<StatBlock>, string, Partial<StatBlock>]>([
  ['the same proficiency', { ac: '15', saves: 'Wis +4' }, '3', { cr: '3', saves: 'Wis +4' }],
  ['dice only behind the number', { hp: '45 (6d8 + 18)' }, '5', { hp: '67', hitDice: '9d8 + 27' }],
  ['words in place of dice', { hp: '90', hitDice: '6d8 plus 3' }, '5', { hp: '134' }],
  ['no number at all', { hp: 'as its maker', ac: 'none' }, '5', { hp: 'as its maker', ac: 'none' }],
  ['a note behind the armour', { ac: '15 (shield)' }, '5', { ac: '17' }],
  [
    'all six saves',
    { str: 18, dex: 14, saves: 'Str +4, Dex +4, Con +0' },
    '5',
    { saves: 'Str +4, Dex +5, Con +0' },
  ],
])('scaled with %s', (_, fields, cr, expected) => {
  expect(scaleToCr(block({ cr: '2', ...fields }), [], cr).statblock).toMatchObject(expected);
});

test('damage never falls below one die, and an attack is raised once however it is written', () => {
  const desc = 'Attack Roll: +4 to hit. Hit: 1 (1d4 − 1) fire damage';
  const creature = block({ cr: '1/2', traits: [{ name: 'Spit', desc }] });
  const { statblock, changes } = scaleToCr(creature, [], '1/4');
  expect(statblock.traits[0]!.desc).toBe(desc);
  expect(changes).toContain('Damage about ×0.64 (more or fewer dice)');
  expect(scaleToCr(creature, [], '3').statblock.traits[0]!.desc).toBe(
    'Attack Roll: +5 to hit. Hit: 6 (3d4 − 1) fire damage',
  );
});

test.each([
  ['', '5', 'Set the challenge rating first'],
  ['31', '5', 'Set the challenge rating first'],
  ['2', '31', 'Unknown challenge rating 31'],
])('from rating "%s" to "%s": %s', (from, to, sentence) => {
  expect(() => scaleToCr(block({ cr: from }), [], to)).toThrow(sentence);
});
