import type { SearchAnswer } from '@shared/cards/librarySearch';
import type { DeskView } from '@shared/desk/deskView';
import type { MapScreenView } from '@shared/places/mapScreen';
import type { HistoryView } from '@shared/store/history';
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startExample } from './example/startExample';
import { ask, type Program, refuse } from './program';
import { openPanel } from './sidePanel';

let corvane: Program;
let page: Page;
beforeAll(async () => {
  corvane = await startExample();
  page = corvane.page;
  await button('Map').click();
});
afterAll(() => corvane?.stop());

const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
const frame = () => page.getByRole('application', { name: /^Map of/ });
const corners = () => page.locator('.map-corner');
const regions = async () => {
  const { map } = (await ask(page, 'desk:view')) as DeskView;
  return ((await ask(page, 'mapscreen:view', { mapId: map!.id })) as MapScreenView).regions;
};
const outlineOf = async (place: string) =>
  (await regions()).find(({ name }) => name === place)?.polygon;
const lastStep = async () => ((await ask(page, 'history:view')) as HistoryView).log[0]!.label;

async function click(x: number, y: number, button: 'left' | 'right' = 'left') {
  await frame().click({ position: { x, y }, button });
}

test('the menu of a name is that of its own place, whatever lies under the letters', async () => {
  await button('Vessary').click({ button: 'right' });
  await page.getByRole('menuitem', { name: 'Edit the shape of Vessary' }).waitFor();
  await page.keyboard.press('Escape');
});

test('a place that has a card is drawn by its name, whatever the letter case', async () => {
  const before = await lastStep();
  await button('Region').click();
  for (const [x, y] of [
    [120, 520],
    [180, 520],
    [180, 580],
    [5, 5],
  ] as const)
    await click(x, y);
  await page.keyboard.press('Control+z');
  expect(await lastStep()).toBe(before);
  await click(120, 580);
  await page.keyboard.press('Enter');
  const dialog = page.getByRole('dialog', { name: 'New region' });
  await dialog.press('Escape');
  await dialog.waitFor({ state: 'detached' });
  await page.getByText('4 points.').waitFor();

  await button('Finish (Enter)').click();
  await dialog.getByLabel('Name of the new location').fill('THE LOW STAIR');
  await dialog.getByText('The Low Stair is already a place card').waitFor();
  await page.keyboard.press('Enter');
  await page.getByRole('heading', { name: 'The Low Stair' }).waitFor();
  expect(await outlineOf('The Low Stair')).toHaveLength(4);
  expect(await lastStep()).toBe('Drew region The Low Stair');
});

test('a new shape that could not be saved is still there to be saved', async () => {
  await click(150, 550, 'right');
  await page.getByRole('menuitem', { name: 'Edit the shape of The Low Stair' }).click();
  await corners().last().click();
  await page.keyboard.press('Delete');
  await expect.poll(() => corners().count()).toBe(3);
  await page.getByLabel('What the players see').press('a');
  expect(await corners().count()).toBe(3);

  const allow = await refuse(page, 'region:update');
  await button('Save shape').click();
  await page.locator('.toast').waitFor();
  await allow();
  await button('Save shape').click();
  await corners().first().waitFor({ state: 'detached' });
  expect(await outlineOf('The Low Stair')).toHaveLength(3);
});

test('a removed region comes back from History as it was', async () => {
  const before = await outlineOf('The Low Stair');
  await button(/^More: show on board/).click();
  await page.getByRole('menuitem', { name: 'Remove region' }).click();
  await page.getByRole('heading', { name: 'Using the map' }).waitFor();
  expect(await outlineOf('The Low Stair')).toBeUndefined();

  await button('Board').click();
  await openPanel(page, 'History');
  const row = page.getByRole('listitem').filter({ hasText: 'The Low Stair' });
  await row.getByRole('button', { name: /^Restore/ }).click();
  await expect.poll(() => outlineOf('The Low Stair')).toEqual(before);
});

test('a place that is renamed to a card that there is becomes that card, not its twin', async () => {
  await ask(page, 'region:create', {
    mapId: ((await ask(page, 'desk:view')) as DeskView).map!.id,
    newName: 'Unnamed mill',
    polygon: [
      [900, 100],
      [950, 100],
      [950, 150],
    ],
  });
  await page.keyboard.press('Control+k');
  await page.getByRole('combobox', { name: 'Find' }).fill('@Unnamed mill');
  await page.getByRole('dialog').getByRole('button', { name: 'Map' }).click();
  await button('More: show on board, edit shape, rename, remove region').click();
  await page.getByRole('menuitem', { name: 'Rename…' }).click();
  await page.keyboard.type('the sunken nave');
  const dialog = page.getByRole('dialog', { name: 'Rename the place' });
  await dialog.getByText('The Sunken Nave is already a place card').waitFor();
  await page.keyboard.press('Enter');
  await page.getByRole('heading', { name: 'The Sunken Nave' }).waitFor();
  const { results } = (await ask(page, 'library:search', {
    query: 'sunken nave',
    type: 'LOCATION',
  })) as SearchAnswer;
  expect(results).toHaveLength(1);
});
