import { openKitPage } from '@tests/kitPage';
import type { Locator, Page } from 'playwright-core';
import { beforeAll, expect, test } from 'vitest';

let page: Page;
let column: Locator;
beforeAll(async () => {
  page = await openKitPage(['Over the screen', 'Menu', 'Ask']);
  column = page.locator('.w-col').first();
});

const press = (name: string) => column.getByRole('button', { name, exact: true }).press('Enter');
const focused = () =>
  page.evaluate(() => {
    const element = document.activeElement as HTMLElement;
    return element.dataset.label ?? element.getAttribute('aria-label') ?? element.textContent;
  });
/** Presses the keys one by one, and tells after each which element has the focus. */
async function follow(keys: string): Promise<string[]> {
  const names = [];
  for (const key of keys.split(' ')) {
    await page.keyboard.press(key);
    names.push(await focused());
  }
  return names;
}

test('a menu is walked by keys, and Esc closes one layer at a time', async () => {
  const menus = page.locator('.layer [role="menu"]');
  await press('Menu ▾');
  expect(await follow('ArrowUp ArrowDown ArrowDown ArrowRight m Space')).toEqual([
    'Move to History',
    'Open sheet',
    'Acts',
    'The first toll',
    'More',
    'The ninth toll',
  ]);
  expect(await menus.count()).toBe(3);
  expect(await follow('Escape ArrowLeft Escape')).toEqual(['More', 'Acts', 'Menu ▾']);
  expect(await menus.count()).toBe(0);
  // After a pick in a submenu, too.
  await follow('Enter ArrowDown ArrowRight');
  expect(await follow('Enter')).toEqual(['Menu ▾']);
});

test('a double click opens a dialog, and what is typed then stands in it', async () => {
  const opener = column.getByRole('button', { name: 'Dialog', exact: true });
  const dialog = page.getByRole('dialog');
  await opener.press('Enter');
  const { x, y, width, height } = (await dialog.boundingBox())!;
  await page.keyboard.press('Escape');
  // Once its title lies under the pointer, once the dark beside it.
  for (const [left, top] of [
    [x + width / 2, y + 20],
    [x + width + 20, y + height + 20],
  ]) {
    await opener.evaluate(
      (button, [left, top]) => {
        button.style.cssText = `position: fixed; left: ${left - 10}px; top: ${top - 10}px; z-index: 9`;
      },
      [left!, top!] as const,
    );
    await page.mouse.dblclick(left!, top!);
    const before = await focused();
    await page.keyboard.type('x');
    expect([await dialog.count(), await focused()]).toEqual([1, before]);
    expect(await page.evaluate(() => document.activeElement?.matches('input, textarea'))).toBe(
      true,
    );
    await page.keyboard.press('Escape');
    await page.getByRole('button', { name: 'Throw away' }).last().click();
    await dialog.first().waitFor({ state: 'detached' });
  }
  await opener.evaluate((button) => button.removeAttribute('style'));
});

test('however long Esc is held down, it closes one layer', async () => {
  await press('Dialog');
  await page.getByRole('button', { name: 'Throw away' }).press('Enter');
  for (let repeat = 0; repeat < 3; repeat++) await page.keyboard.down('Escape');
  await page.keyboard.up('Escape');
  expect(await page.getByRole('dialog').count()).toBe(1);
  await page.keyboard.press('Escape');
  expect(await page.getByRole('dialog').count()).toBe(0);
});

test('what a row explains to those who walk by keys never moves the rows under a pointer', async () => {
  const menu = column.locator('.w-states > .menu-rows');
  const explained = menu.getByRole('menuitem', { name: 'Normal size' });
  await explained.press('End');
  await page.keyboard.press('ArrowUp');
  await menu.getByText('The card has its normal size').waitFor();
  await menu.getByRole('menuitem', { name: 'Open sheet' }).hover();
  await explained.hover();
  expect(await menu.getByText('The card has its normal size').count()).toBe(0);
});

test('the keys of the screen below hear no Esc that closed a layer', async () => {
  const heard = await page.evaluateHandle(() => {
    const keys: string[] = [];
    document.addEventListener('keydown', (event) => keys.push(event.key));
    return keys;
  });
  await press('Menu ▾');
  await follow('Escape Escape');
  expect(await heard.jsonValue()).toEqual(['Enter', 'Escape']);
});

test('keys go on in a submenu that was clicked open; a press outside closes menus, but no dialog', async () => {
  await column.getByRole('button', { name: 'Menu ▾' }).click();
  await page.locator('.layer').getByRole('menuitem', { name: 'Acts' }).click();
  expect(await page.locator('.layer [role="menu"]').count()).toBe(2);
  expect(await follow('ArrowDown')).toEqual(['The first toll']);
  await page.mouse.click(5, 5);
  expect(await page.locator('.layer').count()).toBe(0);

  await press('Dialog');
  await page.mouse.click(5, 5);
  expect(await page.getByRole('dialog', { name: 'Letter' }).isVisible()).toBe(true);
  await page.keyboard.press('Escape');
});

test('a dialog keeps the focus, and gives it back to where it came from', async () => {
  await press('Dialog');
  expect(await follow('Shift+Tab Shift+Tab Shift+Tab')).toEqual(['Close', 'Write it', 'Cancel']);
  await page.getByRole('dialog').getByRole('button', { name: 'Throw away' }).press('Enter');
  expect(await focused()).toBe('Keep it');
  expect(await follow('Escape Escape')).toEqual(['Throw away', 'Dialog']);
});

test('a dialog asks before Esc or × throws away what was typed, and only then', async () => {
  const name = page.getByLabel('Folder name');
  const answer = (label: string) =>
    page.getByRole('dialog').getByRole('button', { name: label }).press('Enter');
  await press('Name');
  await page.keyboard.type('Maps');
  await follow('Escape Escape Escape');
  await answer('Go on editing');
  expect(await name.inputValue()).toBe('Maps');
  expect(await name.evaluate((field) => field === document.activeElement)).toBe(true);
  await follow('Backspace Backspace Backspace Backspace Escape');
  expect(await page.getByRole('dialog').count()).toBe(0);

  await press('Name');
  await page.keyboard.type('Maps');
  await answer('Close');
  await answer('Throw away');
  expect(await page.getByRole('dialog').count()).toBe(0);
});

test('a dialog that waits for the AI can be made small and keeps what was typed', async () => {
  await press('Dialog');
  await page.keyboard.type('The wax is still warm.');
  await page.getByRole('button', { name: 'Write it' }).click();
  await page.getByRole('button', { name: 'Minimize' }).click();
  expect(await page.getByRole('dialog').count()).toBe(0);
  expect(await page.locator('.is-afloat').innerText()).toContain('Letter: waiting for the AI…');
  await page.locator('.is-afloat').getByRole('button', { name: 'Show' }).click();
  expect(await page.getByLabel('What it says').inputValue()).toBe('The wax is still warm.');
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'Throw away' }).last().press('Enter');
});

test.each([
  { keys: 'Enter', answer: 'Kept' },
  { keys: 'Tab Enter', answer: 'Deleted' },
  { keys: 'Escape', answer: 'Kept' },
])('an ask that takes away answers "$answer" to $keys', async ({ keys, answer }) => {
  await press('Ask');
  await follow(keys);
  expect(await column.getByRole('status').last().innerText()).toBe(answer);
});
