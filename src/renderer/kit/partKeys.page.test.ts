import { openKitPage } from '@tests/kitPage';
import type { Page } from 'playwright-core';
import { beforeAll, expect, test } from 'vitest';

let page: Page;
beforeAll(async () => {
  page = await openKitPage(['Buttons']);
});
const show = (html: string) => page.evaluate((html) => (document.body.innerHTML = html), html);

/** Presses the keys and answers where each has led. */
async function follow(...keys: string[]): Promise<(string | null)[]> {
  const names = [];
  for (const key of keys) {
    await page.keyboard.press(key);
    names.push(await page.evaluate(() => document.activeElement!.textContent));
  }
  return names;
}

test('F6 leads from part to part of a screen, and back to where one was in it', async () => {
  await show(`
    <nav><button>Desk</button><button aria-current="page">Board</button></nav>
    <main><button>One card</button><button>Other card</button><aside>No button</aside></main>
    <aside><i role="separator" tabindex="0">Grip</i><button>Links</button></aside>`);
  await page.getByText('Other card').focus();
  expect(await follow('F6', 'F6', 'F6', 'Shift+F6', 'Shift+F6')).toEqual([
    'Links',
    'Board',
    'Other card',
    'Board',
    'Links',
  ]);
});

test('F6 stops at each named section, at nothing folded away, and goes on from where one was last', async () => {
  await show(`
    <nav><button>Board</button></nav>
    <main>
      <section aria-label="Log"><button style="visibility: hidden">Tool</button><input></section>
      <section aria-label="Party"><button>Mira</button>
        <section aria-label="Mira"><button>Heal</button></section></section>
      <section aria-label="Map"><button>Zoom</button></section>
    </main>`);
  await page.getByRole('textbox').focus();
  await page.evaluate(() => (document.activeElement as HTMLElement).blur()); // as Enter does
  expect(await follow('F6', 'F6', 'F6', 'F6', 'F6')).toEqual(['Mira', 'Zoom', 'Board', '', 'Mira']);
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

test('a press on a button counts, also where the field that loses the focus moves the page', async () => {
  await show(`<input onblur="this.nextElementSibling.remove()"><p style="height: 90px">A hint</p>
    <button onclick="this.textContent += '!'">Add</button><button>Other</button>`);
  const pressed = page.getByRole('button', { name: 'Add' });
  await page.getByRole('textbox').focus();
  await pressed.click();
  await pressed.click();
  // Who moves away before letting go thinks better of it.
  const { x, y } = (await pressed.boundingBox())!;
  await page.mouse.move(x + 3, y + 3);
  await page.mouse.down();
  await page.mouse.move(x + 3, y + 60);
  await page.mouse.up();
  expect(await pressed.textContent()).toBe('Add!!');
});
