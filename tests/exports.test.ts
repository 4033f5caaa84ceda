import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import type { BookWords } from '@shared/exports/book';
import type { About } from '@shared/shell/platformRequests';
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startExample } from './example/startExample';
import { ask, hold, type Program } from './program';

let corvane: Program;
let page: Page;
let folder: string;
beforeAll(async () => {
  corvane = await startExample();
  page = corvane.page;
  const { campaignFolder } = (await ask(page, 'app:about')) as About;
  folder = join(campaignFolder!, 'exports');
});
afterAll(() => corvane?.stop());

const button = (name: string) => page.getByRole('button', { name, exact: true });
const dialog = (name: string) => page.getByRole('dialog', { name });

async function fromSetup(name: string) {
  await button('Setup').click();
  await page.getByRole('menuitem', { name: 'Print and export' }).click();
  await page.getByRole('menuitem', { name }).click();
}

test('a letter lies on the table as it will be printed; a cancelled file changes nothing', async () => {
  await fromSetup('Print or save cards…');
  const print = dialog('Print or save cards');
  expect(await print.getByRole('button', { name: 'Save PDF…' }).isDisabled()).toBe(true);
  await print.getByRole('tab', { name: 'Letters' }).click();
  await print.getByText('Letter to the harbourmaster').click();
  await print.getByText('Notice on the quay').click();
  const leaf = (title: string) => print.frameLocator(`iframe[title="${title}"]`);
  await leaf('Letter to the harbourmaster').getByText('Burn this. You won’t.').waitFor();
  await print.getByRole('button', { name: 'Show Notice on the quay' }).click();
  await print.getByRole('button', { name: 'Show Letter to the harbourmaster' }).waitFor();
  // Sheets of other cards are chosen by themselves.
  await print.getByRole('tab', { name: 'Sheets' }).click();
  await print.getByText('0 chosen').waitFor();
  await print.getByRole('tab', { name: 'Letters' }).click();

  await print.getByRole('button', { name: 'Save PDF…' }).dblclick();
  await dialog('Save PDF').waitFor();
  await page.keyboard.press('Escape');
  await dialog('Save PDF').waitFor({ state: 'detached' });
  await print.getByRole('button', { name: 'Save PDF…' }).click();
  await dialog('Save PDF').getByRole('button', { name: 'Save', exact: true }).click();
  await page.getByText(/^Saved .*2 letters\.pdf$/).waitFor();
  await print.waitFor({ state: 'detached' });
  expect(readdirSync(folder)).toContain('2 letters.pdf');
});

test('the book keeps its words, also those typed just before it is saved', async () => {
  await page.keyboard.press('Control+k');
  await page.keyboard.type('export as adv');
  await page.keyboard.press('Enter');
  const book = dialog('Export as adventure module');
  await book.getByLabel('What it is about').click();
  await page.keyboard.type('Nine bells');
  await page.keyboard.press('Tab');
  await page.keyboard.press('Escape');
  await button('Go on editing').click();
  await book.getByLabel('Cover tag line').fill('For four who can count');
  await book.getByRole('button', { name: 'Save PDF…' }).click();
  await dialog('Save the adventure module')
    .getByRole('button', { name: 'Save', exact: true })
    .click();
  await page.getByText(/^Saved .*The Hollow Tide\.pdf$/).waitFor();
  await book.waitFor({ state: 'detached' });
  const words = (await ask(page, 'module:details')) as BookWords;
  expect(words).toMatchObject({
    subtitle: 'For four who can count',
    introduction: 'Nine bells',
  });
});

test('a late answer closes its own dialog, never the one that is written in by then', async () => {
  await button('Encounters').click();
  const answer = await hold(page, 'folders:edit');
  await button('New folder').click();
  await page.keyboard.type('The docks');
  await page.keyboard.press('Enter');
  await dialog('New folder').getByRole('button', { name: 'Cancel' }).click();

  await fromSetup('Export as adventure module…');
  const book = dialog('Export as adventure module');
  const tagLine = book.getByLabel('Cover tag line');
  await tagLine.fill('Nobody leaves the harbour dry');
  await answer();
  await button('The docks').waitFor();
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'Go on editing' }).click();
  expect(await tagLine.inputValue()).toBe('Nobody leaves the harbour dry');
  await book.getByRole('button', { name: 'Cancel' }).click();
});

test('a folder for another table is shown, and then made', async () => {
  await fromSetup('Export to Foundry VTT or Owlbear Rodeo…');
  const tabletop = dialog('Export to a virtual tabletop');
  await tabletop.getByRole('radio', { name: 'Owlbear Rodeo' }).click();
  await tabletop.getByText('Notice on the quay.jpg').waitFor();
  await tabletop.getByText('Characters, NPCs and monsters').click();
  await tabletop.getByText('3 things').waitFor();
  await tabletop.getByRole('button', { name: 'Export', exact: true }).dblclick();
  await page.getByText(/^Exported 3 things to /).waitFor();
  await tabletop.waitFor({ state: 'detached' });
  const made = readdirSync(folder).filter((name) => name.startsWith('Owlbear'));
  expect(made).toHaveLength(1);
  expect(readdirSync(join(folder, made[0]!)).sort()).toEqual(['README.txt', 'handouts', 'maps']);
});
