import type { SheetView } from '@shared/cards/sheet';
import type { PrepView } from '@shared/sessions/prep';
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { addCard } from './cards';
import { startExample } from './example/startExample';
import { ask, hold, type Program } from './program';

let corvane: Program;
let page: Page;
beforeAll(async () => {
  corvane = await startExample((campaign) => {
    const pell = campaign.cardsByName().find(({ name }) => name === 'Dunstan Pell')!;
    campaign.addPrepItem(campaign.createPrep(12), 'npc', { entityId: pell.id });
    const tonight = campaign.createPrep(13);
    campaign.updatePrep(tonight, { premise: 'The harbour counts its bells.' });
    const { id } = addCard(campaign, { name: 'Odo Marsh' });
    campaign.addPrepItem(tonight, 'npc', { entityId: id });
    campaign.setEntityStatus(id, 'defunct');
  });
  page = corvane.page;
  await button('Prep').click();
});
afterAll(() => corvane?.stop());

const button = (name: string, on = page) => on.getByRole('button', { name, exact: true });
const sheet = async (number: number) =>
  (await ask(page, 'prep:view', { number })) as {
    pacingMinutes: number;
    items: { kind: string; title: string; body: string; done: boolean }[];
  };
const threads = async () =>
  (await sheet(13)).items.flatMap(({ kind, body }) => (kind === 'thread' ? body : []));

test('a thread is typed at once after the press; one left empty goes, and Undo brings it back', async () => {
  const before = await threads();
  const goOn = await hold(page, 'prepItem:add');
  await button('+ Thread').click();
  await page.keyboard.type('Who let the hounds in?');
  await button('+ Thread').click();
  await goOn();
  await page.getByLabel('Thread 4').and(page.locator(':focus')).waitFor();
  await page.getByRole('heading', { name: 'Session opening' }).click();
  await page.getByText('Empty row removed').waitFor();
  expect(await threads()).toEqual([...before, 'Who let the hounds in?']);
  await button('Undo').click();
  await page.getByLabel('Thread 4').waitFor();
});

test('a new line begins the next thread, also in the middle of one', async () => {
  const before = (await threads()).filter(Boolean);
  await page.getByLabel('Thread 4').click();
  await page.keyboard.type('Jory rows. The boat leaks\nNobody paid the ferryman');
  await expect.poll(threads).toEqual([...before, 'Jory rows. The boat leaks', '']);
  await page.getByLabel('Thread 4').click();
  await page.keyboard.press('End');
  for (let back = 0; back < 'The boat leaks'.length; back++) await page.keyboard.press('ArrowLeft');
  await page.keyboard.press('Enter');
  const split = [...before, 'Jory rows.', 'Nobody paid the ferryman', 'The boat leaks'];
  await expect.poll(threads).toEqual(split);
});

test('somebody with the name of a card is that card', async () => {
  await button('+ NPC').click();
  await page.locator('input:focus, textarea:focus').waitFor();
  await page.keyboard.type('jory PELL');
  await page.keyboard.press('Enter');
  const last = async () => {
    const { items } = (await ask(page, 'prep:view', { number: 13 })) as PrepView;
    return items.findLast(({ kind }) => kind === 'npc')?.entityName;
  };
  await expect.poll(last).toBe('Jory Pell');
});

test('the name of a new NPC waits while something else is looked at', async () => {
  const naming = async () => {
    await button('Sister Marl').click();
    await button('Card: Sister Marl').click();
    await page.keyboard.type('create new\n');
    return page.getByLabel('Name of the new NPC');
  };
  await (await naming()).fill('Osric Vane');
  await page.getByRole('heading', { name: 'Session opening' }).click();
  expect(await (await naming()).inputValue()).toBe('Osric Vane');
  await button('Cancel').click();
});

test('a person is renamed on the sheet: the card and the other sheet follow, and one undo takes it back', async () => {
  await button('Dunstan Pell').click();
  await page.getByLabel('Name', { exact: true }).fill('Dunstan Quill');
  await page.keyboard.press('Enter');
  await expect.poll(async () => (await sheet(12)).items[0]!.title).toBe('Dunstan Quill');
  await button('Undo: Edited NPC Dunstan Quill').click();
  await expect.poll(async () => (await sheet(12)).items[0]!.title).toBe('Dunstan Pell');
});

test('a new name for somebody whose card is in History is somebody else', async () => {
  const line = async () =>
    ((await ask(page, 'prep:view', { number: 13 })) as PrepView).items.find(({ title }) =>
      ['Odo Marsh', 'Hob Tallis'].includes(title),
    );
  const { entityId } = (await line())!;
  await button('Odo Marsh').click();
  await page.getByLabel('Name', { exact: true }).fill('Hob Tallis');
  await page.keyboard.press('Enter');
  await expect.poll(line).toMatchObject({ title: 'Hob Tallis', entityId: null });
  const { entity } = (await ask(page, 'sheet:view', { entityId })) as SheetView;
  expect(entity.name).toBe('Odo Marsh');
});

test('quick ticks add up, and names typed a moment ago stay when more are rolled', async () => {
  await button('Dunstan Pell').click();
  await page.getByText('Links and other info').click();
  const go = await hold(page, 'prepItem:update');
  for (const part of ['Bonds', 'Voice']) {
    await page.getByRole('checkbox', { name: part }).press('Space');
  }
  await go();
  const stats = async () =>
    ((await ask(page, 'prep:view', { number: 13 })) as PrepView).items.map(({ stats }) => stats);
  await expect.poll(stats).toContain('bonds,voice');

  await page.getByRole('textbox', { name: 'Backup names' }).fill('Oda of the ferry');
  await button('Roll 4 names').dblclick();
  const names = async () =>
    ((await ask(page, 'prep:view', { number: 13 })) as PrepView).backupNames.split('\n');
  await expect.poll(async () => (await names()).length).toBe(5);
  expect((await names())[0]).toBe('Oda of the ferry');
});

test('a pacing that is no time, or too short a one, is put back with a word about it', async () => {
  const pacing = page.getByLabel('Pacing');
  await pacing.fill('0:10');
  await pacing.press('Enter');
  await page.getByText('Type hours and minutes, like 1:30 (at least 0:15).').waitFor();
  expect(await pacing.inputValue()).toBe('3:00');
  await pacing.fill('2h');
  await pacing.press('Enter');
  await expect.poll(async () => (await sheet(13)).pacingMinutes).toBe(120);
});

test('a section in a window of its own asks there whether a played scene is logged', async () => {
  const scenes = await corvane.open('prep/13/scene');
  const line = scenes.getByRole('listitem').filter({ hasText: 'Oriel turns the lamp' });
  await line.getByRole('checkbox').click({ force: true });
  await scenes.getByRole('dialog').waitFor();
  expect(await page.getByRole('dialog').count()).toBe(0);
  await scenes.close();
});

test('a played scene of another sheet is found and used again, and stays ticked where it was', async () => {
  const other = (await ask(page, 'prep:create', { number: 2 })) as string;
  const fields = { title: 'The ford' };
  const id = await ask(page, 'prepItem:add', { prepId: other, kind: 'scene', fields });
  await ask(page, 'prepItem:done', { id, done: true, log: false });
  await page.reload();
  await button('Prep').click();
  await page.getByRole('button', { name: 'Session Prep 2 ▾' }).click();
  const goOn = await hold(page, 'prep:view');
  await page.getByRole('menuitemcheckbox', { name: 'Session Prep 13: The Low Stair' }).click();
  await button('+ Thread').click({ force: true }); // not on the sheet that is left
  await goOn();
  await page.getByLabel('Add scene: search all scenes').fill('ford');
  await button('Use again').dblclick();
  await page.getByText('Added a copy of “The ford”.').waitFor();
  const found = { title: 'The ford', done: false };
  const here = (await sheet(13)).items.filter(({ title }) => title === found.title);
  expect(here).toMatchObject([found]);
  expect((await sheet(2)).items).toMatchObject([{ ...found, done: true }]);
});

test('a rolled result goes into the notes of the next sheet, until they are full', async () => {
  await button('Tables').click();
  await button('Roll').and(page.locator('.throw')).click();
  const add = async () => {
    await button('Add ▾').click();
    await page.getByRole('menuitem', { name: 'Add to session prep' }).click();
  };
  await add();
  await page.getByText('Added to Session 14 prep.').waitFor();
  const { id, notes } = (await ask(page, 'prep:view', { number: 14 })) as Record<string, string>;
  expect(notes).not.toBe('');
  await ask(page, 'prep:update', { id, patch: { notes: 'x'.repeat(10_000) } });
  await ask(page, 'session:start', { prepNumber: 14 });
  await add();
  await page.getByText('The notes of Session 14 prep are full').waitFor();
});
