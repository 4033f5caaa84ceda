import { readFileSync, utimesSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { writeDocx } from '@main/notes/files/docxWriter';
import type { Block } from '@shared/notes/blocks';
import type { NotesScreenView } from '@shared/notes/noteDocs';
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { testFolder } from './campaign';
import { chooseFile } from './chooseFile';
import { startCampaign } from './example/startExample';
import { ask, type Program } from './program';

let corvane: Program;
let page: Page;
beforeAll(async () => {
  corvane = await startCampaign(() => {});
  page = corvane.page;
  await page.getByRole('navigation').getByRole('button', { name: 'Notes' }).click();
});
afterAll(() => corvane?.stop());

const row = (title: string) => page.locator('.tree-row', { hasText: title });
const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
const para = (text: string, kind: 'p' | 'h2' = 'p'): Block => ({ kind, runs: [{ text }] });

test('files become notes to read; what Word changes comes back when one says so', async () => {
  const folder = testFolder();
  writeFileSync(
    join(folder, 'The Low Stair.docx'),
    writeDocx([para('What comes up', 'h2'), para('Tide hounds cast Fireball')]),
  );
  await button('Import notes…').first().click();
  await chooseFile(page, join(folder, 'The Low Stair.docx'));
  await page.getByRole('heading', { name: 'What comes up' }).waitFor();
  await page.getByRole('article').locator('.term', { hasText: 'Fireball' }).click();
  await page.getByRole('region', { name: 'Fireball' }).getByText('Casting time').waitFor();

  await row('The Low Stair').click({ button: 'right' });
  await page.getByRole('menuitem', { name: 'Rename…' }).click();
  await page.getByLabel('Note title').fill('House/rules');
  await page.keyboard.press('Enter');
  await row('House/rules').waitFor();

  await button('Import notes…').first().click();
  await chooseFile(page, join(folder, 'The Low Stair.docx'));
  await page.getByRole('dialog', { name: 'These files are in your notes' }).waitFor();
  await page.keyboard.press('Escape');

  const { docs } = (await ask(page, 'notes:screen')) as NotesScreenView;
  expect(docs).toHaveLength(1);
  const { folder: home } = (await ask(page, 'campaign:info')) as { folder: string };
  await ask(page, 'notedoc:openInWord', { id: docs[0]!.id }).catch(() => {}); // no Word here
  const copy = join(home, 'notes-edit', 'House rules.docx');
  expect(readFileSync(copy).length).toBeGreaterThan(0);
  writeFileSync(copy, writeDocx([para('What comes up', 'h2'), para('Nothing, tonight')]));
  const later = new Date(Date.now() + 5000);
  utimesSync(copy, later, later);
  await page.evaluate(() => window.dispatchEvent(new Event('focus')));
  await button('Bring in the changes').click();
  await page.getByText('1 changed part brought in.').waitFor();
  await page.getByRole('article').getByText('Nothing, tonight').waitFor();

  await button(/^File/).click();
  await page.getByRole('menuitem', { name: 'Earlier versions (1)' }).click();
  await page.getByRole('menuitem', { name: /Bring back/ }).click();
  await page.getByRole('article').getByText('Tide hounds').waitFor();
});

test('a folder with a slash in its name is one folder, and takes notes that are dropped on it', async () => {
  await button(/^\+ New/).click();
  await page.getByRole('menuitem', { name: 'New folder…' }).click();
  await page.getByLabel('Folder name').fill('Act 1/2');
  await page.keyboard.press('Enter');
  const folder = page.locator('.tree-head', { hasText: 'Act 1-2' });
  await row('House/rules').dragTo(folder);
  await expect.poll(() => folder.textContent()).toContain('1');
  const view = (await ask(page, 'notes:screen')) as NotesScreenView;
  expect(view).toMatchObject({ folders: ['Act 1-2'], docs: [{ folder: 'Act 1-2' }] });
});

test('a prep sheet is kept among the notes; Find makes a new one from any screen', async () => {
  await ask(page, 'prep:create', { number: 4 });
  await page.getByRole('navigation').getByRole('button', { name: 'Prep' }).click();
  await page.getByRole('button', { name: 'More', exact: true }).click();
  await page.getByRole('menuitem', { name: 'Save as notes file' }).click();
  await page.getByText('Saved to Notes › Sessions as “Session 4”.').waitFor();
  await page.getByRole('button', { name: 'More', exact: true }).click();
  await page.getByRole('menuitem', { name: 'Open in Notes' }).click();
  await page.getByRole('heading', { name: '7. World bible updates' }).waitFor();
  await page.getByRole('tab', { name: 'Linked from' }).click();
  await button('Prep of session 4').click();
  await page.getByRole('main', { name: 'Session Prep 4' }).waitFor();

  await page.getByRole('navigation').getByRole('button', { name: 'Board' }).click();
  await page.keyboard.press('Control+k');
  await page.keyboard.type('New note');
  await page.keyboard.press('Enter');
  await page.getByLabel('Note title').fill('Rumours');
  await page.keyboard.press('Enter');
  // One types on at once, also about a creature that has no card yet.
  await page.keyboard.type('Who rings it? ');
  await page.getByLabel('Text of Rumours').and(page.locator(':focus')).waitFor();
  await page.getByRole('button', { name: /stat block at the cursor/ }).click();
  await page.getByRole('dialog').waitFor();
  await page.keyboard.type('bandit capt');
  await page.getByRole('option', { name: /^Bandit Captain/ }).waitFor();
  await page.keyboard.press('Enter');
  await page.getByText('Stat block: Bandit Captain').waitFor();
  // What was only searched for is no change that Esc would ask about.
  await page.keyboard.type('[[');
  await page.getByRole('dialog').waitFor();
  await page.keyboard.type('nobody');
  await page.keyboard.press('Escape');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  await page.getByLabel('Text of Rumours').getByText('[[nobody').waitFor();
  await page.keyboard.press('Control+s');
  await page.getByRole('article').getByText('Who rings it?').waitFor();
  await page.getByRole('article').getByText('CR 2').first().waitFor();
});
