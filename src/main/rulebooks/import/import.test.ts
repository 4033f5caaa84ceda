import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';
import { call } from '@main/shell/dispatcher';
import type { EntryTicks, ImportListEntry } from '@shared/rulebooks/importRequests';
import { openTestCampaign, testFolder } from '@tests/campaign';
import { jobsOver, openTestCore } from '@tests/jobs';
import { expect, onTestFinished, test, vi } from 'vitest';
import { booksInUse, shareBooks } from '../books/shareBooks';
import { allSrdMonsters, openBooks } from '../srdView';
import { lookAtJson } from './jsonFiles';

/** Asks a core with a new campaign, whose lists take in the books that are imported. */
function openImport() {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const campaign = openTestCampaign();
  const { core } = openTestCore(campaign);
  const { list } = openBooks;
  openBooks.list = () => booksInUse(core);
  onTestFinished(async () => {
    openBooks.list = list;
    await core.books.written();
  });
  const ask = async (channel: string, input?: unknown) => {
    const answer = await call(core, `homebrew:${channel}`, input, '');
    if (!answer.ok) throw new Error(answer.error);
    return answer.value;
  };
  const read = async (data: unknown, name = 'salt.json') => {
    const file = join(testFolder(), name);
    const text = JSON.stringify(data);
    writeFileSync(file, name.endsWith('gz') ? gzipSync(text) : text);
    core.bookImport.chosen = [file];
    await ask('read', { paths: [file] });
    await jobsOver(core);
    return core.bookImport.list().at(-1)!;
  };
  return { campaign, core, ask, read };
}

const all = ({ monsters, items, spells, rules }: ImportListEntry): EntryTicks => {
  const places = (list: unknown[]) => list.map((_, at) => at);
  return {
    monsters: places(monsters),
    items: places(items),
    spells: places(spells),
    rules: places(rules),
  };
};

test('an entry with a value that can’t be read costs itself alone, and is named', async () => {
  const { read } = openImport();
  const odd = { toString: 1, valueOf: 1 };
  const sound = { name: 'Salt Ward', level: 3, entries: ['It burns.'] };
  const homebrew = await read({
    spell: [{ ...sound, name: 'Salt Storm', level: odd }, sound],
    class: [{ name: 'Tidewarden' }],
    classFeature: [1, odd].map((level) => ({ className: 'Tidewarden', level })),
  });
  expect(homebrew.spells).toMatchObject([{ name: 'Salt Ward' }]);
  expect(homebrew.warnings.join()).toContain('can’t be read: Salt Storm and Tidewarden');

  const creature = (name: string, STR: unknown) => ({
    name,
    properties: { Category: 'Monsters', STR },
  });
  const bought = await read([creature('Crab', 12), creature('Gull', odd)]);
  expect(bought.monsters).toMatchObject([{ name: 'Crab' }]);
  expect(bought.warnings[0]).toContain('can’t be read: Gull');
});

test.each([
  ['a.json', '{"monster":[', 'it isn’t whole JSON'],
  ['a.json.gz', '{"monster":[]}', 'it isn’t whole JSON'],
  ['a.json', '["some", "words"]', 'nothing in it for Corvane'],
  ['a.json', '{"subclass":[]}', 'nothing in it for Corvane'],
  ['a.json', '\uFEFF{"species":[]}', null],
])('%s with %s', async (name, text, error) => {
  const file = join(testFolder(), name);
  writeFileSync(file, text);
  const look = await lookAtJson(file);
  if (error) expect(look.error).toContain(error);
  else expect(look).toEqual({ about: '5etools homebrew, read free', error });
});

test('a bought list says how many of its creatures are only names', async () => {
  const { read, ask } = openImport();
  const entry = (at: number) => ({
    name: `Crab ${at}`,
    book: at % 2 ? 'Salt' : 'Bone',
    properties: {
      Category: 'Monsters',
      'Challenge Rating': 1,
      ...(at < 50 && { AC: 12, HP: 9, STR: 1, DEX: 1, CON: 1, INT: 1, WIS: 1, CHA: 1 }),
    },
  });
  const list = Array.from({ length: 1200 }, (_, at) => entry(at));
  const file = await read(list, 'bought.json.gz');
  expect(file).toMatchObject({ file: 'bought.json', name: 'bought', skipped: 0 });
  expect(file.monsters[1]).toEqual({
    name: 'Crab 1',
    group: 'Salt',
    about: 'AC 12 · HP 9 · CR 1 · Salt',
  });
  expect(file.monsters[50]?.about).toBe('CR 1 · Bone · no stat block');
  expect(file.warnings).toEqual([expect.stringMatching(/^1,150 of 1,200 creatures have no/)]);

  await ask('import', { files: [{ token: file.token, ticks: all(file) }] });
  const crabs = allSrdMonsters().filter(({ name }) => name.startsWith('Crab '));
  expect(crabs.filter(({ bare }) => bare)).toHaveLength(1150);
});

test('where a name is taken, only what is wanted takes its place', async () => {
  const { campaign, core, ask, read } = openImport();
  const place = { boardId: campaign.globalBoard().id, position: { x: 0, y: 0 } };
  const card = campaign.createEntity({ ...place, type: 'MONSTER', name: 'Salt Imp' });
  campaign.setEntityStatus(card.id, 'stashed');
  const rule = { name: 'Tide', entries: ['It turns.'] };
  const file = await read({
    monster: ['ghoul', 'Salt Imp', 'Zombie', 'Crab King'].map((name) => ({
      name,
      hp: { average: 7 },
    })),
    spell: [{ name: 'Fireball' }],
    variantrule: [rule, rule],
  });
  const input = { files: [{ token: file.token, ticks: { ...all(file), rules: [0, 1] } }] };
  await ask('import', input);
  expect(await ask('importing')).toMatchObject({
    step: 'names',
    taken: [
      { kind: 'monsters', index: 0, matches: ['creature in the rules'], cardId: null },
      { index: 1, matches: ['card in this campaign (in the Library)'], cardId: card.id },
      { index: 2, name: 'Zombie' },
      { kind: 'spells', index: 0, matches: ['spell in the rules'] },
    ],
  });

  await ask('settleNames', { useNew: [0, 1] });
  expect(await ask('importing')).toEqual({
    step: 'done',
    imported: { monsters: 3, items: 0, spells: 0, rules: 2, cards: 1 },
  });
  const [book] = core.books.all();
  expect(book).toMatchObject({ name: 'salt', file: 'salt.json', prefer: ['ghoul'] });
  expect(book!.hb.monsters.map(({ name }) => name)).toEqual(['ghoul', 'Salt Imp', 'Crab King']);
  expect(book!.hb.rules.map(({ id }) => id)).toEqual([
    'hb/variant-rules/tide',
    'hb/variant-rules/tide-2',
  ]);
  expect(campaign.entityRow(card.id).attributes).toMatchObject({ statblock: { hp: '7' } });
  expect(allSrdMonsters().filter(({ name }) => /^ghoul$/i.test(name))).toMatchObject([
    { book: 'salt' },
  ]);
  expect(campaign.log.state().undoLabel).toBe('Imported the homebrew salt');
  await expect(ask('import', input)).rejects.toThrow('Read the file again');
});

test('a book is there once for all campaigns, as often as its import is undone and done again', async () => {
  const { campaign, core, ask, read } = openImport();
  shareBooks(core, campaign);
  const data = { monster: [{ name: 'Crab King' }, { name: 'Crab Queen' }] };
  const importAgain = async () => {
    const file = await read(data);
    await ask('import', { files: [{ token: file.token, ticks: all(file) }] });
  };
  /** What a campaign has that is opened now. */
  const inOthers = () => {
    const other = openTestCampaign();
    shareBooks(core, other);
    return other.homebrewPacks().map(({ name }) => name);
  };
  const history = (way: 'undo' | 'redo') => call(core, `history:${way}`, undefined, '');
  await importAgain();
  await history('undo');
  expect(inOthers()).toEqual([]);
  await importAgain();
  expect(inOthers()).toEqual(['salt']);

  // Once more, with what is there already: nothing comes of it.
  await importAgain();
  await ask('settleNames', { useNew: [] });
  expect([core.books.all().length, campaign.homebrewPacks().length]).toEqual([1, 1]);
  await importAgain();
  await ask('settleNames', { useNew: [0, 1] });
  expect([core.books.all().length, campaign.homebrewPacks().length]).toEqual([1, 1]);
  expect(allSrdMonsters().filter(({ name }) => name.startsWith('Crab '))).toHaveLength(2);

  const { id } = core.books.all()[0]!;
  await ask('rename', { id, name: 'Crabs' });
  await ask('setStatus', { id, status: 'defunct' });
  expect(inOthers()).toEqual([]);
  await history('undo');
  expect(inOthers()).toEqual(['Crabs']);
  await history('undo');
  expect(inOthers()).toEqual(['salt']);
});

test('who undoes an import and ticks less gives no campaign the same creature twice', async () => {
  const { core, ask, read } = openImport();
  const other = openTestCampaign();
  const importIt = async (monsters: number[]) => {
    const file = await read({ monster: [{ name: 'Crab King' }, { name: 'Crab Queen' }] });
    await ask('import', { files: [{ token: file.token, ticks: { ...all(file), monsters } }] });
    shareBooks(core, other);
  };
  await importIt([0, 1]);
  await call(core, 'history:undo', undefined, '');
  await importIt([1]);
  expect(other.homebrewPacks()).toMatchObject([{ monsters: 2 }]);
});

test.each([
  ['stays', [], 'fiend'],
  ['gives way', [0], 'fey'],
])(
  'two files that are imported together share no name unasked: the first %s',
  async (_, useNew, type) => {
    const { ask, read } = openImport();
    const imp = (kind: string) => ({ name: 'Tide Imp', type: kind });
    const first = await read({ monster: [imp('fiend'), { name: 'Crab King' }] }, 'first.json');
    const second = await read({ monster: [imp('fey'), { name: 'Gull' }] }, 'second.json');
    const files = [first, second].map((file) => ({ token: file.token, ticks: all(file) }));
    const imps = () =>
      allSrdMonsters().flatMap(({ name, type }) => (name === 'Tide Imp' ? type : []));

    await ask('import', { files });
    const matches = ['first (imported with it)'];
    const taken = [{ token: second.token, name: 'Tide Imp', matches }];
    expect(await ask('importing')).toMatchObject({ step: 'names', taken });
    await ask('settleNames', { useNew });
    expect(await ask('importing')).toMatchObject({ step: 'done', imported: { monsters: 3 } });
    expect(imps()).toEqual([type]);
  },
);

test('after a failure the file is still there to be imported', async () => {
  const { campaign, core, ask, read } = openImport();
  const file = await read({ monster: [{ name: 'Crab King' }] });
  const input = { files: [{ token: file.token, ticks: all(file) }] };
  const failing = vi.spyOn(campaign, 'importHomebrew').mockImplementationOnce(() => {
    throw new Error('The disk is full');
  });
  await expect(ask('import', input)).rejects.toThrow('The disk is full');
  expect(core.books.all()).toEqual([]);
  await ask('import', input);
  expect(failing).toHaveBeenCalledTimes(2);
  expect([core.books.all().length, core.bookImport.list().length]).toEqual([1, 0]);
  await expect(ask('read', { paths: ['/etc/passwd'] })).rejects.toThrow('Choose the files again.');
});
