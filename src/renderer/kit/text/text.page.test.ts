import { openKitPage } from '@tests/kitPage';
import type { Page } from 'playwright-core';
import { beforeEach, expect, test } from 'vitest';

const NOTES = '#adventure-notes';
const SAME_NOTES = '#adventure-same';

let page: Page;
beforeEach(async () => {
  page = await openKitPage(['Texts']);
  return () => page.close();
});

/** The words that a field marks as links. */
const linkedIn = (field: string) =>
  page.locator(`.marked-text:has(${field}) .linked`).allTextContents();

async function rightClick(field: string, mark: string): Promise<void> {
  const box = await page.locator(`.marked-text:has(${field}) ${mark}`).boundingBox();
  await page.mouse.click(box!.x + 8, box!.y + 8, { button: 'right' });
}

test('Enter goes on with a list and ends it, and Ctrl+Z takes each back by itself', async () => {
  await page.focus(NOTES);
  await page.keyboard.type('3) x');
  const texts = [];
  for (const key of ['Enter', 'Enter', 'Control+z', 'Control+z', 'Control+d', 'Control+z']) {
    await page.keyboard.press(key);
    texts.push(await page.inputValue(NOTES));
  }
  expect(texts).toEqual(['3) x\n4) ', '3) x\n', '3) x\n4) ', '3) x', '3) x\n3) x', '3) x']);
});

const focusedId = () => page.evaluate(() => document.activeElement!.id);

test('Tab leads through a text and out of its plain lines; it indents a list that is being written', async () => {
  await page.fill(NOTES, '- x');
  await page.focus(NOTES);
  const texts = [];
  for (const key of ['Tab', 'Shift+Tab', 'End', 'Tab', 'Shift+Tab', 'Tab', 'Escape', 'Tab']) {
    await page.keyboard.press(key);
    texts.push((await focusedId()) === NOTES.slice(1) ? await page.inputValue(NOTES) : 'left');
  }
  expect(texts).toEqual(['left', '- x', '- x', '\t- x', '- x', '\t- x', '- x', 'left']);

  await page.fill(NOTES, '');
  await page.keyboard.type('plain');
  await page.keyboard.press('Tab');
  const next = await focusedId();
  await page.focus(NOTES);
  // A blank at its end isn't stored, so the text in the field changes as it is left.
  await page.keyboard.press('End');
  await page.keyboard.type(' and ');
  await page.keyboard.press('Control+Enter');
  await page.keyboard.press('Tab');
  expect([await focusedId(), await page.inputValue(NOTES)]).toEqual([next, 'plain and']);
});

test('what Esc took away comes back with Ctrl+Z, and by the notice once the field is left', async () => {
  await page.focus(NOTES);
  await page.keyboard.type('half a recap');
  await page.keyboard.press('Escape');
  expect(await page.inputValue(NOTES)).toBe('');
  await page.keyboard.press('Control+z');
  expect(await page.inputValue(NOTES)).toBe('half a recap');
  await page.keyboard.press('Escape');
  await page.keyboard.press('Tab');
  await page.getByRole('button', { name: 'Bring it back' }).click();
  await expect.poll(() => page.inputValue(NOTES)).toBe('half a recap');
});

test('names link while they are typed, wherever the line moves', async () => {
  await page.focus(NOTES);
  await page.keyboard.type('Oriel saw oriel');
  expect(await linkedIn(NOTES)).toEqual(['Oriel']);
  await page.keyboard.press('Home');
  await page.keyboard.type('Dunstan Pell\nand ');
  expect(await linkedIn(NOTES)).toEqual(['Dunstan Pell', 'Oriel']);

  // The marks lie exactly under the words, so a click opens the card it seems to open.
  const box = await page.locator(`.marked-text:has(${NOTES}) .linked`).last().boundingBox();
  await page.mouse.click(box!.x + 8, box!.y + 8);
  expect(await page.getByRole('complementary', { name: 'Oriel' }).isVisible()).toBe(true);
});

test('a date in a text opens with the sentence it stands in', async () => {
  await page.fill(NOTES, 'Fog. He sails on the night of the new moon!\nOr never.');
  const date = await page.locator(`.marked-text:has(${NOTES}) .dateword`).boundingBox();
  await page.mouse.click(date!.x + 8, date!.y + 8);
  await page
    .getByText('the night of the new moon, in DM notes: He sails on the night of the new moon!')
    .waitFor();
});

test('a name can stop linking, and any words can be linked to a card', async () => {
  await page.fill(NOTES, 'Oriel keeps the ninth bell');
  await rightClick(NOTES, '.linked');
  await page.getByRole('menuitem', { name: 'Stop linking “Oriel” by itself' }).click();
  await expect.poll(() => linkedIn(NOTES)).toEqual([]);

  await page.focus(NOTES);
  await page.keyboard.press('End');
  for (let step = 0; step < 'ninth bell'.length; step++)
    await page.keyboard.press('Shift+ArrowLeft');
  await page.keyboard.press('ContextMenu');
  await page.getByRole('menuitem', { name: 'Link “ninth bell” to a card…' }).click();
  await page.keyboard.type('gullhallow');
  await page.keyboard.press('Enter');
  await expect.poll(() => linkedIn(NOTES)).toEqual(['ninth bell']);
  await expect.poll(() => linkedIn(SAME_NOTES)).toEqual(['ninth bell']);
  await page.keyboard.type('!');
  expect(await page.inputValue(NOTES)).toBe('Oriel keeps the ninth bell!');
});

test('a text that has no room left stops, with a word about it', async () => {
  const clue = '#adventure-clue';
  const word = page.getByText('No more than 30 characters fit here.');
  await page.fill(clue, 'Oriel keeps the ninth bell');
  await page.focus(clue);
  await page.keyboard.press('End');
  await page.keyboard.type(' and');
  expect(await word.count()).toBe(0);
  await page.keyboard.type('!');
  expect([await page.inputValue(clue), await word.count()]).toEqual([
    'Oriel keeps the ninth bell and',
    1,
  ]);
  await page.keyboard.press('Backspace');
  expect(await word.count()).toBe(0);
});

test('what is being typed outlives a change from elsewhere, and the closing of its window', async () => {
  await page.focus(NOTES);
  await page.keyboard.type('half a sen');
  await page.locator(SAME_NOTES).evaluate((field: HTMLTextAreaElement) => {
    Object.getOwnPropertyDescriptor(HTMLTextAreaElement.prototype, 'value')!.set!.call(
      field,
      'new',
    );
    field.dispatchEvent(new Event('input', { bubbles: true }));
    field.dispatchEvent(new FocusEvent('focusout', { bubbles: true }));
  });
  await page.keyboard.type('tence');
  expect([await page.inputValue(SAME_NOTES), await page.inputValue(NOTES)]).toEqual([
    'new',
    'half a sentence',
  ]);
  await page.evaluate(() => dispatchEvent(new Event('pagehide')));
  await expect.poll(() => page.inputValue(SAME_NOTES)).toBe('half a sentence');
});

test('a key in 20,000 characters with 2,000 names costs little more than in a bare field', async () => {
  const line = 'Oriel met Mara of House 8 by the old gate, and nobody in the harbour knew why. ';
  const text = `${line.repeat(5)}\n`.repeat(50);
  await page.fill(NOTES, text);
  await page.locator(NOTES).evaluate((field: HTMLTextAreaElement) => {
    const bare = Object.assign(document.createElement('textarea'), {
      id: 'bare',
      className: 'area',
      value: field.value,
    });
    bare.style.height = `${field.closest<HTMLElement>('.marked')!.offsetHeight}px`;
    field.closest('.field')!.append(bare);
  });

  // The processor time of the page alone: other programs hardly change how two such times compare.
  const meter = await page.context().newCDPSession(page);
  await meter.send('Performance.enable', { timeDomain: 'threadTicks' });
  const keyMs = async (field: string): Promise<number> => {
    await page.locator(field).evaluate((field: HTMLTextAreaElement) => {
      field.focus();
      field.setSelectionRange(10_000, 10_000);
    });
    const times = [];
    for (const key of 'Then Tomas of House 17 rang.') {
      const before = await worked();
      await page.keyboard.press(key === ' ' ? 'Space' : key);
      await page.evaluate(
        () => new Promise((done) => requestAnimationFrame(() => setTimeout(done))),
      );
      times.push((await worked()) - before);
    }
    return times.toSorted((a, b) => a - b)[times.length >> 1]!;
  };
  const worked = async (): Promise<number> => {
    const { metrics } = await meter.send('Performance.getMetrics');
    return metrics.find(({ name }) => name === 'TaskDuration')!.value * 1000;
  };
  // Measured anew where the computer had much else to do just then: what is slow stays so.
  await expect.poll(async () => (await keyMs(NOTES)) / (await keyMs('#bare'))).toBeLessThan(3);
});
