import { readFileSync } from 'node:fs';
import path from 'node:path';
import type { BoardView } from '@shared/board/boards';
import type { CampaignInfo } from '@shared/store/campaignInfo';
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { addCard } from './cards';
import { startCampaign } from './example/startExample';
import { ask, type Program } from './program';
import { openPanel } from './sidePanel';

let corvane: Program;
let page: Page;
let boardId: string;

beforeAll(async () => {
  corvane = await startCampaign((campaign) => {
    boardId = campaign.globalBoard().id;
    addCard(campaign, { name: 'Mira', status: 'resolved', position: { x: 40, y: 60 } });
    addCard(campaign, { name: 'Brannoch', status: 'resolved', position: { x: 300, y: 60 } });
    addCard(campaign, { name: 'Oriel', position: { x: 560, y: 60 } });
  });
  page = corvane.page;
  // At full size one unit of the board is a pixel.
  await page.evaluate(
    (key) => localStorage.setItem(key, '{"x":0,"y":0,"zoom":1}'),
    `cv.boardView.${boardId}`,
  );
  await page.getByRole('button', { name: 'Board', exact: true }).click();
  await card('Oriel').waitFor();
});
afterAll(() => corvane?.stop());

const card = (name: string) =>
  page.locator('.react-flow__node-card').filter({ has: page.getByRole('heading', { name }) });
const toast = (text: string) => page.locator('.toast').filter({ hasText: text });
const view = async () => (await ask(page, 'board:view', { boardId })) as BoardView;
const undoLabel = async () => ((await ask(page, 'campaign:info')) as CampaignInfo).undo.undoLabel;

async function pick(...rows: string[]): Promise<void> {
  for (const name of rows) {
    await page.locator('[role^=menuitem]').filter({ hasText: name }).last().click();
  }
}

const canvas = () => page.getByRole('main', { name: 'board' });
/** Clicks the table beside the cards. */
const leave = () => canvas().click({ position: { x: 60, y: 650 } });

test('a new card that is left untouched goes, and comes back where it was', async () => {
  await page.getByRole('button', { name: 'Card', exact: true }).focus();
  await page.keyboard.press('Enter');
  await page.keyboard.press('q');
  await page.keyboard.press('Enter');
  await card('New Quest').waitFor();
  const { items } = await view();
  await leave();
  await toast('Empty card removed').getByRole('button', { name: 'Undo' }).click();
  await card('New Quest').waitFor();
  expect((await view()).items).toEqual(items);

  await page.keyboard.press('Control+z');
  await expect.poll(() => card('New Quest').count()).toBe(0);
});

test('the text of a new note that Esc put aside comes back, also after a look elsewhere', async () => {
  await page.getByRole('button', { name: 'Note', exact: true }).click();
  await page.keyboard.type('Ask about the bell', { delay: 40 });
  await page.keyboard.press('Escape');
  await leave();
  await page.waitForTimeout(800); // longer than anything blank would stay
  await toast('What you wrote was put aside')
    .getByRole('button', { name: 'Bring it back' })
    .click();
  await page.getByRole('group', { name: 'Note: Ask about the bell' }).waitFor();
  await page.keyboard.press('Control+z');
  await page.keyboard.press('Control+z');
});

test('a name and a summary typed in one go are kept, and so is a copy that nobody touched', async () => {
  await page.getByRole('button', { name: 'Card', exact: true }).click();
  await pick('Item');
  await page.keyboard.type('Brass whistle', { delay: 40 }); // at once, as quick hands do
  await page.keyboard.press('Tab');
  await page.keyboard.type('Only dogs hear it');
  await leave();
  await card('Brass whistle').getByText('Only dogs hear it').waitFor();

  await canvas().click({ button: 'right', position: { x: 60, y: 450 } });
  await pick('New card', 'Existing card', 'Item');
  await page.keyboard.type('whistle');
  await page.keyboard.press('Enter');
  await page.getByRole('button', { name: 'Copy as a new card' }).click();
  await card('Brass whistle (copy)').waitFor();
  await leave();
  await page.waitForTimeout(800); // longer than anything blank would stay
  expect(await card('Brass whistle').count()).toBe(2);
  expect(await undoLabel()).toBe('Copied Brass whistle as a new card');
});

test('a box drawn with Shift selects cards, and no words around the board; keys are for them, also later', async () => {
  const { x, y, width, height } = (await card('Oriel').boundingBox())!;
  await leave();
  await openPanel(page, 'Inspector');
  await page.getByLabel('Find on this board').focus();
  await page.keyboard.down('Shift');
  await page.mouse.move(x + width + 20, y + height + 200);
  await page.mouse.down();
  await page.mouse.move(x + 40, y + 100);
  await page.mouse.move(x - 270, y - 10);
  await page.mouse.up();
  await page.keyboard.up('Shift');
  const selected = page.locator('.react-flow__node.selected');
  await expect.poll(() => selected.count()).toBe(2);
  expect(await page.evaluate(() => String(getSelection()))).toBe('');
  expect(await page.evaluate(() => document.activeElement?.tagName)).toBe('BODY');
  await page.getByRole('button', { name: 'Desk', exact: true }).click();
  await page.getByRole('button', { name: 'Board', exact: true }).click();
  await expect.poll(() => selected.count()).toBe(2);
  await leave();
});

test('one choice in the menu of several cards is one step, and so is Delete', async () => {
  const names = ['Mira', 'Brannoch', 'Oriel'];
  for (const name of names) await card(name).click({ modifiers: ['Shift'] });
  await card('Oriel').click({ button: 'right' });
  await page.getByRole('menuitem', { name: '3 cards selected' }).waitFor();
  await pick('Mark active');
  await expect.poll(undoLabel).toBe('Marked active (3 cards)');
  const statuses = (await view()).entities.map(({ status }) => status);
  expect(new Set(statuses)).toEqual(new Set(['active']));

  await openPanel(page, 'Inspector');
  await page.getByLabel('Find on this board').fill('Mir');
  await page.keyboard.press('Backspace');
  await page.getByLabel('Find on this board').fill('');
  expect(await undoLabel()).toBe('Marked active (3 cards)');

  await card('Oriel').focus();
  await page.keyboard.press('Delete');
  await expect.poll(undoLabel).toBe('Moved 3 things to History');
  await expect.poll(() => card('Mira').count()).toBe(0);
  await toast('Moved 3 things to History').getByRole('button', { name: 'Undo' }).click();
  for (const name of names) await card(name).waitFor();
});

test('a picture that was chosen lies behind what is seen, and is let go with its layer', async () => {
  const dialog = page.getByRole('dialog', { name: 'Choose a picture to put under the cards' });
  const choose = async () => {
    await page.getByRole('button', { name: 'Image/map' }).click();
    await pick('Add a picture');
    await dialog.waitFor();
  };
  await choose();
  const file = path.join(import.meta.dirname, 'example/pictures/vessary.webp');
  await dialog.getByLabel('Name', { exact: true }).fill(file);
  await page.keyboard.press('Enter');
  const picture = page.locator('.react-flow__node-image');
  await picture.waitFor();
  const [seen, box] = [(await canvas().boundingBox())!, (await picture.boundingBox())!];
  expect(box.x - seen.x).toBeLessThan(80);
  expect(box.y - seen.y).toBeLessThan(80);
  const held = page.locator('.board-image.is-selected');
  await held.waitFor();
  await page.getByRole('button', { name: 'Move cards again' }).click();
  await held.waitFor({ state: 'detached' });
  await page.keyboard.press('Control+z');
  await picture.waitFor({ state: 'detached' });

  await choose(); // where the last one was found
  await dialog.getByText('vessary.webp').waitFor();
  await page.keyboard.press('Escape');
});

test('of the files dropped on the board, the pictures lie behind the cards, 40 apart', async () => {
  const bytes = readFileSync(path.join(import.meta.dirname, 'example/pictures/oriel.webp'));
  const drop = (files: [name: string, type: string][]) =>
    page.locator('.react-flow__pane').evaluate(
      (pane, { files, picture }) => {
        const dataTransfer = new DataTransfer();
        const bytes = Uint8Array.from(atob(picture), (byte) => byte.charCodeAt(0));
        for (const [name, type] of files) dataTransfer.items.add(new File([bytes], name, { type }));
        const at = { clientX: 400, clientY: 300, bubbles: true, cancelable: true, dataTransfer };
        pane.dispatchEvent(new DragEvent('drop', at));
      },
      { files, picture: bytes.toString('base64') },
    );
  const pictures = async () => (await view()).items.filter(({ kind }) => kind === 'image');

  await drop([
    ['coast.webp', 'image/webp'],
    ['notes.txt', 'text/plain'],
    ['harbour.webp', 'image/webp'],
    ['tower.webp', 'image/webp'],
  ]);
  await expect.poll(async () => (await pictures()).length).toBe(3);
  const [coast, harbour, tower] = await pictures();
  expect(tower).toMatchObject({ x: coast!.x + 80, y: coast!.y + 80, content: { name: 'tower' } });
  expect(harbour).toMatchObject({ x: coast!.x + 40, y: coast!.y + 40 });

  await drop([['plan.bmp', 'image/bmp']]);
  await toast('Pictures must be PNG, JPEG, WebP or GIF images (got .bmp)').waitFor();
  await page.getByRole('button', { name: 'Move cards again' }).click();
});

test('the first card of a storyline is as large as cards are, however far away the last board was', async () => {
  for (let press = 0; press < 4; press++)
    await page.getByRole('button', { name: 'Zoom out' }).click();
  await page.getByRole('button', { name: '+ Storyline' }).click();
  await page.keyboard.type('The Drowned Bell\n');
  await page.getByRole('button', { name: 'Make the first card' }).click();
  await card('New NPC').waitFor();
  await expect.poll(async () => (await card('New NPC').boundingBox())?.width).toBe(220);
});
