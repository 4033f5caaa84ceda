import { openKitPage } from '@tests/kitPage';
import type { Page } from 'playwright-core';
import { beforeAll, expect, test } from 'vitest';

let page: Page;
beforeAll(async () => {
  page = await openKitPage(['Buttons']);
});
const show = (html: string) => page.evaluate((html) => (document.body.innerHTML = html), html);

test('F6 leads from part to part of a screen, and back to where one was in it', async () => {
  await show(`
    <nav><button>Desk</button><button aria-current="page">Board</button></nav>
    <main><button>One card</button><button>Other card</button><aside>No button</aside></main>
    <aside><i role="separator" tabindex="0">Grip</i><button>Links</button></aside>`);
  await page.getByText('Other card').focus();
  const names = [];
  for (const key of ['F6', 'F6', 'F6', 'Shift+F6', 'Shift+F6']) {
    await page.keyboard.press(key);
    names.push(await page.evaluate(() => document.activeElement!.textContent));
  }
  expect(names).toEqual(['Links', 'Board', 'Other card', 'Board', 'Links']);
});

test('a button in a row also says what the row is about, unless its own name does', async () => {
  await show(`<ul>
    <li><b>Old Debts</b> a storyline <button>Remove</button></li>
    <li>The mill burns <button class="ink-button">Undo to here</button></li>
    <li><b>Mira</b> <button aria-label="Remove Mira">×</button></li></ul>`);
  const said = [];
  for (const button of await page.getByRole('button').all()) {
    await button.focus();
    said.push(await button.evaluate((button) => button.ariaDescription));
  }
  expect(said).toEqual(['Old Debts', 'The mill burns', null]);
});
