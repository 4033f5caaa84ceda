import { existsSync, mkdirSync, mkdtempSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import type { CardBrief } from '@shared/sessions/wordLinks';
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { useOwnTrash } from './campaign';
import { buildExample } from './example/example';
import { ask, loggedLines, type Program, refuse, startProgram } from './program';

const PICTURE = 'pictures/0f8fad5b-d9cb-469f-a165-70867728950e.png';

let home: string;
let trashed: string;
let folder: string;
let corvane: Program;
let page: Page;
let cards: CardBrief[];
beforeAll(async () => {
  home = mkdtempSync(path.join(tmpdir(), 'corvane-'));
  trashed = useOwnTrash(home);
  const campaign = await buildExample(home, 'small');
  folder = campaign.folder;
  await campaign.close();
  corvane = await startProgram({ campaign: folder });
  page = corvane.page;
  ({ cards } = (await ask(page, 'links:view')) as { cards: CardBrief[] });
});
afterAll(async () => {
  await corvane?.stop();
  rmSync(home, { recursive: true, force: true });
});

const setup = async (...entries: string[]) => {
  await page.getByRole('button', { name: 'Setup' }).click();
  for (const entry of entries) {
    await page.getByRole('menu').last().locator(`[data-label="${entry}"]`).click();
  }
};
const idOf = (name: string) => cards.find((card) => card.name === name)!.id;
const openSheet = async (name: string) => {
  await ask(page, 'main:openSheet', { entityId: idOf(name) });
  await page.locator(`.identity [value="${name}"]`).waitFor();
};

test('a picture is listed with the card that uses it; deleted, it lies in the trash', async () => {
  mkdirSync(path.join(folder, 'assets/pending'), { recursive: true });
  // The largest files stand first, where the list shows them.
  const large = Buffer.alloc(1_000_000);
  writeFileSync(path.join(folder, 'assets/pending/unchosen.png'), large);
  writeFileSync(path.join(folder, 'assets', PICTURE), large);
  const attributes = { picture: PICTURE };
  await ask(page, 'entity:update', { id: idOf('Dunstan Pell'), patch: { attributes } });

  await setup('Storage…');
  const files = page.getByRole('dialog', { name: 'Storage' }).getByRole('listitem');
  const row = files.filter({ hasText: 'Used by Dunstan Pell' });
  await files.first().waitFor();
  await page.getByLabel('Find a file').and(page.locator(':focus')).waitFor();
  await page.keyboard.type('Dunstan');
  await row.waitFor();
  expect(await row.locator('b').textContent()).toBe('Dunstan Pell');
  expect(await files.filter({ hasText: 'unchosen' }).count()).toBe(0);

  await row.getByRole('checkbox').press('Space');
  await page.getByRole('button', { name: 'Delete…' }).press('Enter');
  await page.getByText('In use by Dunstan Pell.').waitFor();
  await page.getByRole('button', { name: 'Delete', exact: true }).press('Enter');
  await expect.poll(() => row.count()).toBe(0);
  expect(readdirSync(trashed)).toHaveLength(1);
  expect(existsSync(path.join(folder, 'assets', PICTURE))).toBe(false);
  await page.keyboard.press('Escape');
});

test('a box moved on one sheet is moved on those of all cards of its type', async () => {
  const beside = page.locator(':has(> [data-box="Dates"]) > [data-box]');
  /** Of the boxes that can change places with it. */
  const first = () =>
    beside.evaluateAll((boxes) => {
      const placeOf = (box: Element) => {
        const { top, left } = box.getBoundingClientRect();
        return top * innerWidth + left;
      };
      const [first] = (boxes as HTMLElement[]).sort((a, b) => placeOf(a) - placeOf(b));
      return first?.dataset.box;
    });
  await setup('Box order on card sheets', 'Every card of its type');
  await openSheet('Mother Oriel Thax');
  await expect.poll(first).toBe('What the party knows');
  await page.getByRole('button', { name: 'Fold Dates' }).focus();
  await page.keyboard.press('ArrowRight');
  await page.keyboard.press('Enter');
  await expect.poll(first).toBe('Dates');

  await openSheet('Dunstan Pell');
  await expect.poll(first).toBe('Dates');
});

test('after a meeting a log is offered; it begins with that, and shows everywhere', async () => {
  await page.locator('.clock:visible').click();
  await page.getByRole('dialog').locator('button', { hasText: '+1 h' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Set the clock' }).click();
  const meet = async (name: string) => {
    await openSheet(name);
    await page.getByText('Met', { exact: true }).click();
  };
  const offer = page.getByRole('dialog', { name: 'Start a session log?' });
  await meet('Mother Oriel Thax'); // the clock alone was put right while preparing
  await offer.waitFor();
  await page.keyboard.press('Escape');
  await meet('Sister Marl'); // so soon after "Not now" nobody is asked again
  await page.getByRole('button', { name: /^Undo: .*Sister Marl/ }).waitFor();
  await ask(page, 'log:pending'); // as the window has just done
  expect(await page.getByRole('dialog').count()).toBe(0);

  await setup('Session log', 'Ask to start recording');
  await setup('Session log', 'Ask to start recording');
  await meet('Jory Pell');
  const goOn = await refuse(page, 'session:record');
  await offer.waitFor();
  await page.keyboard.press('Enter'); // a new evening, not last week's log
  await page.getByRole('alert').waitFor();
  await goOn();
  await page.keyboard.press('Enter');
  const other = await corvane.open('screen/board');
  await other.getByRole('button', { name: 'Stop' }).waitFor();
  await expect
    .poll(async () => (await loggedLines(page)).map(({ text }) => text))
    .toEqual(['Session 13 began', 'Party met Jory Pell']);
  await other.close();
});

test('the token settings open over the campaign’s, leave there what was typed, and keep what another window changes', async () => {
  await setup('Campaign settings…');
  const party = page.getByLabel('Name of the party');
  await party.fill('The Lamplighters');
  await page.getByRole('button', { name: 'Tokens for Roll20' }).click();
  const tokens = page.getByRole('dialog', { name: 'Token settings' });
  await tokens.getByLabel('NPC border').selectOption('Gold');
  // Another window changes others of them meanwhile.
  const other = await corvane.open('screen/board');
  await ask(other, 'campaign:update', {
    tokens: { size: 256, types: { NPC: { tint: '#336699' } } },
  });
  await tokens.getByText('Size of new tokens: 256 px').waitFor();
  await other.close();
  await tokens.getByRole('button', { name: 'Save' }).click();
  await expect.poll(() => tokens.count()).toBe(0);
  expect(await ask(page, 'campaign:info')).toMatchObject({
    tokens: { size: 256, types: { NPC: { border: 'gold', tint: '#336699' } } },
  });
  expect(await party.inputValue()).toBe('The Lamplighters');
  await page.getByRole('button', { name: 'Cancel' }).click();
});

test('a backup opens as another campaign', async () => {
  const backups = path.join(folder, 'backups');
  const before = readdirSync(backups).length;
  await setup('Backups', 'Open a backup…');
  await page.getByRole('button', { name: 'Back up now' }).dblclick();
  await page.getByRole('status').filter({ hasText: 'Backed up' }).waitFor();
  expect(readdirSync(backups)).toHaveLength(before + 1);
  const dialog = page.getByRole('dialog');
  await dialog.getByRole('button', { name: 'Open', exact: true }).first().dblclick();
  await expect
    .poll(() => page.getByLabel('Campaign name').inputValue())
    .toMatch(/^The Hollow Tide, \d{4}-/);
  await expect.poll(() => page.getByRole('dialog').count()).toBe(0);
  expect(readdirSync(home).filter((name) => name.startsWith('The Hollow Tide, '))).toHaveLength(1);
});
