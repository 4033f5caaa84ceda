import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import type { WhereView } from '@shared/sessions/live';
import type { CampaignInfo } from '@shared/store/campaignInfo';
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startCampaign } from './example/startExample';
import { ask, type Program } from './program';

let corvane: Program;
let page: Page;
beforeAll(async () => {
  corvane = await startCampaign(() => {});
  page = corvane.page;
});
afterAll(() => corvane?.stop());

const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });

test('a new campaign has the whole desk on its first page, beside the first steps', async () => {
  await page.getByRole('complementary', { name: 'Getting started' }).waitFor();
  for (const name of ['Rules', 'Calendar', 'Moon'])
    await page.getByRole('region', { name, exact: true }).waitFor();
});

test('the first card and the first note on the desk’s board take what is typed at once', async () => {
  await button('Make the first card').click();
  await page.keyboard.type('Mira\nSells eels');
  await expect.poll(() => page.getByLabel('One-line summary').inputValue()).toBe('Sells eels');
  await button('Desk').click();
  const board = page.getByRole('region', { name: 'Map', exact: true });
  await board.locator('.card-name', { hasText: 'Mira' }).waitFor();
  const corner = { x: 12, y: 12 };
  await board.locator('.react-flow__pane').click({ button: 'right', position: corner });
  await page.getByRole('menuitem', { name: 'New note' }).click();
  await page.keyboard.type('Low tide at nine');
  await expect.poll(() => page.getByLabel('Text').inputValue()).toBe('Low tide at nine');
});

test('whoever changes their mind while a world is drawn gets the last one, and keeps it', async () => {
  await button('Map').click();
  await button('Create a world map').click();
  await page.getByText(/^Seed \d+$/).waitFor();
  await page.getByRole('radio', { name: 'Large' }).click();
  await page.getByText('Warm: deserts and jungle').click();
  const towns = page.getByLabel('Cities, towns and villages');
  await towns.fill('many');
  await towns.press('Enter');
  await page.getByText(/ 0 settlements$/).waitFor();
  expect(await page.getByLabel('Miles across').inputValue()).toBe('2982.6');
  const { folder } = (await ask(page, 'campaign:info')) as CampaignInfo;
  await expect.poll(() => readdirSync(join(folder, 'assets/pending')).length).toBe(1);

  // A picture that comes late: until then the world before is on the sheet, and can't be kept any more.
  await page.route(/\/pending\//, async (route) => {
    await new Promise((done) => setTimeout(done, 500));
    await route.continue();
  });
  await button(/^Roll a new world/).click();
  await page.getByLabel('Map name').fill('Vessary');
  await page.getByLabel('Miles across').fill('1,200');
  await button('Keep this map').dblclick();
  await page.getByRole('heading', { name: 'Vessary is on the desk' }).waitFor();
  await button('Open the map now').click();
  await page.getByRole('heading', { name: 'Vessary' }).waitFor();
  await page.getByText('1200 mi across').first().waitFor();
  await expect.poll(() => ask(page, 'campaign:info')).toMatchObject({ gettingStarted: false });
});

test('the party begins where the game master clicks, and no trip leads there', async () => {
  const map = page.getByRole('application', { name: /^Map of / });
  await button('+ Token').dblclick();
  await page.keyboard.press('Escape');
  await page.getByText('The party is not on this map yet').waitFor();
  await button('+ Token').click();
  const box = (await map.boundingBox())!;
  const aside = { x: box.width / 3, y: box.height / 3 };
  await map.click({ position: aside });
  await page.getByText(/^since /).waitFor();
  const { route, cameFrom } = (await ask(page, 'live:where')) as WhereView;
  expect(route!.party[0]).toBeLessThan(route!.map.width * 0.45);
  expect(cameFrom).toBeNull();
});

test('a world that nobody wants goes with its picture', async () => {
  await button('New map').click();
  await button('Create a world map').click();
  await page.getByText(/^Seed \d+$/).waitFor();
  await button(/^Roll a new world/).click();
  await button('Other ways to get a map').click();
  await page.getByRole('heading', { name: 'A new map' }).waitFor();
  await expect.poll(() => ask(page, 'world:waiting')).toBeNull();
});

test('a world that is rolled in one window can be kept in another', async () => {
  const other = await corvane.open('');
  await other.getByRole('button', { name: 'Map', exact: true }).click();
  await other.getByRole('button', { name: 'New map' }).click();
  for (const on of [page, other]) {
    await on.getByRole('button', { name: 'Create a world map' }).click();
    await on.getByText(/^Seed \d+$/).waitFor();
  }
  const keep = other.getByRole('button', { name: 'Keep this map' });
  await button(/^Roll a new world/).click();
  await expect.poll(() => keep.isDisabled()).toBe(true);
  await keep.click();
  await other.getByRole('heading', { name: 'The Known World is on the desk' }).waitFor();
  await button('Go on with it').click();
  await page.getByRole('heading', { name: 'The Known World is on the desk' }).waitFor();
});
