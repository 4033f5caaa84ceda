import type { BoardView } from '@shared/board/boards';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startExample } from './example/startExample';
import { ask, type Program } from './program';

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

/** Opens the board with its first card near the upper left corner. */
async function openAt(zoom: number): Promise<string> {
  const { page } = corvane;
  const { globalBoardId } = (await ask(page, 'campaign:info')) as { globalBoardId: string };
  const view = JSON.stringify({ x: 100, y: 100 - TOP * zoom, zoom });
  await page.evaluate(
    ([key, view]) => localStorage.setItem(key!, view!),
    [`cv.boardView.${globalBoardId}`, view],
  );
  await page.reload();
  await page.getByRole('button', { name: 'Board', exact: true }).click();
  return globalBoardId;
}

test('of thousands of cards those near the view are on the page, and the arrow keys reach all', async () => {
  const { page } = corvane;
  await openAt(1);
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

test('200 cards in a box drawn from afar, most of them not on the page, are carried as one and put back as one', async () => {
  const { page } = corvane;
  const zoom = 0.12;
  const boardId = await openAt(zoom);
  const canvas = page.getByRole('main');
  await canvas.locator('.board-paint[style]').waitFor();
  const corner = (await canvas.boundingBox())!;
  const moveTo = (column: number, row: number) =>
    page.mouse.move(
      corner.x + 100 + column * BETWEEN.x * zoom,
      corner.y + 100 + row * BETWEEN.y * zoom,
      { steps: 3 },
    );
  const places = async () => {
    const { items } = (await ask(page, 'board:view', { boardId })) as BoardView;
    return new Map(items.map(({ id, x, y }) => [id, { x, y }]));
  };
  const before = await places();
  /** How many cards have gone which way. */
  const ways = async () => {
    const counts = new Map<string, number>();
    for (const [id, { x, y }] of await places()) {
      const from = before.get(id)!;
      const way = `${x - from.x} ${y - from.y}`;
      counts.set(way, (counts.get(way) ?? 0) + 1);
    }
    return [...counts.values()].sort((a, b) => a - b);
  };

  await moveTo(0.95, 4.9);
  await page.keyboard.down('Shift');
  await page.mouse.down();
  await moveTo(20.95, 14.9);
  await page.mouse.up();
  await page.keyboard.up('Shift');
  expect(await page.locator('.react-flow__node.selected').count()).toBeLessThan(200);

  await moveTo(10.08, 10.1); // near a corner, as hands do
  await page.mouse.down();
  await moveTo(15, 20);
  await page.mouse.up();
  await expect.poll(ways).toEqual([200, before.size - 200]);
  await page.keyboard.press('Control+z');
  await expect.poll(ways).toEqual([before.size]);
});
