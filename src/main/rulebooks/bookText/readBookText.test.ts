import { expect, test } from 'vitest';
import { readBookText } from './readBookText';

const BLOCK = `Brine Ogre
Large Giant, Chaotic Evil
AC 11 Initiative -1 (9)
HP 68 (8d10 + 24)
Speed 40 ft.
MOD SAVE MOD SAVE MOD SAVE
Str 18 +4 +4 Dex 8 -1 -1 Con 16 +3 +3
Int 5 -3 -3 Wis 12 +1 +1 Cha 7 -2 -2
Senses Darkvision 60 ft.; Passive Perception 11
Languages Common, Giant
CR 3 (XP 700; PB +2)
Actions
Club. Melee Attack Roll: +6, reach 5 ft. Hit: 8 (1d8 + 4) Bludgeoning damage.`;

const read = (text: string) => readBookText([{ locator: 'page 1', text }], 'Tides');
const readOgre = (...changes: [from: string, to: string][]) => {
  let text = BLOCK;
  for (const [from, to] of changes) {
    expect(text).toContain(from);
    text = text.replace(from, to);
  }
  return read(text).creatures[0]!;
};

test('the arithmetic mends four misprints', () => {
  const { monster, problems, fixed } = readOgre(
    ['CR 3', 'CR 8'],
    ['Str 18', 'Str 13'],
    ['Perception 11', 'Perception 17'],
    ['8 (1d8', '3 (1d8'],
  );
  const { cr, str, senses } = monster.statblock;
  expect({ cr, str, senses }).toEqual({
    cr: '3',
    str: 18,
    senses: 'Darkvision 60 ft.; Passive Perception 11',
  });
  expect(monster.abilities[0]!.description).toContain('Hit: 8 (1d8 + 4)');
  expect(fixed).toHaveLength(4);
  expect(problems).toEqual([]);
});

test.each<[what: string, changes: [string, string][], problems: string[]]>([
  [
    'a bonus that could be three others',
    [
      ['Initiative -1 (9)', 'Initiative +8 (18)'],
      ['Dex 8 -1 -1', 'Dex 10 +0 +0'],
      ['CR 3 (XP 700; PB +2)', 'CR 5 (XP 1,800; PB +3)'],
    ],
    ['Initiative +8 does not fit (DEX +0, PB +3)'],
  ],
  ['hit points', [['HP 68', 'HP 70']], ['HP 70 does not fit 8d10 + 24']],
  ['a fraction', [['CR 3', 'CR 1/2']], ['CR 1/2 does not fit XP 700']],
  [
    'an attack without its ability',
    [['Roll: +6', 'Roll: +9']],
    ['Club: +9 to hit does not fit (PB +2)'],
  ],
  ['letters for digits', [['1d8', 'ld8']], ['the text has scanning errors (letters for digits)']],
  ['half a sentence', [['Bludgeoning damage.', 'and the']], ['its text breaks off']],
  [
    'a name that is none',
    [['Brine Ogre', 'the salt road,']],
    ['"the salt road," may not be its name'],
  ],
  ['no action', [[/Actions[\s\S]*/.exec(BLOCK)![0], '']], ['no actions found']],
])('%s is not called checked', (_, changes, problems) => {
  expect(readOgre(...changes).problems).toEqual(problems);
});

test.each([
  ['Str 18 +4 44 Dex 8 1 -1 Con 16 +3 +3', '[f2] It 5 3 [f2] 3 Wis 12 +1 +1 Cha 7 -2 2'],
  ['STR DEX CON INT CHA', '18 (+4) 8(1) 16(4+3) 5(-3 12 (+1) [f2] 7(2)'],
])('scores whose signs were lost on a scanner are read: %s', (...rows) => {
  const { monster, problems } = readOgre(
    ['Str 18 +4 +4 Dex 8 -1 -1 Con 16 +3 +3', rows[0]!],
    ['Int 5 -3 -3 Wis 12 +1 +1 Cha 7 -2 -2', rows[1]!],
  );
  const { str, dex, con, int, wis, cha } = monster.statblock;
  expect([str, dex, con, int, wis, cha]).toEqual([18, 8, 16, 5, 12, 7]);
  expect(problems).toEqual([]);
});

test.each([
  ['a colon', 'Keen Smell: ', 'Club (1/Day): '],
  ['a dash', 'Keen Smell — ', 'Club (1/Day) — '],
  ['bold letters', '**Keen Smell** ', '**Club (1/Day)** '],
])('the names of some books end with %s', (_, trait, action) => {
  const { monster, problems } = readOgre(
    ['Actions\nClub. ', `Traits\n${trait}It smells salt.\nActions\n${action}`],
    ['Hit: 8', '\nHit: 8'],
  );
  expect(monster.statblock.traits).toEqual([{ name: 'Keen Smell', desc: 'It smells salt.' }]);
  expect(monster.abilities.map(({ name }) => name)).toEqual(['Club (1/Day)']);
  expect(problems).toEqual([]);
});

test('a story may stand between the name and the figures, and behind the last action', () => {
  const stories = [
    "The brine ogre's barrels are never empty.",
    '**Old Salt.** The ogre has been paid in salt since the war, and keeps the change.',
  ];
  const own = '**Going, Going (1/Day).** The ogre sells one object that it can see.';
  const text = [
    '## Brine Ogre',
    'It takes only one. It is always the one that matters.',
    BLOCK.replace('Brine Ogre\n', '').replace('Club.', '**Club.**'),
    own,
    ...stories,
  ];
  const { creatures, rest } = read(text.join('\n\n'));
  const [{ monster, problems }] = creatures as [(typeof creatures)[0]];
  expect([monster.name, problems]).toEqual(['Brine Ogre', []]);
  expect(monster.abilities.map(({ name }) => name)).toEqual(['Club', 'Going, Going (1/Day)']);
  expect(monster.abilities[1]!.description).toMatch(/see\.$/);
  expect(rest[0]).toMatch(/^It takes only one[\s\S]*barrels[\s\S]*change\.$/);
});

test('spells and items are known by heads in any order', () => {
  const fields = 'Casting Time: 1 action\nRange: 60 feet\nComponents: V\nDuration: 1 hour';
  const heads = ['2nd-level illusion', 'Level 2 Illusion', 'Illusion (2nd level)'];
  const { spells } = read(heads.map((head) => `Grey Veil\n${head}\n${fields}\nFog.`).join('\n\n'));
  expect(spells.map(({ spell }) => [spell.level, spell.school])).toEqual(
    heads.map(() => [2, 'Illusion']),
  );
  const kinds = ['Ring, very rare', 'Very rare ring', 'Ring (very rare)'];
  const { items } = read(kinds.map((kind) => `Salt Ring\n${kind}\nIt smells.`).join('\n\n'));
  expect(items.map(({ item }) => item.summary.toLowerCase())).toEqual(
    kinds.map(() => 'very rare · ring'),
  );
});

const MASK = `Mask of Salt
Wondrous item, rare

It smells of the sea. When you shake it, roll on the table below.

d4 Effect
1 You sneeze
2 Your hat turns
white
3 A bell rings
4 Nothing happens, loudly`;

test.each([
  ['a box', 'Running the Mask\nLet the players find it early, and let somebody else want it back.'],
  ['a table of rumours', 'Rumours in Ilmar\nd4 Rumour\n1 The lamp is out\n2 The bell is gone'],
  ['a person', '**Old Benneck** owns the ferry, and knows more than he tells.'],
])('an item ends with its table, and before %s', (_, text) => {
  const [plain, withTable] = [MASK.replace(/ When[\s\S]*/, ''), MASK].map(
    (item) => read(`${item}\n\n${text}`).items[0]!,
  );
  expect(plain!.item.description).toBe('It smells of the sea.');
  expect(withTable!.item.description).toMatch(text.startsWith('R') ? /loudly/ : /loudly$/);
  expect([plain!.problems, withTable!.problems]).toEqual([[], []]);
});

test.each([
  ['[f0] STR DEX CON INT ‘WIS CHA', '[f0] 18(#4) 8 (=1) 16 (+8) 5(-3 1nu(0) 7(-2)'],
  ['[f0] STR 18 (+4) DEX 8 (=1) CON 16 (+8) INT 5', '[f0] (—3) WIS 1nu(0) CHA 7 (-2)'],
])('what a recogniser makes of small numbers is read by what can stand there: %s', (...rows) => {
  const older = rows.join('\n');
  const scanned = BLOCK.replace(/^(?!MOD|Str|Int)/gm, '[f0] ')
    .replace(/MOD[\s\S]*-2 -2/, older)
    .replace('AC 11', 'AC11')
    .replace('Perception 11', 'Perception 10')
    .replace('8 (1d8 + 4) Bludgeoning', '8 (148 + 4) Bludgeoning damage plus 3 (ide) Fire');
  const { monster, problems } = read(scanned).creatures[0]!;
  const { str, dex, con, int, wis, cha } = monster.statblock;
  expect([str, dex, con, int, wis, cha]).toEqual([18, 8, 16, 5, 11, 7]);
  expect(monster.abilities[0]!.description).toContain(
    '8 (1d8 + 4) Bludgeoning damage plus 3 (1d6)',
  );
  expect(problems).toEqual([]);
  const unclear = read(scanned.replace('1nu(0)', '')).creatures[0]!;

  expect(unclear.problems[0]).toMatch(/^ability scores not read \(.*WIS/);
});

test('a line of 100,000 digits takes no time', () => {
  const digits = '1'.repeat(100_000);
  const start = performance.now();
  read([digits, `AC ${digits}`, `Small ${digits}`, `${digits} (`, BLOCK].join('\n'));
  expect(performance.now() - start).toBeLessThan(500);
});

test('what a spell does from a bigger slot is told without its label', () => {
  const text = `Marsh Lantern
1st-level evocation
Casting Time: 1 action
Range: 60 feet
Components: V, S
Duration: 1 hour
A pale light shows the way.
At Higher Levels. The duration doubles.`;
  expect(read(text).spells.map(({ spell }) => [spell.desc, spell.higher])).toEqual([
    ['A pale light shows the way.', 'The duration doubles.'],
  ]);
});

test('a section is no end of a sentence, nor a story of the creature one of its actions', () => {
  const read = (behind: string) =>
    readOgre(['Bludgeoning damage.', `Bludgeoning damage.\n${behind}`]);
  const gaze = read("Gaze. One creature that the ogre sees is afraid and can't take\nReactions.");
  expect(gaze.problems).toEqual([]);
  expect(gaze.monster.abilities.at(-1)).toMatchObject({
    kind: 'ACTION',
    description: expect.stringMatching(/take Reactions\.$/),
  });
  const { problems } = read(
    '\nThe ogre moves its bed 30 feet closer to the river when the ferry is late.',
  );
  expect(problems).toEqual(['a story may stand behind its last action']);
});

const PEARL = `### Pearl of Tides
Wondrous item, rare

You breathe water while you hold this pearl.`;

test.each([
  ['a story without a heading', 'The ferry at Hask has never once been late.', /^a story may/],
  ['an entry whose name was lost', 'ring_ 0f\nRing, rare\n\nIt glows.', /^another entry/],
  ['a second paragraph of its own', 'The pearl is cold. Whoever fishes it up is wet.', undefined],
])('behind an item stands %s', (_, text, problem) => {
  const { problems } = read(`${PEARL}\n\n${text}`).items[0]!;
  expect(problems).toEqual(problem ? [expect.stringMatching(problem)] : []);
});
