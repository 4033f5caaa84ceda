import type { SheetView } from '@shared/cards/sheet';
import { readBuilding } from '@shared/places/building';
import { readSketch, sketchCell } from '@shared/places/sketch';
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { addCard } from './cards';
import { startCampaign } from './example/startExample';
import { ask, type Program, refuse } from './program';

const LONG = `The last page. ${'Salt. '.repeat(500)}`.trim();

let corvane: Program;
let page: Page;
let inn: string;
beforeAll(async () => {
  corvane = await startCampaign((campaign) => {
    campaign.setSetting('price_scale', 90, 'Changed the prices');
    const town = { type: 'LOCATION', name: 'Vessary', attributes: { price_scale: 120 } } as const;
    addCard(campaign, town);
    addCard(campaign, { type: 'CLUE', name: 'Wet ledger', attributes: { description: LONG } });
    inn = addCard(campaign, { type: 'BUILDING', name: 'The Oar' }).id;
  });
  page = corvane.page;
});
afterAll(() => corvane?.stop());

beforeEach(async () => {
  const secret = (id: string, score: number) => ({
    id,
    score,
    kind: 'secret',
    text: `Needs ${score}`,
  });
  await change({
    building_kind: 'tavern',
    location: 'Vessary',
    price_scale: 135,
    players_roll: null,
    floors: [{ id: 'loft', name: 'Loft' }],
    patrons: [{ id: 'odo', name: 'Odo', role: 'Innkeeper', keeper: true }],
    rooms: [{ id: 'r1', no: '1', name: 'Attic', price: 80 }],
    stock: [{ id: 'sword', name: 'Sword', price: 1_500 }],
    secrets: [secret('a', 13), { ...secret('b', 12), patronId: 'odo' }],
  });
  await ask(page, 'main:openSheet', { entityId: inn });
  await page.getByText('prices ×1.46').waitFor();
});

const change = (attributes: object) =>
  ask(page, 'entity:update', { id: inn, patch: { attributes } });
const card = async (id = inn) =>
  ((await ask(page, 'sheet:view', { entityId: id })) as SheetView).entity;
const building = async () => readBuilding((await card()).attributes);
const field = (label: string) => page.getByRole('textbox', { name: label, exact: true });
const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });

test('a price is the one to say aloud; no price, no scale and no number change nothing', async () => {
  const swords = page.getByRole('row', { name: 'Move Sword to History' });
  await swords.getByText('21 gp 8 sp 7 cp').waitFor();
  const price = swords.getByLabel('Base price');
  await price.fill('cheap');
  await price.press('Enter');
  expect(await price.inputValue()).toBe('15 gp');

  await button(/^Price settings/).click();
  const scale = field('This tavern’s prices (%)');
  for (const typed of ['0', '20000']) {
    await scale.fill(typed);
    await scale.press('Enter');
    expect(await scale.inputValue()).toBe('135');
  }
  const roll = field('Players rolled');
  await roll.fill('many');
  await roll.press('Enter');
  expect(await roll.inputValue()).toBe('');
});

test('secrets open while the roll is typed, and stay where they are', async () => {
  const folder = page.getByRole('region', { name: 'In this building' });
  if ((await folder.getByRole('list').count()) === 0)
    await folder.getByRole('button').first().click();
  const lines = () => folder.getByText(/(revealed|hidden)/).allTextContents();
  const roll = field('Players rolled');
  await roll.fill('12');
  await expect.poll(lines).toEqual(['Odo · revealed · 12', 'No patron · hidden · 13']);
  await roll.fill('45');
  await roll.press('Enter');
  await expect.poll(() => roll.inputValue()).toBe('40');
  await expect.poll(async () => (await building()).roll).toBe(40);
});

test('what was typed is kept when the next button is pressed at once, and when it is refused', async () => {
  await field('Room name').fill('Room with the mast');
  await button('+ Room').click();
  await field('Room name').nth(1).and(page.locator(':focus')).waitFor();
  await page.keyboard.type('Loft');
  await button('+ Patron').click();
  await field('Name').and(page.locator(':focus')).waitFor();
  await page.keyboard.type('Wren');
  await page.keyboard.press('Enter');
  await page.keyboard.type('Collector');
  await button('+ Secret').click();
  await field('Text').and(page.locator(':focus')).waitFor();
  await page.keyboard.type('Owes nobody');
  await button('Done').click();
  await page.getByRole('heading', { name: 'Collector: Wren' }).waitFor();
  await expect
    .poll(async () => (await building()).rooms.map(({ no, name }) => [no, name]))
    .toEqual([
      ['1', 'Room with the mast'],
      ['2', 'Loft'],
    ]);
  await expect
    .poll(async () => (await building()).secrets.map(({ text }) => text))
    .toContain('Owes nobody');

  const goOn = await refuse(page, 'entity:update');
  await field('Room name').first().fill('Mast room');
  await page.keyboard.press('Enter');
  await page.getByRole('alert').waitFor();
  expect(await field('Room name').first().inputValue()).toBe('Mast room');
  await goOn();
});

test('an item of the list is added once and counted; what is always there stays so', async () => {
  const add = async (typed: string) => {
    await button('+ Add item').click();
    await page.keyboard.type(typed);
    await page.keyboard.press('Enter');
  };
  const ales = async () => {
    const { stock } = await building();
    return stock.filter(({ name }) => name === 'Ale (mug)').map(({ qty }) => qty);
  };
  await add('ale (mug');
  await add('ale (mug');
  await expect.poll(ales).toEqual([2]);
  await page
    .getByRole('row', { name: 'Ale (mug)' })
    .getByTitle(/always in stock/)
    .click();
  await expect.poll(ales).toEqual([null]);
  await add('ale (mug');
  await add('Eel pie');
  await expect.poll(async () => (await building()).stock.at(-1)).toMatchObject({ name: 'Eel pie' });
  expect(await ales()).toEqual([null]);
});

test('the barkeeper gets a card, goes upstairs, and comes back from History', async () => {
  const odo = page.getByRole('listitem').filter({ hasText: 'Barkeep: Odo' });
  await odo.click({ button: 'right' });
  await page.getByRole('menuitem', { name: 'Make NPC card' }).click();
  await page.getByText('Made an NPC card for Odo, linked to The Oar.').waitFor();
  await button('More for Odo').click();
  await page.getByRole('menuitem', { name: 'Open card' }).waitFor();
  await page.keyboard.press('Escape');
  await odo.dragTo(page.getByRole('tab', { name: 'Loft' }));
  await page.getByText(/^Nobody on this floor yet/).waitFor();
  await page.getByRole('tab', { name: 'Loft' }).click();
  await odo.waitFor();

  const [patron] = (await building()).patrons;
  const other = await corvane.open('screen/board');
  await ask(other, 'entity:setStatus', { id: patron!.entityId, status: 'defunct' });
  await other.close();
  await odo.waitFor({ state: 'detached' });
  await page.getByLabel('Bring back from History').selectOption({ label: 'Odo' });
  await odo.waitFor();
});

test('a long clue goes to the campaign and to History, and keeps no other from it', async () => {
  await button('+ Add').click();
  await page.keyboard.type('wet ledger');
  await page.getByRole('option', { name: 'Wet ledger' }).waitFor();
  await page.keyboard.press('Enter');
  await expect.poll(async () => (await building()).secrets.length).toBe(3);
  for (const name of [/^In this building/, /^All campaign secrets/]) {
    const fold = button(name);
    if ((await fold.getAttribute('aria-expanded')) === 'false') await fold.click();
    await fold.and(page.locator('[aria-expanded="true"]')).waitFor();
  }
  const [here, there] = ['In this building', 'All campaign secrets'].map((name) =>
    page.getByRole('region', { name }),
  ) as [ReturnType<Page['getByRole']>, ReturnType<Page['getByRole']>];
  for (const text of ['Wet ledger: ', 'Needs 12']) {
    const row = here.getByRole('listitem').filter({ hasText: text });
    // A row that still moves as the hand takes it stays behind, and is taken again.
    const take = async () => {
      if ((await row.count()) > 0) await row.dragTo(there, { steps: 5 });
      return there.getByText(text).count();
    };
    await expect.poll(take, { interval: 2000 }).toBe(1);
  }
  for (const text of ['Wet ledger: ', 'Needs 12']) {
    await there.getByRole('listitem').filter({ hasText: text }).click({ button: 'right' });
    await page.getByRole('menuitem', { name: 'Move to History' }).click();
    await there.getByRole('listitem').filter({ hasText: text }).waitFor({ state: 'detached' });
  }
  await there.getByLabel('Bring back from History').selectOption({ label: 'Needs 12' });
  const back = there.getByRole('listitem').filter({ hasText: 'Needs 12' });
  await back.waitFor();

  // Another window takes it meanwhile.
  await back.click({ button: 'right' });
  await ask(page, 'building:moveSecret', { secretId: 'b', from: null, to: inn });
  await page.getByRole('menuitem', { name: 'Move to “In this building”' }).click();
  await page.getByText('That secret has moved or is in History').waitFor();
});

test('a room is drawn as small as it ends, and lights up from the table', async () => {
  await page.getByRole('tab', { name: 'Main floor' }).click();
  await page.getByTitle('Draw the layout of Main floor').click();
  const paper = (await page.locator('.squared').boundingBox())!;
  const square = paper.width / 20;
  const move = (x: number, y: number) =>
    page.mouse.move(paper.x + (x + 0.5) * square, paper.y + (y + 0.5) * square);
  await move(2, 2);
  await page.mouse.down();
  await move(9, 8);
  await move(4, 4);
  await page.mouse.up();
  await button('Label').click();
  await page.keyboard.type('1');
  await move(3, 3);
  await page.mouse.down();
  await page.mouse.up();
  const plan = async () => readSketch((await building()).floors[0]!.layout);
  await expect.poll(async () => (await plan())?.labels).toEqual([{ x: 3, y: 3, t: '1' }]);
  const stored = (await plan())!;
  expect(stored.cells.replaceAll(' ', '')).toBe('####.####');
  expect(sketchCell(stored, 3, 3)).toBe('.');

  await field('Squares across').fill('2');
  await field('Squares deep').fill('75');
  await page.keyboard.press('Enter');
  await expect.poll(plan).toMatchObject({ cols: 4, rows: 60 });
  await page.keyboard.press('Control+z');
  await page.keyboard.press('Control+z');
  await expect.poll(plan).toEqual(stored);
  await expect.poll(() => field('Squares across').inputValue()).toBe('20');

  // Who presses the square first types the label then.
  await page.getByLabel('Label text').fill('');
  await move(6, 6);
  await page.mouse.down();
  await page.mouse.up();
  await page.keyboard.type('Well');
  await page.keyboard.press('Enter');
  await expect.poll(async () => (await plan())?.labels.at(-1)).toEqual({ x: 6, y: 6, t: 'Well' });

  await button('Minimize to the side').click();
  await page.getByRole('row', { name: 'Attic' }).hover();
  await page.locator('.small-plan .is-lit').getByText('1').waitFor();
});
