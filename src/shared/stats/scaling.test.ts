import { readStatBlock, type StatBlock } from '@shared/store/statBlock';
import { expect, test } from 'vitest';
import { changeRating } from './changedRating';
import { scaleToCr } from './scaling';

const block = (fields: Partial<StatBlock>): StatBlock => readStatBlock(fields)!;

const only = (fields: Partial<StatBlock>) => ({ statblock: block(fields), abilities: [] });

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

const ability = (description: string, macroText = '') => ({
  name: 'Bite',
  description,
  macroText,
});

test('a creature of rating 2 that becomes one of 5', () => {
  const macro = '{{attack=[[1d20+5]]}} {{damage=[[1D8+3]]}} {{save=DC 13 Dex}}';
  const bite = ability('+5 to hit, or DC 13', macro);
  const creature = { statblock: KNIGHT, abilities: [bite] };
  const { statblock, abilities, changes } = changeRating(creature, '5', null);
  expect(statblock).toMatchObject({ hp: '67', hitDice: '9d8 + 27', ac: '15', saves: 'Dex +5' });
  expect(statblock.traits[0]!.desc).toBe(
    'Melee Attack Roll: +8, reach 5 ft. Hit: 12 (2d8 + 3) Piercing damage.',
  );
  const scaledMacro = '{{attack=[[1d20+8]]}} {{damage=[[2D8+3]]}} {{save=DC 15 Dex}}';
  expect(abilities).toEqual([ability('+8 to hit, or DC 15', scaledMacro)]);
  expect(changes).toEqual([
    'Challenge rating 2 → 5',
    'Hit points 45 → 67 (9d8 + 27)',
    'Armor Class 13 → 15',
    'Attack bonuses +3',
    'Save DCs +2',
    'Saving throws and skills +1',
    'Damage about ×1.6 (more or fewer dice)',
  ]);
});

const COMMONER = {
  statblock: block({ cr: '0', hp: '4', hitDice: '1d8', ac: '10' }),
  abilities: [ability('Melee Attack Roll: +2, reach 5 ft. Hit: 2 (1d4) Bludgeoning damage.')],
};
const OWN = {
  statblock: block({ cr: '1', hp: '27', hitDice: '5d8 + 5', ac: '13', saves: 'Dex +4' }),
  abilities: [
    ability('Melee Attack Roll: +4, reach 5 ft. Hit: 9 (2D6 + 2) Fire damage.', '[[2d6+2]]'),
    ability('Howl. 7 (2d6) thunder damage, DC 12'),
  ],
};

test.each([
  ['a Commoner', COMMONER, ['1/8', '1/4', '1/2', '1', '1/2', '0']],
  ['a creature of rating 1', OWN, ['1/2', '0', '30', '0', '1']],
])('%s is what it was when it has its rating back', (_, creature, steps) => {
  let now = { ...changeRating(creature, steps[0]!, null) };
  for (const cr of steps.slice(1)) now = changeRating(now, cr, now.original);
  expect(now).toMatchObject({ ...creature, original: null });
});

test('what was changed since stays changed, and only that', () => {
  const strong = changeRating(COMMONER, '1', null);
  const edited = { ...strong, statblock: { ...strong.statblock, ac: '16' } };
  const { statblock, abilities } = changeRating(edited, '0', strong.original);
  expect(statblock).toMatchObject({ hp: '4', ac: '16' });
  expect(abilities).toEqual(COMMONER.abilities);
});

test.each<[string, Partial<StatBlock>, string, string, string, string]>([
  ['a Commoner', COMMONER.statblock, '2 (1d4)', '1', '76', '10 (4d4)'],
  ['whoever had more', { cr: '1', hp: '200' }, '45 (10d8)', '2', '200', '45 (10d8)'],
  ['two attacks', { cr: '1/8', hp: '9' }, '2 (1d4)', '1', '33', '5 (2d4)'],
])('no more than its new rating gives: %s', (who, fields, hit, cr, hp, raised) => {
  const abilities = [ability(`Attack Roll: +2. Hit: ${hit} damage.`)];
  if (who === 'two attacks') {
    abilities.push({ ...ability('Two Bite attacks, or one Howl.'), name: 'Multiattack' });
  }
  const scaled = scaleToCr({ statblock: block(fields), abilities }, cr);
  expect(scaled.statblock.hp).toBe(hp);
  expect(scaled.abilities[0]!.description).toContain(raised);
});

test.each([
  ['[[1d20+2]]', '[[1d20+-1]]', '[[1d20+2]]'],
  ['[[1d20-1]]', '[[1d20+-4]]', '[[1d20+-1]]'],
])('the macro %s follows to rating 0, and back', (macroText, weak, back) => {
  const creature = { statblock: block({ cr: '5' }), abilities: [ability('', macroText)] };
  const at0 = scaleToCr(creature, '0');
  expect(at0.abilities[0]!.macroText).toBe(weak);
  expect(scaleToCr(at0, '5').abilities[0]!.macroText).toBe(back);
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
  expect(scaleToCr(only({ cr: '2', ...fields }), cr).statblock).toMatchObject(expected);
});

test('damage never falls below one die, and an attack is raised once however it is written', () => {
  const desc = 'Attack Roll: +4 to hit. Hit: 1 (1d4 − 1) fire damage';
  const creature = only({ cr: '1/2', traits: [{ name: 'Spit', desc }] });
  expect(scaleToCr(creature, '1/4').statblock.traits[0]!.desc).toBe(desc);
  expect(scaleToCr(creature, '3').statblock.traits[0]!.desc).toBe(
    'Attack Roll: +5 to hit. Hit: 6 (3d4 − 1) fire damage',
  );
});

test.each([
  ['', '5', 'Set the challenge rating first'],
  ['31', '5', 'Set the challenge rating first'],
  ['2', '31', 'Unknown challenge rating 31'],
])('from rating "%s" to "%s": %s', (from, to, sentence) => {
  expect(() => scaleToCr(only({ cr: from }), to)).toThrow(sentence);
});
