import { afterAll, beforeAll, expect, test } from 'vitest';
import { startExample } from './example/startExample';
import { type Program, showOnDesk } from './program';

let corvane: Program;
let page: Program['page'];
beforeAll(async () => {
  corvane = await startExample();
  page = corvane.page;
});
afterAll(() => corvane?.stop());

test('quick steps of the clock show at once, and are one step to take back', async () => {
  await page.getByRole('region', { name: 'Map', exact: true }).waitFor();
  const hour = page.getByRole('region', { name: 'Hour', exact: true });
  if ((await hour.count()) === 0) await showOnDesk(page, 'Hour');
  const times = await hour.evaluate(async (window) => {
    const on = window.querySelector<HTMLElement>('[title="+15 min"]')!;
    const shown: (string | null)[] = [];
    for (let press = 0; press < 5; press++) {
      on.click();
      await new Promise(requestAnimationFrame);
      shown.push(window.querySelector('.time-row b')!.textContent);
    }
    return shown;
  });
  expect(times).toEqual(['21:55', '22:10', '22:25', '22:40', '22:55']);
  await page.getByRole('button', { name: 'Undo: Moved the clock forward 1.25 h' }).click();
  await hour.getByText('21:40').waitFor();
});
