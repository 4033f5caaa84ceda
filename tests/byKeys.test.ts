import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startExample } from './example/startExample';
import type { Program } from './program';

let corvane: Program;
let page: Page;
beforeAll(async () => {
  corvane = await startExample();
  page = corvane.page;
});
afterAll(() => corvane?.stop());

const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });

/** What a screen reader calls what has the focus. */
const focused = () =>
  page.evaluate(() => {
    const { ariaLabel, textContent } = document.activeElement!;
    return ariaLabel ?? textContent;
  });

/** So many keys a game master has the patience for while the players wait. */
const MOST_PRESSES = 12;

/** Presses these keys, and answers what then has the focus. */
async function press(...keys: string[]): Promise<string> {
  expect(keys.length).toBeLessThanOrEqual(MOST_PRESSES);
  for (const key of keys) await page.keyboard.press(key);
  return focused();
}

test('by keys alone: from the log to hit points and to a rule, from a fight to its spells', async () => {
  await button('Live').click();
  await button(/^Start session \d+$/).click();
  await expect.poll(focused).toBe('What just happened');

  const toHitPoints = ['F6', 'F6', 'Tab', 'Tab', 'Tab', 'ArrowDown', 'ArrowDown', 'Enter'];
  expect(await press(...toHitPoints)).toBe('Ilvane Soor hit points');
  await page.keyboard.type('−4');
  // Enter stores it and leaves the focus nowhere: F6 still goes on from here.
  expect(await press('Enter', 'Shift+F6', 'Shift+F6')).toBe('What just happened');
  await page.getByLabel('Ilvane Soor: 5 of 36 hit points').waitFor();

  await press('Control+k', ...'Fireball', 'Enter');
  await expect.poll(focused).toMatch(/^Fireball/);
  expect(await press('Escape')).toBe('What just happened');

  // On the desk its window takes the focus, also when the same rule is asked for again.
  await button('Desk').click();
  for (const times of ['once', 'twice']) {
    await press('Control+k', ...'Fireball', 'Enter');
    await expect.poll(focused, { message: times }).toMatch(/^Fireball/);
    await press('F6');
  }

  await button('Encounters').click();
  await page.getByText('Ambush on the Low Stair').first().click();
  await button('Run encounter').press('Enter');
  await button('Cast a spell…').waitFor();
  expect(await press('F6', 'F6', 'F6', 'F6', 'F6')).toBe('Cast a spell…');
});

test('the arrow keys choose a day of the calendar, also beyond its month; the days are one stop', async () => {
  await button('Calendar').click();
  await page.locator('[data-day][aria-current]').focus();
  expect(await press('ArrowRight', 'ArrowDown', 'ArrowDown', 'ArrowDown')).toBe('6 Lampmonth 1123');
  expect(await press('ArrowUp')).toBe('29 Marrowtide 1123');
  await page
    .getByRole('complementary', { name: 'The chosen day' })
    .getByText('29')
    .first()
    .waitFor();
  expect(await page.locator('[data-day]:not([tabindex="-1"])').count()).toBe(1);
});
