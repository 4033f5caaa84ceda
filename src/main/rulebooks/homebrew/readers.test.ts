import { expect, test } from 'vitest';
import { homebrewMonster } from './fivetoolsCreature';
import { homebrewItem } from './fivetoolsItem';
import { homebrewSpell } from './fivetoolsSpell';
import { entriesText, speedText, untag } from './fivetoolsText';
import { readHomebrew } from './readHomebrew';
import { isRoll20, readRoll20, roll20Item, roll20Monster, roll20Spell } from './roll20';

test.each([
  ['{@hit 5} or {@hit -1} to hit', '+5 or -1 to hit'],
  ['{@atk mw,rw} {@h}{@dc 15}', 'Melee or Ranged Weapon Attack: Hit: DC 15'],
  ['{@atk rw,mw}', 'Attack:'],
  ['Breath {@recharge 5}, roar {@recharge}', 'Breath (Recharge 5–6), roar (Recharge 6)'],
  ['{@spell fireball|src|the fireball}, {@b {@creature goblin}}', 'the fireball, goblin'],
  ['{@a {@a {@a {@a {@a deep}}}}}', '{@a deep}'],
  [
    'a {@filter wizard cantrip|spells|level=0|class=Wizard} on the {@subclassFeature Revels|Warlock|PHB|Lord|TPL|1}',
    'a wizard cantrip on the Revels',
  ],
  [
    '{@actSave dex} {@dc 13}, each creature. {@actSaveFail} 17 ({@damage 5d6}). {@actSaveSuccess} Half.',
    'Dexterity Saving Throw: DC 13, each creature. Failure: 17 (5d6). Success: Half.',
  ],
  [
    '{@actSave str,dex} {@actSaveFail 2} {@actSaveFailBy 5}',
    'Strength or Dexterity Saving Throw: Second Failure: Failure by 5 or More:',
  ],
])('%s reads as %s', (tagged, text) => {
  expect(untag(tagged)).toBe(text);
});

test('lists, tables and named parts are paragraphs', () => {
  const rows = [[{ type: 'cell', roll: { min: 1, max: 2 } }, 'a {@b burn}'], { row: [3, 'luck'] }];
  const entries = [
    { type: 'list', items: ['one', { type: 'item', name: 'Sting', entries: ['It hurts.'] }] },
    { type: 'table', caption: 'Mishaps', colLabels: ['d4', 'Effect'], rows },
    { type: 'entries', name: 'Silence:', entries: [] },
    { type: 'entries', name: 'Rage', entries: ['Once.', ' ', 'Twice.'] },
    { type: 'abilityDc', name: 'Ki', attributes: ['wis'] },
    null,
    7,
  ];
  expect(entriesText(entries).split('\n\n')).toEqual([
    '• one',
    '• **Sting.** It hurts.',
    '**Mishaps**',
    '| d4 | Effect |\n| 1–2 | a burn |\n| 3 | luck |',
    '**Silence:**',
    '**Rage.** Once.',
    'Twice.',
    '**Ki save DC** = 8 + your proficiency bonus + your Wisdom modifier',
  ]);
});

test.each([
  [30, '30 ft.'],
  [
    { walk: 30, fly: { number: 60 }, canHover: true, swim: 30 },
    '30 ft., fly 60 ft. (hover), swim 30 ft.',
  ],
  [undefined, ''],
])('the speed %j is "%s"', (speed, text) => {
  expect(speedText(speed)).toBe(text);
});

test('a creature becomes a stat block, whatever its words are', () => {
  const { statblock, abilities } = homebrewMonster({
    name: 'Bilge Imp',
    source: 'SALT',
    size: ['T', 'constructor'],
    type: { type: 'fiend', tags: ['devil', { tag: 'shapechanger' }] },
    alignment: ['L', 'E'],
    ac: [{ ac: 13, from: ['{@item shield|phb}'] }],
    hp: { average: 10, formula: '3d4 + 3' },
    speed: 20,
    str: 0,
    dex: 31.6,
    con: '0.4',
    int: 'clever',
    skill: { 'sleight of hand': '+4' },
    resist: ['cold', { resist: ['fire', 'acid'], note: 'from spells' }],
    senses: ['darkvision 60 ft.'],
    passive: 12,
    cr: { cr: '1/2', lair: '1' },
    spellcasting: [
      {
        headerEntries: ['It casts:'],
        daily: { '1e': ['{@spell fog cloud}'], 2: ['{@spell jump}'] },
      },
    ],
    action: [{ name: 'Claw {@recharge 5}', entries: ['{@atk mw} {@hit 3}'] }],
    mythic: [{ entries: ['It grins.'] }],
  });
  expect(statblock).toMatchObject({
    size: 'Tiny or constructor',
    creatureType: 'fiend (devil, shapechanger)',
    alignment: 'lawful evil',
    ac: '13',
    acDetail: 'shield',
    hp: '10',
    str: 10,
    dex: 30,
    con: 1,
    int: 10,
    skills: 'Sleight Of Hand +4',
    resistances: 'cold; fire, acid from spells',
    senses: 'darkvision 60 ft., passive Perception 12',
    cr: '1/2',
    traits: [{ name: 'Spellcasting', desc: 'It casts:\n2/day each: jump\n1/day each: fog cloud' }],
  });
  expect(abilities).toEqual([
    { name: 'Claw (Recharge 5–6)', kind: 'ACTION', description: 'Melee Weapon Attack: +3' },
    { name: 'Mythic', kind: 'LEGENDARY_ACTION', description: 'It grins.' },
  ]);
});

test.each([
  [
    { type: 'P|src', rarity: 'rare', reqAttune: 'by a {@class wizard}' },
    'rare · Potion · requires attunement by a wizard',
  ],
  [{ rarity: 'none', wondrous: true, reqAttune: true }, 'Wondrous item · requires attunement'],
  [{ type: 'constructor' }, 'constructor'],
])('the item %j is in short "%s"', (entry, summary) => {
  expect(homebrewItem({ name: 'It', ...entry }).summary).toBe(summary);
});

test('a spell is read as it is printed', () => {
  const spell = {
    name: 'Salt Ward',
    source: 'SALT',
    level: 3,
    school: 'A',
    time: [{ number: 1, unit: 'reaction', condition: 'which you take when {@condition prone}' }],
    range: { type: 'cone', distance: { type: 'feet', amount: 15 } },
    components: { v: true, m: { text: 'a pinch of salt', cost: 5 } },
    duration: [{ type: 'timed', duration: { type: 'minute', amount: 10 }, concentration: true }],
    entries: ['It burns for {@damage 2d4 + 2} fire damage.'],
    savingThrow: ['dexterity'],
    classes: { fromClassList: [{ name: 'Wizard' }, 'Cleric'] },
  };
  expect(homebrewSpell(spell)).toMatchObject({
    key: 'hb:salt:salt ward',
    school: 'Abjuration',
    time: '1 reaction, which you take when prone',
    range: 'Self (15-foot cone)',
    components: 'V, M (a pinch of salt)',
    duration: 'Concentration, up to 10 minutes',
    save: 'Dexterity',
    dice: '2d4 + 2',
    classes: ['Wizard'],
  });
});

test('a file gives what can be read, and counts the rest', () => {
  const monster = Array.from({ length: 10 }, (_, at) => ({
    name: `Crab ${at}`,
    _copy: at < 2 || undefined,
  }));
  const pack = readHomebrew(
    {
      monster,
      vehicle: [{}, {}, {}],
      class: [{ name: 'Tidewarden', hd: { faces: 8 }, proficiency: ['wis'] }],
      classFeature: [
        { name: 'Second', className: 'Tidewarden', level: 2, entries: ['b'] },
        { name: 'First', className: 'Tidewarden', level: 1, entries: ['a'] },
      ],
      subclass: [{ name: 'Ebb', shortName: 'Ebb', className: 'Tidewarden' }],
      race: [{ name: 'Gullfolk', size: ['M'], speed: 30, entries: ['They cry.'] }, 'no object'],
      feat: [{ name: 'Sea Legs', prerequisite: [{}] }],
      spell: [{ name: 'Copied', _copy: {} }, null],
    },
    'Brew.JSON',
  );
  expect(pack).toMatchObject({ name: 'Brew', skipped: 5, items: [], spells: [] });
  expect(pack.monsters).toHaveLength(8);
  expect(pack.rules.map(({ id, title, text }) => [id, title, text])).toEqual([
    [
      'hb/classes/tidewarden',
      'Tidewarden',
      'Hit die: d8. Saving throws: WIS.\n\n**First** (level 1). a\n\n**Second** (level 2). b',
    ],
    ['hb/species/gullfolk', 'Gullfolk', 'Size: Medium. Speed: 30 ft.\n\nThey cry.'],
    ['hb/feats/sea-legs', 'Sea Legs', 'Has a prerequisite. '],
  ]);
  expect(readHomebrew(['nothing'], 'x.json')).toMatchObject({
    name: 'x',
    monsters: [],
    skipped: 0,
  });
});

const entry = (Category: string, facts = {}, rest = {}) => ({
  name: 'It',
  properties: { Category, ...facts },
  ...rest,
});

test('a compendium list is known by four of five of its first fifty entries', () => {
  const list = (known: number) =>
    Array.from({ length: 100 }, (_, at) => (at < known ? entry('Monsters') : { name: 'It' }));
  expect([isRoll20(list(40)), isRoll20(list(39)), isRoll20([]), isRoll20({})]).toEqual([
    true,
    false,
    false,
    false,
  ]);
});

test('an entry is sorted by the first word that fits, and grouped by its book', () => {
  const entries = [
    entry('Creature Gear', {}, { book: 'Salt' }),
    entry('Spell Items', { Source: 'Bone' }),
    entry('Adventuring Gear'),
    entry('Races'),
    entry('Monsters', {}, { name: ' ' }),
    'text',
  ];
  expect(readRoll20(entries, 'Bought.json')).toMatchObject({
    name: 'Bought',
    full: [false],
    groups: { monsters: ['Salt'], spells: ['Bone'], items: ['Other'] },
    skipped: 3,
  });
});

test('what a compendium list says of a creature', () => {
  const many = (Name: string, count: number) => Array.from({ length: count }, () => ({ Name }));
  const claw = {
    Name: 'Claw',
    Type: 'Melee',
    'Type Attack': 'Weapon Attack',
    'Hit Bonus': '+5',
    Reach: '5 ft.',
    Damage: '1d6 + 3',
    'Damage Type': 'slashing',
    Desc: 'It bleeds.',
  };
  const facts = {
    AC: '17 (natural armor)',
    HP: '45 (6d10 +   12)',
    STR: ' 18 ',
    DEX: '',
    CON: null,
    INT: 40,
    WIS: 12.5,
    'data-Traits': many('Salty', 60),
    'data-Actions': JSON.stringify([claw, ...many('Bite', 29)]),
    'data-Reactions': [{ Name: '' }, ...many('Parry', 20)],
    'data-Legendary Actions': '[{"Name"',
  };
  const { creature, full } = roll20Monster(
    entry('Monsters', facts, { description: 'The rest is available on Roll20.' }),
  );
  const { statblock, abilities, description } = creature;
  expect({ full, description }).toEqual({ full: false, description: '' });
  expect(statblock).toMatchObject({
    ac: '17',
    acDetail: 'natural armor',
    hp: '45',
    hitDice: '6d10 + 12',
    str: 18,
    dex: 1,
    con: 1,
    int: 30,
    wis: 13,
    cha: 10,
  });
  expect([statblock.traits.length, abilities.length]).toEqual([50, 40]);
  expect(abilities.at(-1)?.kind).toBe('REACTION');
  expect(abilities[0]?.description).toBe(
    'Melee Weapon Attack: +5 to hit, reach 5 ft. Hit: 1d6 + 3 slashing damage. It bleeds.',
  );
});

test('what a compendium list says of a spell and of an item', () => {
  const facts = {
    Level: '3rd',
    'Damage Type': 'fire/COLD, acid',
    Duration: 'Concentration, 1 hour',
  };
  expect(roll20Spell(entry('Spells', facts), 'Bought.json')).toMatchObject({
    key: 'hb:bought.json:it',
    level: 3,
    types: ['Fire', 'Cold', 'Acid'],
    concentration: true,
  });
  const summaries = ['by a cleric', 'No', 'yes'].map(
    (needed) => roll20Item(entry('Items', { Rarity: 'Rare', Attunement: needed })).summary,
  );
  expect(summaries).toEqual([
    'Rare · requires attunement by a cleric',
    'Rare',
    'Rare · requires attunement',
  ]);
});
