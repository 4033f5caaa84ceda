import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import type { DeskView } from '@shared/desk/deskView';
import type { Page } from 'playwright-core';
import sharp from 'sharp';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startExample } from './example/startExample';
import { ask, type Program } from './program';

let corvane: Program;
let page: Page;
const folder = mkdtempSync(path.join(tmpdir(), 'corvane-maps-'));
beforeAll(async () => {
  corvane = await startExample();
  page = corvane.page;
  await page.getByRole('button', { name: 'Map', exact: true }).click();
});
afterAll(async () => {
  await corvane?.stop();
  rmSync(folder, { recursive: true, force: true });
});

const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
const frame = () => page.getByRole('application', { name: /^Map of/ });
const zoomed = () => page.getByLabel('Map zoom').getByRole('status').innerText();
const shownMap = async () => ((await ask(page, 'desk:view')) as DeskView).map!;

async function choosePicture(name: string, width: number, confirm: string) {
  const file = path.join(folder, name);
  const create = { width, height: width / 2, channels: 3, background: '#86a' } as const;
  await sharp({ create }).jpeg().toFile(file);
  const dialog = page.getByRole('dialog');
  await dialog.getByLabel('Name', { exact: true }).fill(file);
  await dialog.getByRole('button', { name: confirm }).click();
}

test('a map fills its frame with the party in sight, and one button shows all of it', async () => {
  const party = (await frame().getByTitle('The party: drag to move them').boundingBox())!;
  const [around, picture] = [
    (await frame().boundingBox())!,
    (await frame().locator('img').first().boundingBox())!,
  ];
  expect(picture.height).toBeCloseTo(around.height, 0);
  expect(picture.width).toBeGreaterThan(around.width);
  expect(Math.abs(party.x + party.width / 2 - around.x - around.width / 2)).toBeLessThan(80);

  // A name that would lie on the frame's edge moves aside.
  const land = frame().getByRole('button', { name: 'The Marrow Coast', exact: true });
  const name = (await land.boundingBox())!;
  const steps = Math.round((name.x + name.width / 2 - around.x) / 60);
  for (let step = 0; step < steps; step++) await frame().press('ArrowRight');
  await expect.poll(async () => (await land.boundingBox())!.x).toBeGreaterThan(around.x);
  await button('Fit').click();
  await expect.poll(zoomed).toBe('100%');
});

test('a click in a town chooses the town, beside it the land; from there the way leads to its card on the board', async () => {
  await button('Board').click();
  await button('Map view').click();
  const name = (await button('Vessary').boundingBox())!;
  const [x, y] = [name.x + name.width / 2, name.y - 12];
  await page.mouse.click(x, y);
  await page.getByRole('heading', { name: 'Vessary' }).waitFor();
  await page.mouse.click(x + 50, y);
  await page.getByRole('heading', { name: 'The Marrow Coast' }).waitFor();

  await button(/^More: show on board/).click();
  await page.getByRole('menuitem', { name: 'Show on board' }).click();
  await button('Back to the cards').waitFor({ state: 'detached' });
  await page.locator('.board-region.is-selected', { hasText: 'The Marrow Coast' }).waitFor();
  await button('Map').click();
});

test('a picture becomes a map, with the scale of a bar that was laid over it', async () => {
  await button('New map').click();
  await button(/^Import a map or/).click();
  await choosePicture('Harbour.JFIF', 3000, 'Import map');
  await button('Draw them myself on the Map').click();
  await page.getByRole('heading', { name: 'Harbour', level: 1 }).waitFor(); // of the Map itself
  await expect.poll(async () => (await shownMap()).url).toMatch(/maps\/[-\w]+\.jpg$/);

  const setter = page.getByRole('form', { name: 'Set map scale' });
  await button('Scale and grid').click();
  await page.getByLabel('Grid', { exact: true }).fill('10');
  await page.getByLabel('Grid', { exact: true }).press('Enter');
  await setter.waitFor({ state: 'detached' });
  expect(await shownMap()).toMatchObject({ widthKm: null, gridCols: 10 });

  await frame().press('0');
  await expect.poll(zoomed).toBe('100%');
  await button('Scale and grid').click();
  await page.getByLabel('Length of the bar').fill('1000');
  await page.getByText('Type a length from 1 to 999.').waitFor();
  expect(await button('Save').isDisabled()).toBe(true);
  await page.getByLabel('Length of the bar').fill('2');
  const end = (await page.getByLabel('Right end of the bar').boundingBox())!;
  const start = (await page.getByLabel('Left end of the bar').boundingBox())!;
  // A tenth of the picture, which fills the frame from side to side.
  const across = (await frame().boundingBox())!.width / 10;
  await page.mouse.move(end.x + 4, end.y + 20);
  await page.mouse.down();
  await page.mouse.move(start.x + 4 + across, end.y + 20, { steps: 4 });
  await page.mouse.up();
  await page.getByLabel('Grid', { exact: true }).fill('20');
  await page.getByText('Show lines').click();
  await page.getByLabel('Length of the bar').press('Enter');
  await setter.waitFor({ state: 'detached' });
  await page.getByRole('img', { name: 'Scale: 2.5 miles' }).waitFor();
  expect(await shownMap()).toMatchObject({
    widthKm: expect.closeTo(32.19, 0),
    scaleLen: 2,
    gridCols: 20,
    gridRows: 10,
    gridShown: true,
  });
});

test('a new picture of twice the size keeps scale and grid; one undo brings the old one back', async () => {
  const before = await shownMap();
  await button('More about this map').click();
  await page.getByRole('menuitem', { name: 'New picture for this map…' }).click();
  await choosePicture('Larger.jpg', 6000, 'Use this picture');
  await page.getByText('6,000 × 3,000').waitFor();
  const { widthKm, gridCols } = before;
  expect(await shownMap()).toMatchObject({ width: 6000, widthKm, gridCols });
  await page.keyboard.press('Control+z');
  await page.getByText('3,000 × 1,500').waitFor();
  expect(await shownMap()).toEqual(before);
});

test('a map opens as it was left, on the desk as well', async () => {
  const box = (await frame().boundingBox())!;
  await page.mouse.move(box.x + 30, box.y + box.height / 2);
  await page.mouse.wheel(0, -900);
  await expect.poll(zoomed).toBe('386%');
  const left = await frame().locator('img').first().getAttribute('style');
  const { id } = await shownMap();
  const stored = () => page.evaluate((key) => localStorage.getItem(key), `cv.mapView.${id}`);
  await expect.poll(stored).toMatch(/"z":3\.8/);

  await button('Desk').click();
  await page.getByRole('radio', { name: 'Map' }).click();
  await expect.poll(zoomed).toBe('386%');
  await button('Map').click();
  await expect.poll(zoomed).toBe('386%');
  await expect.poll(() => frame().locator('img').first().getAttribute('style')).toBe(left);
  await frame().press('0');
  await expect.poll(zoomed).toBe('100%');
});
