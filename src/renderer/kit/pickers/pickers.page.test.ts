import { openKitPage } from '@tests/kitPage';
import type { Page } from 'playwright-core';
import { beforeAll, expect, test } from 'vitest';

let page: Page;
beforeAll(async () => {
  page = await openKitPage(['Pickers']);
});

test('of 5,000 cards a picker draws the lines in sight alone, however far it is scrolled', async () => {
  await page.locator('#adventure-card').click();
  const drawn = await page.locator('.pick-list').evaluate(async (list) => {
    const { x, y, width, height } = list.getBoundingClientRect();
    const lineInMiddle = () =>
      document.elementFromPoint(x + width / 2, y + height / 2)?.closest('.pick-line, .pick-group');
    const counts: number[] = [];
    for (let top = 0; top < list.scrollHeight; top += 7000) {
      list.scrollTop = top;
      do await new Promise(requestAnimationFrame);
      while (!lineInMiddle());
      counts.push(list.querySelectorAll('.pick-line').length);
    }
    return counts;
  });
  expect(drawn.length).toBeGreaterThan(15);
  expect(Math.max(...drawn)).toBeLessThan(40);
  await page.keyboard.press('Escape');
});

test('typing searches, the arrow keys choose, Enter picks and Esc leaves all as it was', async () => {
  const button = page.locator('#adventure-card');
  const pick = async (text: string, ...keys: string[]) => {
    await button.press('Enter');
    await page.keyboard.type(text);
    for (const key of keys) await page.keyboard.press(key);
    return button.textContent();
  };
  expect(await pick('quest 4', 'Enter')).toBe('Quest 4');
  expect(await pick('QUEST 4', 'ArrowDown', 'ArrowDown', 'Enter')).toBe('Quest 407');
  expect(await pick('', 'ArrowDown', 'Enter')).toBe('Quest 420');
  expect(await pick('npc', 'ArrowDown', 'Escape')).toBe('Quest 420');
  // Whoever types on the button itself means the same.
  await page.keyboard.type('quest 407');
  await page.keyboard.press('Enter');
  expect(await button.textContent()).toBe('Quest 407');
  // Tab takes what was searched for and leads on; of an untouched list it takes nothing.
  expect(await pick('quest 4', 'Tab')).toBe('Quest 4');
  expect(await pick('', 'Tab')).toBe('Quest 4');
  await expect
    .poll(() => button.evaluate((button) => button === document.activeElement))
    .toBe(false);
});

test('a second Enter makes no second place or card', async () => {
  await page.evaluate(() => {
    const { invoke } = window.corvane;
    const names: string[] = [];
    const slowly: typeof invoke = async (channel, input) => {
      if (channel === 'entity:create') names.push((input as { name: string }).name);
      await new Promise((done) => setTimeout(done, 1500));
      return invoke(channel, input);
    };
    Object.assign(window.corvane, { invoke: slowly, names });
  });
  await page.locator('#adventure-place').click();
  await page.keyboard.type('new location');
  await page.keyboard.press('Enter');
  await page.keyboard.type('The Crooked Oar');
  await page.keyboard.press('Enter');
  await page.keyboard.press('Enter');
  await expect.poll(() => page.locator('#adventure-place').textContent()).toBe('The Crooked Oar');

  await page.getByRole('button', { name: 'Link to a card…' }).first().click();
  await page.getByLabel('New card name').press('Enter');
  await page.getByLabel('New card name').press('Enter');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  expect(
    await page.evaluate(() => (window.corvane as unknown as { names: string[] }).names),
  ).toEqual(['The Crooked Oar', 'harbour bell']);
});

test('a card picker stays open, with its text, when the new card could not be made', async () => {
  await page.getByRole('button', { name: 'Link to a card…' }).first().click();
  const dialog = page.getByRole('dialog', { name: 'Link “harbour bell” to a card' });
  await page.keyboard.type('no such card');
  await expect.poll(() => dialog.textContent()).toContain('No card by that name.');

  await page.evaluate(() => {
    const refuse = async () => ({ ok: false, error: 'The disk is full.' });
    Object.assign(window.corvane, { invoke: refuse });
  });
  await dialog.getByLabel('New card name').fill('The harbour bell');
  await page.keyboard.press('Enter');
  await expect.poll(() => page.getByRole('alert').last().textContent()).toBe('The disk is full.');
  expect(await dialog.getByLabel('New card name').inputValue()).toBe('The harbour bell');
});
