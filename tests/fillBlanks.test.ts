import type { SheetView } from '@shared/cards/sheet';
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { standInForTests } from './aiStandIn';
import { addCard } from './cards';
import { startExample } from './example/startExample';
import { ask, type Program } from './program';

const standIn = standInForTests();
let corvane: Program;
let page: Page;
let id: string;
let inn: string;
beforeAll(async () => {
  corvane = await startExample((campaign) => {
    const attributes = { motivation: 'Buy his name back', notes: 'Afraid of the sea' };
    const cellar = { id: 'cellar', name: 'Cellar' };
    const house = { building_kind: 'tavern', floors: [cellar], history: 'Once a chapel.' };
    inn = addCard(campaign, { name: 'The Blind Eel', type: 'BUILDING', attributes: house }).id;
    id = addCard(campaign, { name: 'Odo Finch', type: 'NPC', attributes }).id;
  });
  page = corvane.page;
  await page.getByRole('button', { name: 'Board', exact: true }).waitFor();
  await ask(page, 'ai:choose', { kind: 'text', provider: 'ollama' });
  await ask(page, 'main:openSheet', { entityId: id });
});
afterAll(() => corvane?.stop());

const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
const card = async (entityId = id) =>
  ((await ask(page, 'sheet:view', { entityId })) as SheetView).entity;

test('what was kept of the suggestions stands on the card, as it was changed, in one step', async () => {
  standIn.otherwise = JSON.stringify({
    fields: { bonds: 'His brother Jory', ideals: 'Order above all', voice: 'Gives the date first' },
    srd_base: 'Commoner',
  });
  await button('Fill blanks…').click();
  await page.getByLabel('Anything the AI should know (optional)').fill('Keep it grim');
  await button('Suggest').click();
  await button('Use 4 selected').waitFor();
  await page.getByRole('dialog').getByRole('checkbox', { name: 'Ideals' }).uncheck({ force: true });
  await page
    .getByRole('dialog')
    .getByRole('checkbox', { name: 'Stat block' })
    .uncheck({ force: true });
  await page.getByLabel('Bonds, as it will stand on the card').fill('His sister');
  await button('Use 2 selected').click();
  await page.getByText('Filled 2 fields on Odo Finch.').waitFor();
  const { attributes } = await card();
  expect(attributes).toMatchObject({ bonds: 'His sister', voice: 'Gives the date first' });
  expect(attributes.ideals ?? '').toBe('');
  expect(Object.keys(attributes.ai_filled as object)).toEqual(['voice', 'bonds']);
  await button(/^Undo: Filled blanks/).click();
  await expect.poll(async () => (await card()).attributes.bonds ?? '').toBe('');
});

test('an answer that comes while something else is written waits below it', async () => {
  let answer = (_reply: string) => {};
  standIn.otherwise = () =>
    new Promise((resolve) => {
      answer = resolve;
    });
  await button('Fill blanks…').click();
  await button('Suggest').click();
  await button('Minimize').click();
  // Who asks for it again gets this one back.
  await button('Fill blanks…').click();
  await page.getByRole('dialog').getByText('Thinking…').waitFor();
  await button('Minimize').click();
  await page.keyboard.press('Control+k');
  await page.keyboard.type('export as adv');
  await page.keyboard.press('Enter');
  await page.getByLabel('Cover tag line').fill('Nobody leaves dry');

  answer(JSON.stringify({ fields: { bonds: 'His brother Jory' } }));
  await button('Use 1 selected').waitFor();
  await page.keyboard.press('Escape');
  await page.getByText('What you changed in “Export as adventure module”').waitFor();
  await button('Throw away').click();
  await button('Use 1 selected').click();
  await page.getByText('Filled 1 field on Odo Finch.').waitFor();
  await button(/^Undo: Filled blanks/).click();
});

test('a stat block that was written waits until it is used', async () => {
  standIn.otherwise = JSON.stringify({
    statblock: { size: 'Medium', creatureType: 'Humanoid', hp: '22', ac: '13', cr: '1/2' },
    actions: [
      { name: 'Ledger', desc: 'Melee Attack Roll: +4, reach 5 ft. 6 (1d8 + 2) Bludgeoning.' },
    ],
  });
  await page.getByRole('tab', { name: 'Stat block' }).click();
  await button('AI stat block…').click();
  await button('Write stat block').click();
  await button('Use this stat block').waitFor();
  await button('Cancel').click();
  expect((await card()).attributes.statblock).toBeUndefined();
  await button('AI stat block…').click();
  await button('Use this stat block').click();
  await expect.poll(async () => (await card()).attributes.statblock).toMatchObject({ hp: '22' });
});

test('what was written for a building joins what it has by the time it is kept', async () => {
  standIn.otherwise = JSON.stringify({
    history: 'An eel that saw everything.',
    floors: ['cellar'],
    keeper: { name: 'Marl Tench', role: 'Innkeeper' },
    rooms: [{ no: '1', name: 'Cot', price: '5 sp', floor: 'cellar' }],
  });
  await ask(page, 'main:openSheet', { entityId: inn });
  await button('Fill with AI…').click();
  await button('Suggest').click();
  await button('Keep selected').waitFor();
  const found = [{ id: 'guest', name: 'Wren' }];
  await ask(page, 'entity:update', { id: inn, patch: { attributes: { patrons: found } } });
  await page
    .getByRole('dialog')
    .getByRole('checkbox', { name: 'History' })
    .uncheck({ force: true });
  await button('Keep selected').click();
  await page.getByText('Filled The Blind Eel with AI suggestions.').waitFor();
  expect((await card(inn)).attributes).toMatchObject({
    history: 'Once a chapel.',
    patrons: [{ name: 'Wren' }, { name: 'Marl Tench', keeper: true }],
    rooms: [{ name: 'Cot', price: 50, floor: 'cellar' }],
  });
});
