import { afterAll, beforeAll, expect, test } from 'vitest';
import { startExample } from './example/startExample';
import type { Program } from './program';

let corvane: Program;
let page: Program['page'];
beforeAll(async () => {
  corvane = await startExample();
  page = corvane.page;
});
afterAll(() => corvane?.stop());

const deskWindow = (title: string) => page.getByRole('region', { name: title, exact: true });

test('quick steps of the clock show at once, and are one step to take back', async () => {
  const hour = deskWindow('Hour');
  const times = await hour.evaluate(async (window) => {
    const on = window.querySelector<HTMLElement>('[title="+15 min"]')!;
    const shown: (string | null)[] = [];
    for (let press = 0; press < 5; press++) {
      on.click();
      // Before the next frame, which a busy computer may take long to draw.
      await Promise.resolve();
      shown.push(window.querySelector('.time-row b')!.textContent);
    }
    return shown;
  });
  expect(times).toEqual(['21:55', '22:10', '22:25', '22:40', '22:55']);
  await page.getByRole('button', { name: 'Undo: Moved the clock forward 1.25 h' }).click();
  await hour.getByText('21:40').waitFor();

  // Taken back before it was sent.
  await hour.getByTitle('+15 min').evaluate((on: HTMLElement) => {
    on.click();
    on.dispatchEvent(new KeyboardEvent('keydown', { key: 'z', ctrlKey: true, bubbles: true }));
  });
  await page.getByText('Undid: Moved the clock forward 0.25 h').waitFor();
  await hour.getByText('21:40').waitFor();
});

test('a moon gets another look from its window', async () => {
  const moon = deskWindow('Moon');
  await moon.getByRole('img').click({ button: 'right' });
  await page.getByRole('menuitem', { name: /look…$/ }).click();
  await page.getByRole('radio', { name: 'Blood moon' }).waitFor();

  // The desk of a smaller window has no room for the moon, but what was chosen isn't lost with it.
  const size = page.viewportSize()!;
  await page.setViewportSize({ width: 1000, height: 700 });
  await moon.waitFor({ state: 'detached' });
  await page.getByRole('button', { name: 'Save' }).click();
  await page.setViewportSize(size);
  await moon.getByTitle(/Blood moon/).waitFor();
});

test('surroundings follow what the DM chose for this place', async () => {
  // Where there is room for it, the window comes up by itself.
  await page.setViewportSize({ width: 1920, height: 1000 });
  const around = deskWindow('Surroundings');
  await around.getByRole('button', { name: 'Location ▾' }).click();
  await page.getByRole('menuitemcheckbox', { name: 'Underground' }).click();
  await around.getByText('52 °F (11 °C), cool.').waitFor();
  await around.getByText(/^Above ground it is night/).waitFor();
});

test('the last step of the clock is kept when the campaign is closed right after it', async () => {
  await page.getByRole('button', { name: 'Setup' }).click();
  const close = page.getByRole('menuitem', { name: 'Close this campaign' });
  await close.evaluate((row: HTMLElement) => {
    document.querySelector<HTMLElement>('[title="+1 h"]')!.click();
    row.click();
  });
  await page.getByRole('button', { name: /^The Hollow Tide/ }).click();
  await deskWindow('Hour').getByText('22:40').waitFor();
});

test('what moves by itself rests while nobody touches the window', async () => {
  const alone = await page.context().newPage();
  await alone.clock.install();
  await alone.goto(page.url());
  const resting = () => alone.locator(':root[data-left-alone]').count();
  await alone.getByRole('main').first().waitFor();
  expect(await resting()).toBe(0);
  await alone.clock.fastForward(60_000);
  await expect.poll(resting).toBe(1);
  await alone.mouse.move(300, 300);
  await expect.poll(resting).toBe(0);
  await alone.close();
});
