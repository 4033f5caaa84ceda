import { openKitPage } from '@tests/kitPage';
import type { Page } from 'playwright-core';
import { beforeEach, expect, test } from 'vitest';

let page: Page;
beforeEach(async () => {
  page = await openKitPage(['Secrets on a prep sheet']);
});

const line = () => page.locator('.secret-editor').first();
/** The same secret on another line: it shows what is stored. */
const stored = () => page.locator('.secret-editor').last();
const rowsOf = (editor = line()) => editor.locator('.link-row');

async function addLink(): Promise<void> {
  await line().getByRole('button', { name: 'Add link' }).click();
  await page.getByRole('menuitem', { name: 'New link' }).click();
}

async function pickCard(name: string): Promise<void> {
  await line().getByRole('button', { name: 'Pick a card…' }).first().click();
  await page.keyboard.type(name);
  await page.keyboard.press('Enter');
}

test('a link is stored as soon as it joins two cards', async () => {
  await addLink();
  await page.keyboard.press('Enter');
  await page.keyboard.type('Gullhallow Light');
  await page.keyboard.press('Enter');
  await pickCard('Gullhallow Light');
  expect(await line().getByRole('alert').textContent()).toBe('A link needs two different cards.');
  expect(await rowsOf(stored()).count()).toBe(1);

  await rowsOf().last().getByRole('button', { name: 'Gullhallow Light' }).last().click();
  await page.keyboard.type('Dunstan Pell');
  await page.keyboard.press('Enter');
  await expect.poll(() => rowsOf(stored()).count()).toBe(2);
  await line().getByLabel('Secret, clue or link').selectOption('Secret');
  await expect.poll(() => stored().getByLabel('Secret, clue or link').inputValue()).toBe('secret');
});

test('a link that lacks a card lets nothing else be pressed until it is mended or given up', async () => {
  await addLink();
  const elsewhere = stored().getByRole('button', { name: 'Remove this link' });
  const ask = page.getByRole('dialog', { name: 'This link is not valid' });
  await elsewhere.click({ noWaitAfter: true });
  expect(await ask.textContent()).toContain('Pick both cards of every link.');
  await ask.getByRole('button', { name: 'Update now' }).click();
  expect(await rowsOf().count()).toBe(2);
  expect(await rowsOf(stored()).count()).toBe(1);

  await elsewhere.click();
  await ask.getByRole('button', { name: 'Do not save changes' }).click();
  expect(await rowsOf().count()).toBe(1);
  await elsewhere.click();
  await expect.poll(() => rowsOf().count()).toBe(0);
  await line().getByText('No cards yet: Add link.').waitFor();
});

test('a link that is on the boards is found by its cards, and not offered twice', async () => {
  const search = async () => {
    await line().getByRole('button', { name: 'Add link' }).click();
    await page.getByRole('menuitem', { name: 'Existing link…' }).click();
  };
  await search();
  await page.keyboard.type('located');
  await page.getByRole('option', { name: 'Oriel – located at – Gullhallow Light' }).click();
  await expect.poll(() => rowsOf(stored()).count()).toBe(2);
  await search();
  await page.getByRole('status').filter({ hasText: 'No board links left to pick' }).waitFor();
});
