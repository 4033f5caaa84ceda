import { expect, test } from 'vitest';
import { builtInTables } from './builtInTables';
import { entryLabel, explainEntry, hitIndices, shortEntry, tablesCalled } from './entryTexts';
import { type ExplainData, explainRoll } from './explainRoll';
import { findTable } from './findTable';
import { pickMonster, rollQuickCard } from './quickCards';
import { rollTable, type TableNode } from './roll';
import { copyRoll, resultTitle, roll20ChatText } from './rollCopies';
import { parsePuzzle } from './rollPuzzle';

const tableOf = (id: string) => findTable(id)!;
const aResult = (text: string): TableNode => ({ id: 'x', idx: 0, num: 1, segs: [text] });
const data: ExplainData = {
  items: new Map([
    ['Potion of Healing', { key: 'potion', text: 'Drink it.' }],
    ['flame tongue ', { key: 'flame', text: 'It burns.' }],
  ]),
  spells: new Map([['Light', { key: 'light', head: 'Cantrip Evocation.', text: 'It shines.' }]]),
  creatures: [
    { name: 'Spider', about: 'Eight legs.', sub: 'Tiny beast, CR 0.' },
    { name: 'Giant Spider', about: 'Eight long legs.', sub: 'Large beast, CR 1.' },
    { name: 'Wolf', about: 'It howls.', sub: '' },
  ],
};

test.each([
  ['{coins-low} and {trinket}', 'coins and a trinket'],
  ['{weapon} +1', 'any weapon +1'],
  ['Demon {armour}', 'Demon (any armour)'],
  ['Weapon of Warning ({weapon})', 'Weapon of Warning (any weapon)'],
  ['{2d8*10} gp and {3d6} pp', '2d8×10 gp and 3d6 pp'],
  ['two {art-object}', 'two × art object'],
  ['Weather turns: {weather}', 'Weather turns (Weather)'],
  ['A random encounter: {region}', 'A random encounter: the region’s encounters'],
  ['{nothing}', '{nothing}'],
])('the entry %j reads %j', (entry, text) => {
  expect(explainEntry(entry)).toBe(text);
});

test('entries are shortened and numbered; a result tells which of them it holds', () => {
  expect(shortEntry('First line\nsecond')).toBe('First line …');
  expect(shortEntry(`Title. ${'word '.repeat(30)}`)).toBe('Title');
  const ranged = { ...tableOf('weather'), ranged: [[1, 4] as [number, number]], die: 4 };
  expect(entryLabel(ranged, 0)).toBe('1–4');
  expect(tablesCalled(tableOf('npc')).slice(0, 5)).toEqual([
    'first',
    'last',
    'species',
    'job',
    'quirk',
  ]);
  expect(
    hitIndices(
      rollTable(tableOf('shop'), [], () => 0),
      'shop-stock',
    ),
  ).toEqual([0, 1, 2]);
});

test('every puzzle and strange thing is taken apart into what it was made of', () => {
  for (const id of ['puzzle', 'mystery']) {
    for (const entry of builtInTables().get(id)!.entries) {
      const puzzle = parsePuzzle(aResult(entry))!;
      expect(puzzle.groups.length, entry).toBeGreaterThanOrEqual(4);
      expect(
        puzzle.groups.every(({ skill }) => skill),
        entry,
      ).toBe(true);
      expect(entry.match(/DC \d+\+?: /g)).toHaveLength(
        puzzle.groups.flatMap((group) => group.lines).length,
      );
    }
  }
});

test('what a result names is explained, longer names first', () => {
  const names = (id: string, text: string) =>
    explainRoll(tableOf(id), aResult(text), data).map(({ name }) => name);
  expect(names('enc-forest', '1d4 giant spiders and two wolves')).toEqual(['Giant Spider', 'Wolf']);
  expect(names('npc', 'a wolf')).toEqual([]);
  expect(names('loot-low', 'a Flame Tongue longsword, Potion of Healing')).toEqual([
    'Potion of Healing',
    'Flame tongue',
  ]);
  expect(names('loot-low', 'Spell Scroll of Light (cantrip, common), Potion of Healing')).toEqual([
    'Light',
  ]);
});

test('a quick card is whole, and a monster suits the party', () => {
  const tavern = rollQuickCard('tavern', []);
  expect(tavern).toMatchObject({ type: 'BUILDING', attributes: { building_kind: 'tavern' } });
  expect(tavern.attributes.summary.startsWith(tavern.name)).toBe(true);
  const creatures = [0, 1, 5, 12].map((crNum) => ({ crNum }));
  expect(pickMonster(creatures, 5, () => 0.99)).toEqual({ crNum: 5 });
  expect(pickMonster(creatures, 5, () => 0)).toEqual({ crNum: 1 });
  expect(pickMonster([], 5)).toBeUndefined();
});

test('copies of a result hold no markup of its own', () => {
  const forest = tableOf('enc-forest');
  const copy = copyRoll(forest, aResult('a <b>wolf</b>\n& a moon'), data);
  expect(copy.plain).toBe('A <b>wolf</b>\n& a moon\n\n- Wolf: It howls.');
  expect(copy.html).toBe(
    '<p>A &lt;b&gt;wolf&lt;/b&gt;<br>&amp; a moon</p><ul><li><b>Wolf</b> It howls.</li></ul>',
  );
  expect(roll20ChatText(forest, aResult('a }} wolf\nhowls'), data)).toBe(
    '/w gm &{template:default} {{name=Forest encounters}} {{Rolled=A  wolf howls}} {{Wolf=It howls.}}',
  );
});

test.each([
  ['a silver bell, cracked (5 gp)', 'A silver bell'],
  ['', 'Roll'],
  [tableOf('puzzle').entries[0]!, parsePuzzle(aResult(tableOf('puzzle').entries[0]!))!.name],
])('the title of %j', (text, title) => {
  expect(resultTitle(aResult(text))).toBe(title);
});
