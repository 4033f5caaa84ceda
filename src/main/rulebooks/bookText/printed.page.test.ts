import { mkdtempSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Block } from '@shared/notes/blocks';
import { aBook, type Printing } from '@tests/press/aBook';
import {
  creatureBlocks,
  itemBlocks,
  type Layout,
  plain,
  printedCreatures,
  printedItems,
  printedSpells,
  provenSaves,
  spellBlocks,
  story,
} from '@tests/press/entries';
import { expect, test } from 'vitest';
import { readBookFile } from './bookFile';
import { readBookText } from './readBookText';

const BOXED =
  'section { columns: 2; } h2 { font-size: 14pt } h3 { font-size: 11pt } table { font-size: 7pt }';

async function read(bytes: Buffer, name: string) {
  const file = join(mkdtempSync(join(tmpdir(), 'cv-press-')), name);
  writeFileSync(file, bytes);
  return readBookText((await readBookFile(file)).parts, 'Ilmar');
}

/** A typesetter has other quotes and minus signs than a typist. */
const typed = (text: string) => plain(text.replace(/[’‘]/g, "'").replaceAll('−', '-'));

test.each<[Layout, Printing]>([
  ['older', { css: BOXED }],
  ['newer', { css: BOXED, head: 'Tides of Ilmar #' }],
  ['newer', {}],
])('the creatures of a book in the %s layout are read whole', async (layout, printing) => {
  const creatures = printedCreatures();
  const pages = creatures.map((creature, at): Block[] => [
    ...(at % 3 === 0 ? [story(at)] : []),
    ...creatureBlocks(creature, layout),
    ...(at % 2 === 0 ? [story(at), story(at + 1)] : []),
  ]);
  const book = await aBook([pages.flat()]).pdf(printing);
  const found = new Map(
    (await read(book, 'Ilmar.pdf')).creatures.map((one) => [one.monster.name, one]),
  );
  const wrongFigures: string[] = [];
  let whole = 0;
  for (const { name, statblock, actions } of creatures) {
    const one = found.get(typed(name));
    if (!one || one.problems.length > 0) continue;
    const { traits, languages, ...figures } = one.monster.statblock;
    const initiative = layout === 'newer' ? statblock.initiative : ''; // older books print none
    const printed = { ...statblock, saves: provenSaves(statblock), initiative };
    for (const [key, value] of Object.entries(figures)) {
      const own = typed(String(printed[key as keyof typeof figures]));
      if (own !== String(value)) wrongFigures.push(`${name}: ${key} ${value}, not ${own}`);
    }
    const told = [
      ...traits.map((trait) => `${trait.name}. ${trait.desc}`),
      ...one.monster.abilities.map((ability) => `${ability.name}. ${ability.description}`),
    ];
    const own = [...statblock.traits, ...actions].map((ability) =>
      typed(`${ability.name}. ${ability.desc}`),
    );
    if (told.toSorted().join('\n') === own.toSorted().join('\n')) whole++;
  }
  expect(wrongFigures).toEqual([]);
  expect(whole / creatures.length).toBeGreaterThan(0.95);
});

test('the same entries as PDF, Word and Markdown are the same list', async () => {
  const entries = [
    ...printedCreatures()
      .slice(40, 50)
      .flatMap((creature) => creatureBlocks(creature, 'older')),
    ...printedSpells().slice(40, 45).flatMap(spellBlocks),
    ...printedItems().slice(40, 45).flatMap(itemBlocks),
  ];
  const book = aBook([entries]);
  const [pdf, word, markdown] = [
    await read(await book.pdf(), 'Ilmar.pdf'),
    await read(book.word(), 'Ilmar.docx'),
    await read(book.markdown(), 'Ilmar.md'),
  ].map(({ creatures, spells, items }) => ({
    creatures: creatures.map(({ monster, problems }) => [{ ...monster, source: '' }, problems]),
    spells: spells.map(({ spell, problems }) => [spell, problems]),
    items: items.map(({ item, problems }) => [{ ...item, source: '' }, problems]),
  }));
  expect(pdf!.creatures).toHaveLength(10);
  expect([pdf!.spells.length, pdf!.items.length]).toEqual([5, 5]);
  expect(word).toEqual(pdf);
  expect(markdown).toEqual(pdf);
});
