import type { Page } from 'playwright-core';
import { beforeAll, expect, test } from 'vitest';
import { openKitPage } from '../../../../tests/kitPage';

let page: Page;
beforeAll(async () => {
  page = await openKitPage();
});

test('a picker over 5,000 cards opens like one over three places, and scrolls smoothly', async () => {
  await page.locator('#adventure-card').scrollIntoViewIfNeeded();
  // The processor time of the page alone: other programs hardly change how two such times compare.
  const meter = await page.context().newCDPSession(page);
  await meter.send('Performance.enable', { timeDomain: 'threadTicks' });
  const worked = async (): Promise<number> => {
    const { metrics } = await meter.send('Performance.getMetrics');
    return metrics.find(({ name }) => name === 'TaskDuration')!.value * 1000;
  };
  const openMs = async (id: string): Promise<number> => {
    const before = await worked();
    await page.locator(id).evaluate(async (button: HTMLElement) => {
      button.click();
      await new Promise((done) => requestAnimationFrame(() => setTimeout(done)));
    });
    const ms = (await worked()) - before;
    await page.keyboard.press('Escape');
    return ms;
  };
  const times = { cards: [] as number[], places: [] as number[] };
  for (let time = 0; time < 5; time++) {
    times.cards.push(await openMs('#adventure-card'));
    times.places.push(await openMs('#adventure-place'));
  }
  expect(middle(times.cards)).toBeLessThan(2 * middle(times.places));

  await page.locator('#adventure-card').click();
  const frames = 100;
  const before = await worked();
  await page.locator('.pick-list').evaluate(async (list, frames) => {
    for (let frame = 0; frame < frames; frame++) {
      list.scrollTop += 300;
      await new Promise(requestAnimationFrame);
    }
  }, frames);
  expect(((await worked()) - before) / frames).toBeLessThan(middle(times.places));
  await page.keyboard.press('Escape');
});

const middle = (times: number[]): number => times.toSorted((a, b) => a - b)[times.length >> 1]!;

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
