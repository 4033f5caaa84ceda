import { openKitPage } from '@tests/kitPage';
import type { Page } from 'playwright-core';
import { beforeAll, expect, test } from 'vitest';

let page: Page;
beforeAll(async () => {
  page = await openKitPage(['Fields', 'Tabs, marks, chips', 'Titles, scores, panels', 'Pickers']);
});

/** Types a text into a field, leaves it with a key, and tells what the field then holds. */
async function leave(field: string, text: string, key: string): Promise<string> {
  await page.fill(field, text);
  await page.press(field, key);
  return page.inputValue(field);
}

test('a text is stored when its field is left; emptied or with Esc the stored one comes back', async () => {
  const name = '#adventure-filled';
  expect(await leave(name, ' Bell  ', 'Tab')).toBe('Bell');
  expect(await leave(name, '  ', 'Tab')).toBe('Bell');
  expect(await leave(name, 'Lantern', 'Escape')).toBe('Bell');
  expect(await leave(name, 'Lantern', 'Enter')).toBe('Lantern');
  expect(await leave(name, 'Lantern\n of the tide', 'Enter')).toBe('Lantern of the tide');
});

test('a text that is put back before the core has answered is stored as well', async () => {
  const page = await openKitPage(['Card sheets']);
  await page.evaluate(() => {
    const { invoke } = window.corvane;
    const names: string[] = [];
    const busy: typeof invoke = (channel, input) => {
      if (channel !== 'entity:update') return invoke(channel, input);
      names.push((input as { patch: { name: string } }).patch.name);
      return new Promise(() => {});
    };
    Object.assign(window.corvane, { invoke: busy, names });
  });
  const name = page.getByLabel('NPC name').first();
  for (const typed of ['Oriel', 'Mother Oriel Thax']) {
    await name.fill(typed);
    await name.press('Enter');
  }
  expect(
    await page.evaluate(() => (window.corvane as unknown as { names: string[] }).names),
  ).toEqual(['Oriel', 'Mother Oriel Thax']);
  await page.close();
});

test.each([
  { typed: '30', key: 'Enter', is: '30' },
  { typed: '+07', key: 'Tab', is: '7' },
  { typed: '31', key: 'Enter', is: '14' },
  { typed: '7.5', key: 'Enter', is: '14' },
  { typed: '', key: 'Tab', is: '14' },
  { typed: '9', key: 'Escape', is: '14' },
])('a score of 14, from 1 to 30, typed as "$typed" and left with $key, is $is', async (row) => {
  const score = '#adventure-score';
  await leave(score, '14', 'Enter');
  expect(await leave(score, row.typed, row.key)).toBe(row.is);
});

test('a short text that Esc took away comes back with Ctrl+Z', async () => {
  const score = '#adventure-score';
  await leave(score, '14', 'Enter');
  expect(await leave(score, '9', 'Escape')).toBe('14');
  await page.press(score, 'Control+z');
  expect(await page.inputValue(score)).toBe('9');
});

test('one stop for Tab leads into a row of tabs; arrows, Home and End choose there', async () => {
  const panels = page.getByRole('tablist').first();
  await panels.getByRole('tab', { name: 'Inspector' }).focus();
  const chosen = [];
  // With Alt, the arrow is the way back to the screen before.
  for (const key of ['ArrowLeft', 'Home', 'Alt+ArrowLeft', 'ArrowRight', 'End']) {
    await page.keyboard.press(key);
    chosen.push(await panels.locator('[aria-selected="true"]').textContent());
  }
  expect(chosen).toEqual(['History', 'Inspector', 'Inspector', 'Links', 'History']);
  await page.keyboard.press('Tab');
  expect(await panels.evaluate((row) => row.contains(document.activeElement))).toBe(false);
});

test('a letter leads to a choice in the list of a select; Enter chooses it, and Tab, which leads on', async () => {
  const choice = page.locator('#adventure-choice');
  await choice.focus();
  await page.keyboard.type('np');
  expect(await choice.inputValue()).toBe('LOCATION');
  await page.keyboard.press('Enter');
  expect(await choice.inputValue()).toBe('NPC');
  await page.keyboard.type('lo');
  await page.keyboard.press('Tab');
  expect(await choice.inputValue()).toBe('LOCATION');
  await expect.poll(() => choice.evaluate((choice) => choice.matches(':open, :focus'))).toBe(false);
});

test('the open list of a select closes before the dialog it stands in', async () => {
  await page.getByRole('button', { name: 'Link to a card…' }).first().click();
  const dialog = page.getByRole('dialog');
  await dialog.getByLabel('Type', { exact: true }).press('Space');
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('Escape');
  expect(await dialog.count()).toBe(1);
  await page.keyboard.press('Escape');
  expect(await dialog.count()).toBe(0);
});
