import { truncateSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { call } from '@main/shell/dispatcher';
import type { ReadPlan } from '@shared/rulebooks/bookReads';
import { openTestCampaign, testFolder } from '@tests/campaign';
import { jobsOver, openTestCore } from '@tests/jobs';
import { aPdf } from '@tests/pdf';
import { picturesOf } from '@tests/press/aScan';
import { expect, test, vi } from 'vitest';
import { lookInto } from '../import/chooseFiles';

const BOOK = `# Tides

## Pearl of Tides
*Wondrous item, rare (requires attunement by a druid)*

This pearl lets you breathe water for as long as you hold it in your mouth.

## Shell of Nothing
*Wondrous item, common*

## Story
${'The sea came in and took the houses. '.repeat(10)}`;

const choice = { creatures: true, spells: true, items: true, checks: false, rules: [] };

/** Asks a core that may look into one file, a book with one good entry. */
function openReader() {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const campaign = openTestCampaign();
  const { core } = openTestCore(campaign);
  const ask = async <T>(channel: string, input?: unknown) => {
    const answer = await call(core, `homebrew:${channel}`, input, '');
    if (!answer.ok) throw new Error(answer.error);
    return answer.value as T;
  };
  const plan = (text: string, name = 'Tides.md') => {
    const file = join(testFolder(), name);
    writeFileSync(file, text);
    core.bookImport.chosen = [file];
    return new Promise<ReadPlan | string>((resolve, reject) => {
      const start = { kind: 'homebrew:choose', title: 'Opening', campaign: null } as const;
      core.jobs.start(start, async (job) => {
        await core.bookReads.plan(file, job).then(resolve, reject);
        return [];
      });
    });
  };
  return { campaign, core, ask, plan };
}

test('a book is planned, read and kept, and its entries stand in another campaign', async () => {
  const { core, ask, plan, campaign } = openReader();
  const planned = (await plan(BOOK)) as ReadPlan;
  expect(planned).toMatchObject({
    name: 'Tides',
    ok: { creatures: 0, spells: 0, items: 1 },
    check: { items: 1 },
    before: null,
  });
  expect(await ask('unfinished')).toEqual([]); // nobody has decided to read it

  await ask('read', { paths: core.bookImport.chosen, choices: [{ id: planned.id, ...choice }] });
  await jobsOver(core);
  const [file] = core.bookImport.list();
  expect(file).toMatchObject({
    name: 'Tides',
    read: planned.id,
    items: [
      { name: 'Pearl of Tides', how: 'free' },
      { name: 'Shell of Nothing', isAsPrinted: true, problems: ['no description found'] },
    ],
  });

  // Left aside, it waits with the books that were never imported.
  core.bookImport.leaveOut(file!.token);
  expect(await ask('unfinished')).toMatchObject([{ id: planned.id, name: 'Tides' }]);
  await ask('keep', { id: planned.id });
  const { token } = core.bookImport.list()[0]!;
  const NONE = { monsters: [], items: [], spells: [], rules: [] };
  await ask('import', { files: [{ token, ticks: { ...NONE, items: [1] } }] });
  expect(core.books.all()).toMatchObject([
    {
      name: 'Tides',
      hb: { items: [{ name: 'Shell of Nothing', summary: 'common · Wondrous item' }] },
    },
  ]);
  expect(campaign.bookOf(core.bookImport.chosen[0]!)).toBe((await campaign.bookList())[0]!.id);
  expect(await ask('unfinished')).toEqual([]);
  await core.books.written();

  // The import was one step, its file in the Handbook included.
  campaign.log.undo();
  expect([await campaign.bookList(), campaign.homebrewPacks()]).toEqual([[], []]);
});

test.each([
  ['A.png', 'x'.repeat(300), 'Choose a PDF, Word or text file (pictures are not read here).'],
  ['A.txt', 'x'.repeat(199), expect.stringMatching(/^This file has almost no text/)],
  [
    'A.txt',
    'word '.repeat(100),
    expect.objectContaining({ ok: { creatures: 0, spells: 0, items: 0 } }),
  ],
])('%s is no book, or has no entry', async (name, text, answer) => {
  expect(await openReader().plan(text, name)).toEqual(answer);
});

test('two scanned books of one name are two books, and each PDF without words says why', async () => {
  const { core } = openReader();
  const aFile = async (lines: string[]) => {
    const [picture] = await picturesOf(aPdf([{ lines }]));
    const path = join(testFolder(), 'Book.pdf');
    writeFileSync(path, aPdf([{ lines: [], picture }]));
    return path;
  };
  const story = Array<string>(6).fill('The sea came in and took the houses.');
  const pearl = [
    'Pearl of Tides',
    'Wondrous item, rare',
    'This pearl lets you breathe water for as long as you hold it.',
  ];
  const paths = [await aFile([...story, ...pearl]), await aFile(story), await aFile([])];
  const large = join(testFolder(), 'Large.pdf');
  writeFileSync(large, '%PDF');
  truncateSync(large, 1024 ** 3 + 1);
  const start = { kind: 'homebrew:choose', title: 'Opening', campaign: null } as const;
  const { jobId } = core.jobs.start(start, (job) => lookInto([...paths, large], core, job));
  await jobsOver(core);
  expect(core.jobs.result(jobId)?.result).toMatchObject([
    { path: paths[0], plan: { name: 'Book', ok: { items: 1 } } },
    { path: paths[1], plan: { name: 'Book', ok: { items: 0 } } },
    { error: expect.stringContaining('no words were found on its pages, even read as pictures') },
    { error: 'Large.pdf is 1.0 GB; the largest PDF that can be read is 1 GB.' },
  ]);
});

test('a damaged Word file says so', async () => {
  await expect(openReader().plan('x'.repeat(300), 'A.docx')).rejects.toThrow('it is damaged');
});
