import { afterAll, beforeAll, expect, test } from 'vitest';
import { startExample } from './example/startExample';
import { ask, type Program } from './program';

let corvane: Program;
let town = '';
beforeAll(async () => {
  corvane = await startExample((campaign) => {
    town = campaign.cardsByName().find(({ name }) => name === 'Vessary')!.id;
  });
});
afterAll(() => corvane?.stop());

test('a town says where to go and whom to meet; who works there becomes a card, once', async () => {
  const { page } = corvane;
  await ask(page, 'links:view');
  await page.getByRole('button', { name: 'Setup' }).waitFor();
  await ask(page, 'main:openSheet', { entityId: town });
  const places = page.getByRole('region', { name: 'Where to go' });
  const people = page.getByRole('region', { name: 'Who you’ll meet' });
  const side = page.getByRole('complementary', { name: 'Selected place or person' });
  await places.getByRole('button', { name: /^Taverns/ }).click();
  await expect.poll(() => places.getByRole('listitem').count()).toBe(1);
  await places.getByRole('button', { name: /The Crooked Oar/ }).click();
  await side.getByText('9 sp 6 cp').waitFor();

  await people.getByRole('button', { name: /Fenn Tallow/ }).click();
  await side.getByRole('button', { name: 'Make NPC card' }).click();
  await people.waitFor({ state: 'detached' }); // for her card: her name stands on both pages
  await page.getByRole('heading', { name: 'Fenn Tallow' }).waitFor();
  await page.getByRole('button', { name: 'Back' }).first().click();
  await people.waitFor();
  await expect.poll(() => people.getByRole('button', { name: /Fenn Tallow/ }).count()).toBe(1);

  // In a narrow window what is told of a place leaves its list in sight.
  await page.setViewportSize({ width: 780, height: 700 });
  const last = places.getByRole('listitem').last();
  await last.getByRole('button').click();
  const below = async () => {
    const [row, told] = [await last.boundingBox(), await side.boundingBox()];
    return Math.round(told!.y - row!.y - row!.height);
  };
  await expect.poll(below).toBeGreaterThanOrEqual(0);
});
