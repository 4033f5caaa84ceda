import type { MapScreenView } from '@shared/places/mapScreen';
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startExample } from './example/startExample';
import { ask, type Program, refuse } from './program';

let corvane: Program;
let page: Page;
let mapId: string;
beforeAll(async () => {
  corvane = await startExample((campaign) => {
    const [map] = campaign.maps();
    mapId = map!.id;
    // 1,500 pixels: the way below is half of it.
    campaign.setMapScale(mapId, 100);
    campaign.startSession();
    campaign.moveParty({ mapId, x: 300, y: 900, minutes: 0 });
  });
  page = corvane.page;
  await page.getByRole('button', { name: 'Map', exact: true }).click();
});
afterAll(() => corvane?.stop());

const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
const travel = () => page.getByRole('form', { name: 'Travel' });
const strip = () => page.getByRole('status').filter({ hasText: 'On the road to' });
const party = async () => ((await ask(page, 'mapscreen:view', { mapId })) as MapScreenView).party!;

/** Drags the party by a share of the picture's width. */
async function drag(share: number) {
  const banner = page.getByTitle(/: drag to move them$/);
  // After a trip that was given up the map glides back to where it was.
  const place = async () => (await page.locator('.map-picture').boundingBox())!;
  let picture = await place();
  for (let before = 0; before !== picture.x; picture = await place()) {
    before = picture.x;
    await page.waitForTimeout(150);
  }
  await banner.hover();
  const token = (await banner.boundingBox())!;
  const [x, y] = [token.x + token.width / 2, token.y + token.height / 2];
  await page.mouse.down();
  await page.mouse.move(x + picture.width * share, y, { steps: 4 });
  await page.mouse.up();
}

test('the party is dragged to where it goes, walks there as the clock moves, and its trip is told', async () => {
  await drag(0.5);
  await expect.poll(() => travel().getByLabel('Hours').inputValue()).toBe('10');
  await travel().getByText('On the road: 3 checks').waitFor();
  await page.keyboard.press('Escape');
  await travel().waitFor({ state: 'detached' });
  expect((await party()).road).toBeNull();

  await drag(0.5);
  await travel().getByLabel('Hours').fill('2');
  await travel().getByLabel('Minutes').fill('0');
  await page.keyboard.press('Enter');
  await strip().getByText('2 h 0 min to go').waitFor();
  await button('Arrive now').click();
  await strip().waitFor({ state: 'detached' });
  expect((await party()).x).toBeCloseTo(1050, -1);

  await button('Travel log').click();
  await page.getByRole('region', { name: 'Travel log' }).getByText('31 mi · 2 h').waitFor();
});

test('a way is drawn point by point, and can be given up', async () => {
  await button('OK').click(); // what the clock has passed
  await button('Close the travel log').click();
  await drag(-0.2);
  await travel().getByRole('button', { name: 'Draw path' }).click();
  const { x, y, width, height } = (await page.locator('.map-picture').boundingBox())!;
  await page.mouse.click(x + width * 0.6, y + height * 0.8);
  await page.mouse.click(x + width * 0.5, y + height * 0.9);
  await page.keyboard.press('Enter');
  await travel().getByText('2 points').waitFor();
  // The way that was drawn isn't thrown away by a key.
  await travel().getByLabel('Hours').press('Escape');
  await travel().getByRole('button', { name: 'Edit' }).click();
  await page
    .getByRole('group', { name: 'Draw path' })
    .getByText('Drag a point to move it')
    .waitFor();
  await page.getByRole('application').focus();
  await page.keyboard.press('Escape');
  await travel().getByText('2 points').waitFor();
  await travel().getByRole('button', { name: 'Teleport' }).click();
  await travel().waitFor({ state: 'detached' });
  expect((await party()).x).toBeCloseTo(750, -1);
});

test('a trip is tried again after a failure, sets out once, and is taken back from the log', async () => {
  await drag(0.2);
  const hours = travel().getByLabel('Hours');
  await hours.fill('5');
  await travel().getByRole('button', { name: 'Roll check 2' }).click();
  await travel().getByRole('button', { name: 'Roll again' }).waitFor();
  await hours.fill('9h');
  await travel().getByText('On the road: 3 checks').waitFor();
  await travel().getByRole('button', { name: 'Roll check 2' }).waitFor();
  await travel().getByLabel('Pace').selectOption('Mounted');
  await expect.poll(() => hours.inputValue()).toBe('1');

  const allow = await refuse(page, 'party:move');
  await hours.press('Enter');
  await page.getByText('Unknown request').waitFor();
  await allow();
  await hours.press('Enter');
  await page.keyboard.press('Enter');
  await travel().waitFor({ state: 'detached' });
  await page.keyboard.press('Enter');
  await strip().waitFor();

  await button('Travel log').click();
  const log = page.getByRole('region', { name: 'Travel log' });
  const newest = log.getByRole('listitem').first();
  await newest.getByText('on the road').waitFor();
  await newest.getByRole('checkbox').press('Space');
  await log.getByRole('button', { name: 'Delete (1)' }).click();
  await strip().waitFor({ state: 'detached' });
  expect((await party()).x).toBeCloseTo(750, -1);
  await page.keyboard.press('Control+z');
  await newest.getByText('on the road').waitFor();
  await strip().waitFor();
});

test('what is planned is measured anew when the party stands elsewhere by then', async () => {
  await drag(0.1);
  const hours = travel().getByLabel('Hours');
  const planned = await hours.inputValue();
  const other = await corvane.open('screen/board');
  await ask(other, 'party:move', { mapId, x: 100, y: 100, minutes: 0, teleport: true });
  await other.close();
  await expect.poll(() => hours.inputValue()).not.toBe(planned);
  await travel().getByRole('button', { name: 'Cancel' }).click();
});

test('who leaves the map gives a planned trip up, unless there is work in it; the desk never shows it', async () => {
  const goTo = (screen: string) => button(screen).click();
  await drag(0.1);
  await travel().waitFor();
  await goTo('Live');
  await goTo('Map');
  await page.getByTitle(/: drag to move them$/).waitFor();
  expect(await travel().count()).toBe(0);

  await drag(0.1);
  await travel().getByLabel('Hours').fill('7');
  await goTo('Desk');
  await page.getByRole('region', { name: 'The party' }).waitFor();
  expect(await travel().count()).toBe(0);
  await goTo('Map');
  expect(await travel().getByLabel('Hours').inputValue()).toBe('7');
  await travel().getByRole('button', { name: 'Cancel' }).click();
});

test('the travel log lies beside the map on the desk, too', async () => {
  await button('Desk').click();
  const map = page.getByRole('region', { name: 'Map', exact: true });
  await map.getByRole('button', { name: 'Options ▾' }).click();
  await page.getByRole('menuitemcheckbox', { name: 'Travel log' }).click();
  await map.getByRole('region', { name: 'Travel log' }).getByText('mi ·').first().waitFor();
  await button('Close the travel log').click();
  await button('Map').click();
});

test('in a narrow window the panel beside the map unfolds for what is asked of it', async () => {
  await page.setViewportSize({ width: 780, height: 700 });
  await button('Close the travel log').click();
  await button('Hide map details').click();
  await button('Travel log').click();
  await page.getByRole('region', { name: 'Travel log' }).waitFor();
  await button('Close the travel log').click();
  await button('Hide map details').click();
  await page.getByRole('application').getByRole('button', { name: 'Vessary' }).click();
  await page.getByRole('heading', { name: 'Vessary' }).waitFor();
  // A place that is clicked beside the open log takes its room.
  await button('Travel log').click();
  await page.getByRole('region', { name: 'Travel log' }).waitFor();
  await page.getByRole('application').getByRole('button', { name: 'Vessary' }).click();
  await page.getByRole('heading', { name: 'Vessary' }).waitFor();
});
