import { afterAll, beforeAll, expect, test } from 'vitest';
import { startExample } from './example/startExample';
import type { Program } from './program';

const COLUMNS = 80;
const ROWS = 45;
/** Of the cards from edge to edge. */
const BETWEEN = { x: 250, y: 170 };
/** Below the example's own cards. */
const TOP = 20_000;

let corvane: Program;
beforeAll(async () => {
  corvane = await startExample((campaign) => {
    const boardId = campaign.globalBoard().id;
    campaign.log.run('Imported the cards', (write) => {
      for (let at = 0; at < COLUMNS * ROWS; at++) {
        const [column, row] = [at % COLUMNS, Math.floor(at / COLUMNS)];
        const position = { x: column * BETWEEN.x, y: TOP + row * BETWEEN.y };
        campaign.insertEntity(write, { boardId, type: 'NPC', name: `${column} ${row}`, position });
      }
    });
    campaign.setSetting('getting_started', 'done', 'Finished the guide');
  });
});
afterAll(() => corvane?.stop());

test('of thousands of cards those near the view are on the page, and the arrow keys reach all', async () => {
  const { page } = corvane;
  const boardId = await page.evaluate(async () => {
    const info = await window.corvane.invoke('campaign:info');
    return info.ok ? (info.value as { globalBoardId: string }).globalBoardId : '';
  });
  const view = JSON.stringify({ x: 100, y: 100 - TOP, zoom: 1 });
  await page.evaluate(
    ([key, view]) => localStorage.setItem(key!, view!),
    [`cv.boardView.${boardId}`, view],
  );
  await page.reload();
  await page.getByRole('button', { name: 'Board', exact: true }).click();
  const card = (name: string) => page.getByRole('group', { name: `NPC: ${name}`, exact: true });

  await card('0 0').click();
  expect(await page.locator('.react-flow__node').count()).toBeLessThan(200);
  expect(await card('30 0').count()).toBe(0);
  for (let step = 1; step <= 30; step++) await page.keyboard.press('ArrowRight');
  for (let step = 1; step <= 20; step++) await page.keyboard.press('ArrowDown');
  await expect.poll(() => card('30 20').evaluate((at) => at === document.activeElement)).toBe(true);
  await card('30 20').getByRole('heading').waitFor();
  await page.keyboard.press('Delete');
  await expect.poll(() => card('30 20').count()).toBe(0);
  await page.keyboard.press('ArrowUp'); // from the nearest, which is above or below
  await expect.poll(() => card('30 18').or(card('30 19')).count()).toBeGreaterThan(0);
});
