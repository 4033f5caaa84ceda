import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { standInForTests } from './aiStandIn';
import { chooseFile } from './chooseFile';
import { startExample } from './example/startExample';
import { aPdf, withoutPage } from './pdf';
import { picturesOf } from './press/aScan';
import { ask, type Program, showOnDesk } from './program';

const standIn = standInForTests();
let corvane: Program;
let page: Page;
let book: string;
beforeAll(async () => {
  corvane = await startExample();
  page = corvane.page;
  await ask(page, 'ai:choose', { kind: 'text', provider: 'gemini' });
  book = await aScannedBook(corvane.userData);
});
afterAll(() => corvane?.stop());

const OGRE = `Brine Ogre
Large Giant, Chaotic Evil
AC 11
HP 68 (8d10 + 24)
Speed 40 ft.
Str 18 (+4)  Dex 8 (-1)  Con 16 (+3)
Int 5 (-3)  Wis 12 (+1)  Cha 7 (-2)
Senses Passive Perception 11
Languages Common, Giant
CR 3 (XP 700; PB +2)
Actions
Club. Melee Attack Roll: +6, reach 5 ft.
Hit: 8 (1d8 + 4) Bludgeoning damage.`;
const TROLL = OGRE.replace('Ogre', 'Troll');

const linesOf = (text: string) => text.replace(/[()]/g, '\\$&').split('\n');
const TIDES = Array.from({ length: 30 }, (_, at) =>
  'tide gate bell keeper salt rope lantern ferry debt moon '.repeat(3).slice(at, at + 50),
);

const eel = (hp: string) =>
  JSON.stringify({
    creatures: [
      {
        name: 'Brine Eel',
        size: 'Large',
        creatureType: 'Giant',
        alignment: 'Chaotic Evil',
        ac: '11',
        hp,
        hitDice: '8d10 + 24',
        speed: '40 ft.',
        str: 18,
        dex: 8,
        con: 16,
        int: 5,
        wis: 12,
        cha: 7,
        senses: 'Passive Perception 11',
        languages: 'Common, Giant',
        cr: '3',
        actions: [
          {
            name: 'Club',
            kind: 'ACTION',
            desc: 'Melee Attack Roll: +6, reach 5 ft. Hit: 8 (1d8 + 4) Bludgeoning damage.',
          },
        ],
      },
    ],
  });

/** Of its twelve pages the seventh is a picture, and the ninth is so faded that nobody can read it. */
async function aScannedBook(folder: string): Promise<string> {
  const [seventh] = await picturesOf(aPdf([{ lines: linesOf(OGRE) }]), { turned: 0.4 });
  const [ninth] = await picturesOf(aPdf([{ lines: TIDES }]), { blurred: 4, faded: 0.5 });
  const pictures = new Map([
    [7, seventh!],
    [9, ninth!],
  ]);
  const pages = Array.from({ length: 12 }, (_, at) => {
    const picture = pictures.get(at + 1);
    const lines = [
      `Chapter ${at + 1}`,
      'The ferry went out at low tide.',
      `It came ${at} hours late.`,
    ];
    return picture ? { lines: [], picture } : { lines };
  });
  const path = join(folder, 'Book.pdf');
  writeFileSync(path, aPdf(pages));
  return path;
}

const dialog = () => page.getByRole('dialog', { name: 'Import rule book' });

async function openImport(): Promise<void> {
  await page.getByRole('button', { name: 'Library', exact: true }).click();
  const shelf = page.getByRole('region', { name: 'Rule books' });
  await shelf.getByRole('button', { name: 'Add rule book' }).click();
}

async function choose(path: string): Promise<void> {
  await openImport();
  await dialog().getByRole('button', { name: 'Choose files…' }).click();
  await chooseFile(page, path);
}

test('a scanned page gives its creature; an AI reads the one that is too faded, once', async () => {
  await choose(book);
  await dialog().getByText('1 entry, read and checked').waitFor();
  await dialog().getByText('1 page hard to read').waitFor();
  standIn.replies = [TROLL];
  await dialog().getByRole('button', { name: 'Read with AI' }).click();
  await dialog().getByText('2 entries, read and checked').waitFor();
  expect(standIn.sent).toHaveLength(1);
  expect(standIn.sent[0]!.words).toContain('Page 9.');
  expect(standIn.sent[0]!.pictures).toMatchObject([{ mime: 'image/jpeg', width: 1400 }]);

  await dialog().getByRole('button', { name: 'Cancel' }).click();
  await page.keyboard.press('Escape');
  await choose(book);
  await dialog().getByText('2 entries, read and checked').waitFor();
  expect(await dialog().getByText('hard to read').count()).toBe(0);
  await dialog().getByRole('button', { name: 'Read (free)' }).click();
  await dialog().getByRole('button', { name: 'Import 2' }).click();
  await dialog()
    .getByText(/^Imported: 2 creatures/)
    .waitFor();
  await dialog().getByRole('button', { name: 'Done' }).click();
});

test('the Handbook shows its pages as they were printed, and finds what was recognised', async () => {
  await page.getByRole('button', { name: 'Desk', exact: true }).click();
  await showOnDesk(page, 'Handbook');
  const handbook = page.getByRole('region', { name: 'Handbook', exact: true });
  await handbook.getByText('of 12').waitFor();
  for (const [words, number] of [
    ['brine ogre', 7],
    ['brine troll', 9],
  ] as const) {
    await handbook.getByLabel('Find in this book').fill(words);
    await handbook.getByRole('button', { name: new RegExp(`^${words}`, 'i') }).click();
    await handbook.getByRole('img', { name: `Page ${number}`, exact: true }).waitFor();
  }
});

test('a creature that still fails its checks is read from the picture of its stat block', async () => {
  const eels = OGRE.replace('Ogre', 'Eel').replace('HP 68', 'HP 70');
  const pages = [['Wrong'], linesOf(TROLL), linesOf(eels)].map((lines) => ({ lines }));
  const path = join(corvane.userData, 'Wrong.pdf');
  writeFileSync(path, withoutPage(aPdf(pages), 1));
  await choose(path);
  await dialog().getByText('Page 1: not in the file.').waitFor();
  standIn.sent.length = 0;
  standIn.replies = [eel('70'), eel('68')];
  await dialog().getByRole('button', { name: 'Read', exact: true }).click();
  await dialog().getByText('HP 70 does not fit').waitFor();
  await dialog()
    .getByRole('button', { name: /^Read from page picture/ })
    .click();
  await dialog().getByText('✦ AI, page picture').waitFor();
  expect(standIn.sent[1]!.pictures).toMatchObject([{ mime: 'image/jpeg' }]);
  await page.keyboard.press('Escape');
});

test('a book is recognised to its end, also while no window is open', async () => {
  const texts = [1, 2, 3, 4].map((page) => TIDES.slice(page * 5, page * 7));
  const pictures = await picturesOf(aPdf([...texts, linesOf(OGRE)].map((lines) => ({ lines }))), {
    turned: 0.3,
  });
  const path = join(corvane.userData, 'Closed.pdf');
  writeFileSync(path, aPdf(pictures.map((picture) => ({ lines: [], picture }))));
  await choose(path);
  await dialog()
    .getByText(/scanned pages/)
    .waitFor();
  const address = page.url();
  await page.goto('about:blank');
  await page.goto(address);
  await openImport();
  await dialog().getByText('1 entry, read and checked').waitFor();
});
