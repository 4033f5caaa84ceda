import { expect, test } from 'vitest';
import { readBookText } from './readBookText';

/*
 * One creature, as several publishers would print it. Each has to be read whole, and proved.
 */

const read = (text: string) => readBookText([{ locator: 'page 1', text }], 'Tides');

const REST = `**Senses** darkvision 60 ft., passive
Perception 11
**Languages** Common, Giant`;
const CLUB =
  'Melee Weapon Attack: +6 to hit, reach 5 ft., one target. Hit: 8 (1d8 + 4) fire damage.';

test.each([
  [
    'a rating beside the name, dots between values, scores above them',
    `[g20] CR 3 (700 XP)

[g3] #### BRINE OGRE

[g12] Large giant • chaotic evil
[g13] **STR DEX CON INT WIS CHA**
[g10] 18 8 16 5 12 7
[g10] +4 −1 +3 −3 +1 −2
[g11] **AC** 11 • HP 68 (8d10 + 24) • Speed 40 ft.,
[g10] swim 20 ft.
${REST}
[g13] **KEEN SMELL.** The ogre smells salt.

[g20] ###### ACTIONS

[g13] **CLUB.** ${CLUB}`,
  ],
  [
    'all scores in one sentence, and dashes behind names',
    `#### Brine Ogre
Large giant, chaotic evil
**Armor Class** 11
**Hit Points** 68 (8d10 + 24)
**Speed** 40 ft., swim 20 ft.
${REST}
**Challenge** 3 (700 XP)
**Str** 18 (+4), Dex 8 (−1), Con 16 (+3), Int
5 (−3), Wis 12 (+1), Cha 7 (−2)
**Keen Smell —** The ogre smells salt.
###### Actions
**Club —** ${CLUB}`,
  ],
  [
    'scores in a list, and names on lines of their own',
    `#### Brine Ogre
Large giant, chaotic evil
**Armor Class** 11
**Hit Points** 68 (8d10 + 24)
**Speed** 40 ft., swim 20 ft.
**Strength** 18 +4
Dexterity 8 −1
Constitution 16 +3
Intelligence 5 −3
Wisdom 12 +1
Charisma 7 −2
${REST}
**Challenge Rating** 3 (700 XP)
**KEEN SMELL**
The ogre smells salt.
###### Actions
**CLUB**
${CLUB}`,
  ],
  [
    'modifiers before their scores, and special traits',
    `#### Brine Ogre
Large giant, chaotic evil
**Challenge** 3 (700 XP)
**Armour Class** 11
**Hit Points** 68 (8d10 + 24)
**Speed** 40 ft., swim 20 ft.
**STR DEX CON INT WIS CHA**
+4 (18) −1 (8) +3 (16) −3 (5) +1 (12) −2 (7)
${REST}
#### Special Traits
**Keen Smell.** The ogre smells salt.
#### Actions
**Club.** ${CLUB}`,
  ],
  [
    'rows with names of their own',
    `#### Brine Ogre
Large giant, chaotic evil
**AC** 11
**HP** 68 (8d10 + 24)
**Speed** 40 ft., swim 20 ft.
**STR DEX CON INT WIS CHA**
**Score** 18 8 16 5 12 7
Mod +4 −1 +3 −3 +1 −2
Save +4 −1 +3 −3 +1 −2
${REST}
**CR** 3 (XP 700; PB +2)
#### Traits
**Keen Smell:** The ogre smells salt.
#### Actions
**Club:** ${CLUB}`,
  ],
  [
    'figures below their labels, and names in letters of their own',
    `#### BRINE OGRE

[g13] [f1] Large giant, chaotic evil

[g13] [f2] **AC**
[g10] [f2] 11
[f2] **HP**
[g10] [f2] 68 (8d10 +
[g10] [f2] 24)
[f2] **SPEED**
[g10] [f2] 40 ft., swim 20 ft.

[g13] [f3] **STR** 18 (+4) DEX 8 (−1) CON 16 (+3) INT 5 (−3) WIS 12 (+1) CHA 7 (−2)

[g13] [f2] **SENSES** darkvision 60 ft., passive Perception 11
[g10] [f2] **LANGUAGES** Common, Giant | CR 3 (700 XP)

[g13] [f4] Keen Smell

[g11] [f1] The ogre smells salt.

[g20] ###### ACTIONS

[g13] [f4] Club

[g11] [f1] ${CLUB}`,
  ],
])('a stat block is read whole with %s', (_, text) => {
  const [{ monster, problems }] = read(text).creatures as [ReturnType<typeof read>['creatures'][0]];
  const { ac, hp, speed, str, dex, con, int, wis, cha, cr, senses, traits } = monster.statblock;
  expect(problems).toEqual([]);
  expect(monster.name).toBe('Brine Ogre');
  expect({ ac, hp, speed, cr, senses }).toEqual({
    ac: '11',
    hp: '68',
    speed: '40 ft., swim 20 ft.',
    cr: '3',
    senses: 'darkvision 60 ft., passive Perception 11',
  });
  expect([str, dex, con, int, wis, cha]).toEqual([18, 8, 16, 5, 12, 7]);
  expect(traits).toEqual([{ name: 'Keen Smell', desc: 'The ogre smells salt.' }]);
  expect(monster.abilities).toEqual([{ name: 'Club', kind: 'ACTION', description: CLUB }]);
});

test('spells and items are found below heads with dots, and with their fields in any order', () => {
  const { spells, items } = read(`#### Grey Veil
Level 2 illusion
**Range:** 60 feet
**Casting Time:** :: 1 action • Components: V, S • Duration:
1 hour
Fog rises.

#### Salt Ring
Ring • Rare • Requires attunement
by a wizard
It smells.`);
  const [{ spell }] = spells as [(typeof spells)[0]];
  const { time, range, components, duration, desc } = spell;
  expect([time, range, components, duration, desc]).toEqual([
    '1 action',
    '60 feet',
    'V, S',
    '1 hour',
    'Fog rises.',
  ]);
  expect(items[0]?.item.summary).toBe('Rare · Ring · requires attunement by a wizard');
});

test('a scan is read whose old letters, small numbers and headings were lost', () => {
  const scanned = (lines: string) => lines.replace(/^(?=.)/gm, '[g11] [f0] ');
  const story = 'The brine ogre guards the desert, and a brine ogre never sleeps. Dust falls.';
  const { creatures } = read(`${scanned(story)}

[g20] #### [u]Briue Ogre

${scanned(`Large giant, chaotic evil
AC 11
HP 68 (8d10 + 24)
Speed 40 ft.
STR DEX CON INT WIS CHA
Score 18 8 16 5 12 7
Mod +4 =1 +3 Fb +1 =2
Save +6 =1 +3 =3 +1 =2
Senses darkvision 60 ft., passive Perception 11
Languages Common, Giant
CR 3 (XP 700; PB +2)`)}

[g20] #### Accious

[g11] [f0] Club. ${CLUB}

[g30] [f0] Parry. The ogre adds 2 to its AC against one melee attack that would hit it.`);
  const { monster, problems } = creatures[0]!;
  const { str, dex, con, int, wis, cha, saves } = monster.statblock;
  expect(problems).toEqual([]);
  expect(monster.name).toBe('Brine Ogre');
  expect([str, dex, con, int, wis, cha, saves]).toEqual([18, 8, 16, 5, 12, 7, 'Str +6']);
  expect(monster.abilities.map(({ name, kind }) => [name, kind])).toEqual([
    ['Club', 'ACTION'],
    ['Parry', 'REACTION'],
  ]);
});

const VITALS = 'AC 11\nHP 68 (8d10 + 24)\nSpeed 40 ft.';
const SCORES = 'STR 18 (+4) DEX 8 (-1) CON 16 (+3) INT 5 (-3) WIS 12 (+1) CHA 7 (-2)';
const RATING = 'Challenge 3 (700 XP)';
const block = (...head: string[]) =>
  read(
    ['#### Brine Ogre', ...head, 'Languages Giant', '#### Actions', `**Club.** ${CLUB}`].join('\n'),
  ).creatures[0]!;

const TYPE = 'Large giant, chaotic evil';
test.each([
  ['STR 18/+4 | DEX 8/-1 | CON 16/+3 | INT 5/-3 | WIS 12/+1 | CHA 7/-2'],
  ['Str 18, Dex 8, Con 16, Int 5, Wis 12, Cha 7'],
  ['STR DEX CON INT WIS CHA\n+4 -1 +3 -3 +1 -2\n18 8 16 5 12 7'],
  ['STR DEX CON INT WIS CHA\n#### +4 –1 +3 –3 +1 –2\n18 8 16 5 12 7'],
  ['Strength: 18 (+4)\nDexterity: 8\nConstitution: 16\nIntelligence: 5\nWisdom: 12\nCharisma: 7'],
])('scores are read as %s', (scores) => {
  const { monster, problems } = block(TYPE, VITALS, scores, RATING);
  const { str, dex, con, int, wis, cha, speed } = monster.statblock;
  expect([str, dex, con, int, wis, cha, speed]).toEqual([18, 8, 16, 5, 12, 7, '40 ft.']);
  expect(problems).toEqual([]);
});

test('modifiers alone are no scores, and are not called checked', () => {
  const { problems } = block(TYPE, VITALS, 'STR DEX CON INT WIS CHA\n+4 -1 +3 -3 +1 -2', RATING);
  expect(problems).toEqual(['ability scores not read (STR, DEX, CON, INT, WIS, CHA)']);
});

test.each([
  [[`${TYPE}, CR 3`, VITALS, SCORES]],
  [[RATING, TYPE, VITALS, SCORES]],
  [['Large giant (chaotic evil)', VITALS, SCORES, RATING]],
  [[TYPE, 'Speed 40 ft. / HP 68 (8d10 + 24) / AC 11', SCORES, RATING]],
  [[TYPE, VITALS, SCORES, `Senses darkvision 60 ft.; ${RATING}`]],
])('a head is read in any order: %j', (head) => {
  const { monster, problems } = block(...head);
  const { creatureType, alignment, ac, hp, speed, cr, languages } = monster.statblock;
  expect([creatureType, alignment, ac, hp, speed, cr, languages]).toEqual([
    'giant',
    'chaotic evil',
    '11',
    '68',
    '40 ft.',
    '3',
    'Giant',
  ]);
  expect([monster.name, problems]).toEqual(['Brine Ogre', []]);
});

test.each([
  'Illusion • 2nd level | Ritual',
  'Level 2 • Illusion, ritual',
  'Second-level illusion (ritual)',
  'Illusion spell, 2nd level – Ritual',
])('a spell is known by %s', (head) => {
  const fields = 'Casting Time 1 action, Range 60 feet, Components V, S, Duration 1 hour';
  const { spells } = read(`#### Grey Veil\n${head}\n${fields}\nFog rises.`);
  const [{ spell, problems }] = spells as [(typeof spells)[0]];
  const { level, school, ritual, range, components, desc } = spell;
  expect([level, school, ritual, range, components, desc, problems]).toEqual([
    2,
    'Illusion',
    true,
    '60 feet',
    'V, S',
    'Fog rises.',
    [],
  ]);
});

test.each([
  'Ring | Rare | Attunement',
  'Rare magic ring (requires attunement)',
  'RING – RARE – REQUIRES ATTUNEMENT',
  'Ring: rare; requires attunement',
])('a magic item is known by %s', (head) => {
  const { items } = read(`#### Salt Ring\n${head}\nIt smells.`);
  expect(items[0]?.item.summary.toLowerCase()).toBe('rare · ring · requires attunement');
  expect(items[0]?.problems).toEqual([]);
});

test('what else stands around a stat block is no part of it, and what is missing is named', () => {
  const [{ monster, problems }] = read(`#### Brine Ogre
[f1] Large giant, chaotic evil
[f1] **Armor Class** 11
[f1] **Hit Points** 68 (8d10 + 24)
[f1] **Speed** 40 ft.
[f1] **STR** 18 DEX 8 CON 16 INT 5 WIS 12 CHA 7
[f1] ${REST.replaceAll('\n', '\n[f1] ')}
[f1] **Challenge** 3 (700 XP)

[g20] ###### Actions

[g13] [f1] **Multiattack.** The ogre makes two attacks: one with its club and one with its tusks.
[g14] [f1] **Club.** ${CLUB}

Art: Brine Ogre

[g16] [f1] A salt hag lives for nine years near old forests, and never forgets a kindness.
[g11] [f1] **Servants of Evil.** Warlords train salt hags, but they obey only while they are fed.`)
    .creatures as [ReturnType<typeof read>['creatures'][0]];
  expect(monster.abilities.map(({ name, description }) => [name, description])).toEqual([
    ['Multiattack', 'The ogre makes two attacks: one with its club and one with its tusks.'],
    ['Club', CLUB],
  ]);
  expect(problems).toEqual(['Multiattack speaks of "tusks", which was not found']);
});

test('a spell is known by "Time" and "Cast", too', () => {
  const { spells } = read(`#### Grey Veil
Level 2 illusion
**Range:** 60 feet; Time: 1 action; Components: V, S; Duration: Concentration, up
to 1 hour
Fog rises.`);
  const { time, range, duration, desc } = spells[0]!.spell;
  expect([time, range, duration, desc]).toEqual([
    '1 action',
    '60 feet',
    'Concentration, up to 1 hour',
    'Fog rises.',
  ]);
});

test.each([
  ['Vulnerable', 'Resists', 'Immune', 'Conditions Immune'],
  ['Vulnerable:', 'Resist:', 'Immune:', 'Condition Immunities'],
])('short labels, and experience on a line of its own: %s', (...labels) => {
  const [vulnerable, resists, immune, conditions] = labels;
  const block = (more: string) => `#### Brine Ogre
Large giant, chaotic evil
**CR** 3
**Armor Class** 11
**Hit Points** 68 (8d10 + 24)
**Speed** 40 ft., swim 20 ft.${more}
**STR DEX CON INT WIS CHA**
18 (+4) 8 (−1) 16 (+3) 5 (−3) 12 (+1) 7 (−2)
${vulnerable} fire
${resists} cold
${immune} poison
${conditions} poisoned, prone
${REST}
XP 700; PB +2
###### Actions
**Club.** ${CLUB}`;
  const { monster, problems } = read(block('')).creatures[0]!;
  expect(problems).toEqual([]);
  expect(monster.statblock).toMatchObject({
    speed: '40 ft., swim 20 ft.',
    vulnerabilities: 'fire',
    resistances: 'cold',
    immunities: 'poison',
    conditionImmunities: 'poisoned, prone',
    cr: '3',
  });
  expect(read(block(' Warded silver')).creatures[0]!.problems).toEqual([
    'other words stand behind the speed',
  ]);
});

test('a trait that says nothing of the game stays among the others, and a short end of a word in its text', () => {
  const story = Array.from(
    { length: 9 },
    (_, at) => `[g11] [f1] **House ${at}.** The tide took it at dawn.`,
  );
  const { monster, problems } = read(`${story.join('\n')}

#### Zhur

[g13] [f2] Large giant, chaotic evil
[g11] [f2] **Armor Class** 11
[g11] [f2] **Hit Points** 68 (8d10 + 24)
[g11] [f2] **Speed** 40 ft.
[g11] [f2] **STR DEX CON INT WIS CHA**
[g11] [f2] 18 (+4) 8 (−1) 16 (+3) 5 (−3) 12 (+1) 7 (−2)
[g11] [f2] **Senses** passive Perception 11
[g11] [f2] **Languages** Common, Giant
[g11] [f2] **Challenge** 3 (700 XP)

[g19] ###### Traits

[g15] [f2] **Silence.** Zhur makes no sound when it moves, on any
[g10] [f2] ground.
[g14] [f2] **Unusual Nature.** Zhur doesn’t require air or thaumatur-
[g10] [f2] **gy**
[g10] [f2] or sleep.
[g14] [f2] **Keen Smell.** Zhur has advantage on checks that rely on smell.

[g20] ###### Actions

[g15] [f2] **Club.** ${CLUB}`).creatures[0]!;
  expect(problems).toEqual([]);
  expect(monster.statblock.traits).toMatchObject([
    { name: 'Silence' },
    { name: 'Unusual Nature', desc: "Zhur doesn't require air or thaumaturgy or sleep." },
    { name: 'Keen Smell' },
  ]);
});
