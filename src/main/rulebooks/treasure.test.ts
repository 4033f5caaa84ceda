import { builtInTables } from '@shared/combat/rollTables/builtInTables';
import { type ExplainData, explainRoll } from '@shared/combat/rollTables/explainRoll';
import { explainedItems, explainedSpells } from '@shared/combat/rollTables/openings';
import { resultText, rollTable } from '@shared/combat/rollTables/roll';
import { expect, test } from 'vitest';
import { srdItems, srdMonsters, srdSpells } from './srdTables';

test('every magic item and every scroll that can be rolled is explained', () => {
  const items = explainedItems(srdItems());
  const data: ExplainData = { items, spells: explainedSpells(srdSpells()), creatures: [] };
  const magic = ['common', 'uncommon', 'rare', 'very-rare', 'legendary'].map(
    (one) => `magic-${one}`,
  );
  const silent = [...magic, 'spell-scroll'].flatMap((id) => {
    const table = builtInTables().get(id)!;
    return table.entries.flatMap((entry) => {
      const node = rollTable({ ...table, entries: [entry] });
      return explainRoll(table, node, data).length > 0 ? [] : [resultText(node)];
    });
  });
  expect(silent).toEqual([]);
  const texts = [...items.values()].map(({ text }) => text);
  expect(texts.filter((text) => text.length < 10 || text.length > 320)).toEqual([]);
  expect(texts.filter((text) => /\b(?:table|rolls?|list(?:ed)?) below\b/.test(text))).toEqual([]);
  const hidden = srdItems()
    .filter(({ name, desc }) => desc.includes('is cursed') && items.has(name))
    .filter(({ name }) => !items.get(name)!.text.includes('It is cursed:'));
  expect(hidden.map(({ name }) => name)).toEqual([]);
  expect(items.get('Potion of Healing (greater)')?.text).toContain('4d4 + 4');
});

test('whoever can be met is in the rules by that name, so there is a stat block to open', () => {
  const creatures = srdMonsters().map(({ name }) => ({ name, about: '', sub: '' }));
  const data: ExplainData = { items: new Map(), spells: new Map(), creatures };
  const tables = [...builtInTables().values()].filter(
    ({ id }) => id.startsWith('enc-') && id !== 'enc-nonfight',
  );
  const unknown = tables.flatMap((table) =>
    table.entries.filter((entry) => {
      const node = { id: table.id, idx: 0, num: 1, segs: [entry] };
      return explainRoll(table, node, data).length === 0;
    }),
  );
  expect(unknown).toEqual([
    'a burning house with a face at the top window',
    'a lost child who knows exactly where your inn is',
    'a drain cover that lifts, and a hand that leaves a coin for milk',
  ]);
});
