import type { Page } from 'playwright-core';
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { startExample } from './example/startExample';
import { ask, type Program, refuse } from './program';

let corvane: Program;
let page: Page;
beforeAll(async () => {
  corvane = await startExample((campaign) => {
    const boardId = campaign.globalBoard().id;
    const position = { x: 0, y: 0 };
    const { id } = campaign.createEntity({ boardId, position, type: 'NPC', name: 'Hob Tallis' });
    campaign.setEntityStatus(id, 'stashed');
  });
  page = corvane.page;
});
afterAll(() => corvane?.stop());
beforeEach(async () => {
  await page.getByRole('button', { name: 'Timeline', exact: true }).click();
  await page.getByRole('button', { name: 'Library', exact: true }).click();
  await search().and(page.locator(':focus')).waitFor();
});

const search = () => page.getByLabel('Search everything');
const own = () => page.getByRole('region', { name: 'In this campaign' });
const book = () => page.getByRole('region', { name: 'The rules' });
const card = (name: string) => own().getByRole('listitem').filter({ hasText: name });
const row = (name: string) => book().getByRole('row', { name: new RegExp(`^${name}`) });
const lastSteps = async (count: number) => {
  const { log } = (await ask(page, 'history:view')) as { log: { label: string }[] };
  return log.slice(0, count).map(({ label }) => label);
};

test('a creature is found by its old name, and its copy lies beside it until one undo', async () => {
  await page.keyboard.type('thug');
  await own().getByText('Nothing in this campaign matches.').waitFor();
  await row('Tough').getByRole('button', { name: 'Add copy' }).click();
  await card('Tough').getByText('added just now').waitFor();
  await row('Tough').getByText('in your campaign').waitFor();
  expect(await lastSteps(1)).toEqual(['Added Tough from the rules']);

  await page.keyboard.press('Control+z');
  await own().getByText('Nothing in this campaign matches.').waitFor();
  await book().getByText('in your campaign').waitFor({ state: 'detached' });
});

test('a pile opens its cards, and one that was saved for later is put on the board', async () => {
  await own().getByRole('button', { name: /NPC/ }).click();
  await card('Hob Tallis').getByText('Saved for later').waitFor();
  await card('Hob Tallis').getByRole('button', { name: 'Put on board' }).click();
  await card('Hob Tallis').getByRole('button', { name: 'Show on board' }).waitFor();
  await page.getByRole('button', { name: 'Clear filters' }).click();
  await own()
    .getByRole('button', { name: /Monster/ })
    .waitFor();
});

test('a search opens where it has found something, and a name opens what the rules say', async () => {
  const search = page.locator('.seek-all input');
  await search.fill('fireball');
  await row('Wand of Fireballs').waitFor();
  await book().getByRole('tab', { name: 'Monsters' }).click();
  await book().getByText('Nothing in the rules matches.').waitFor();
  await search.fill('goblin boss');
  await row('Goblin Boss').getByRole('button', { name: 'Goblin Boss' }).click();
  await page.getByRole('dialog', { name: 'Goblin Boss' }).getByText('Nimble Escape').waitFor();
  await page.keyboard.press('Escape');
  await search.fill('');
});

test('bounds hold for cards and creatures; items have none', async () => {
  await page.getByLabel('Lowest challenge').fill('1/8');
  await page.getByLabel('Highest challenge').fill('1/4');
  await book().getByRole('tab', { name: 'Monsters51' }).waitFor();
  await book().getByRole('tab', { name: 'Items' }).click();
  await book().getByText('Items have no challenge rating').waitFor();

  await page.getByLabel('Lowest challenge').fill('1/0');
  await page.getByLabel('Highest challenge').fill('');
  await book().getByRole('tab', { name: 'Monsters331' }).waitFor();
});

test('several monsters are taken at once; a list that failed is asked for again', async () => {
  // The first window has the list already, for its desk.
  const window = await corvane.open('screen/library');
  const goOn = await refuse(window, 'srd:monsters');
  const browse = () => window.getByRole('button', { name: 'Browse all monsters' }).click();
  const dialog = window.getByRole('dialog', { name: 'Monsters in the rules' });
  await browse();
  await dialog.getByRole('button', { name: 'Try again' }).waitFor();
  await window.keyboard.press('Escape');
  await goOn();

  await browse();
  await dialog.getByText('331 of 331 monsters').waitFor();
  await window.keyboard.type('red dragon');
  await dialog.getByText('4 of 331 monsters').waitFor();
  await dialog.getByLabel('How many of Young Red Dragon').fill('2');
  await window.keyboard.press('Enter');
  await dialog.getByText('+2', { exact: true }).waitFor();
  const step = 'Added Young Red Dragon from the rules';
  expect(await lastSteps(3)).toEqual([step, step, expect.not.stringContaining('Young Red')]);
  await window.close();
});

test('what only another book holds says which one, and has nothing to copy', async () => {
  await page.keyboard.type('mind flayer');
  await row('Mind Flayer In Monster Manual').waitFor();
  expect(await row('Mind Flayer').getByRole('button', { name: 'Add copy' }).count()).toBe(0);
  await page.getByLabel('Lowest challenge').fill('1');
  await book().getByText('Nothing in the rules matches.').waitFor();

  await book().getByRole('button', { name: 'Browse all monsters' }).click();
  const dialog = page.getByRole('dialog', { name: 'Monsters in the rules' });
  await page.keyboard.type('zuggtmoy');
  await dialog.getByText('0 of 331 monsters · 1 more in other books').waitFor();
  await dialog.getByLabel('Size').selectOption('Large');
  await dialog.getByText('Zuggtmoy').waitFor({ state: 'detached' });
  await page.keyboard.press('Escape');
});
