import type { BoardView } from '@shared/board/boards';
import type { CampaignInfo } from '@shared/store/campaignInfo';
import type { HistoryView } from '@shared/store/history';
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { startExample } from './example/startExample';
import { ask, type Program } from './program';
import { openPanel, sidePanel } from './sidePanel';

let corvane: Program;
let page: Page;
let boardId: string;
beforeAll(async () => {
  corvane = await startExample((campaign) => {
    boardId = campaign.globalBoard().id;
  });
  page = corvane.page;
  await page.getByRole('button', { name: 'Board', exact: true }).click();
});
afterAll(() => corvane?.stop());
beforeEach(() => openPanel(page, 'Inspector'));

const side = () => sidePanel(page);
const press = (name: string) => side().getByRole('button', { name, exact: true }).click();
const toast = (text: string) => page.locator('.toast', { hasText: text }).waitFor();
const view = async () => (await ask(page, 'board:view', { boardId })) as BoardView;
const steps = async () => ((await ask(page, 'history:view')) as HistoryView).log;

async function find(name: string) {
  await openPanel(page, 'Inspector');
  const finder = side().getByRole('searchbox');
  await finder.fill(name);
  await finder.press('Enter');
  await finder.fill('');
  await expect.poll(() => side().getByLabel('Name', { exact: true }).inputValue()).toBe(name);
}
const stored = async (name: string) => (await view()).entities.find((card) => card.name === name)!;

const MORE = '▸ More: type, location, tags, linking, storylines';

test('tags are stored once each; one that is too long stays to be shortened', async () => {
  await find('Sister Marl');
  await press(MORE);
  const tags = side().getByLabel('Tags');
  await tags.fill('a, ,a,B');
  await tags.press('Enter');
  await expect.poll(async () => (await stored('Sister Marl')).tags).toEqual(['a', 'B']);

  await tags.fill('x'.repeat(41));
  await tags.press('Tab');
  await toast('a tag has at most 40 characters');
  expect(await tags.inputValue()).toBe('x'.repeat(41));
  await tags.press('Escape');
});

test('a card of another type is asked for here too when its numbers would no longer show', async () => {
  await find('Dunstan Pell');
  await press(MORE);
  await side().getByLabel('Type', { exact: true }).selectOption('Item');
  const asked = page.getByRole('dialog', { name: 'Change to Item?' });
  await asked.getByText('Stat block: Medium').waitFor();
  await asked.getByRole('button', { name: 'Cancel' }).click();
  expect((await stored('Dunstan Pell')).type).toBe('NPC');
});

test('what is typed stays with its card when a tie leads on to another', async () => {
  await find('Mother Oriel Thax');
  await side().getByLabel('One-line summary').fill('Deaf in one ear');
  await side().getByTitle('Show Dunstan Pell').first().click();
  await expect
    .poll(() => side().getByLabel('Name', { exact: true }).inputValue())
    .toBe('Dunstan Pell');
  const summaryOf = async (name: string) => (await stored(name)).attributes.summary;
  await expect.poll(() => summaryOf('Mother Oriel Thax')).toBe('Deaf in one ear');
  expect(await summaryOf('Dunstan Pell')).toContain('Harbour clerk');
});

test('a hidden card can still be found, and shown again', async () => {
  await find('Sister Marl');
  await press(MORE);
  await press('Hide on every board');
  await side().waitFor({ state: 'detached' }); // nothing is selected
  await find('Sister Marl');
  await press(MORE);
  await press('Unhide');
  await expect.poll(async () => (await stored('Sister Marl')).hidden).toBe(false);
});

test('a note is typed up to its bound', async () => {
  await page.getByRole('group', { name: 'Note: Ask Kesh’s player' }).click();
  const text = side().getByLabel('Text');
  await text.fill('y'.repeat(5000));
  await page.keyboard.type('z');
  await side().getByText('No more than 5000 characters fit here.').waitFor();
  await text.press('Control+Enter');
  const notes = async () =>
    (await view()).items.flatMap(({ kind, content }) => (kind === 'note' ? content.text : []));
  await expect.poll(notes).toContain('y'.repeat(5000));
});

test('a card gets a colour of its own; the colour of its type takes its place', async () => {
  const choose = async (title: string, colour: string) => {
    const dialog = page.getByRole('dialog', { name: title });
    await dialog.getByLabel('Colour', { exact: true }).fill(colour);
    await page.keyboard.press('Enter');
    await dialog.waitFor({ state: 'detached' });
  };
  const colourOf = async (name: string) => (await stored(name)).attributes.colour;
  await find('Dunstan Pell');
  await page.getByRole('group', { name: 'NPC: Dunstan Pell' }).click({ button: 'right' });
  await page.getByRole('menuitem', { name: 'Card colour…' }).click();
  await choose('Colour of Dunstan Pell', '#123456');
  expect(await colourOf('Dunstan Pell')).toBe('#123456');

  await page.getByRole('button', { name: 'Card', exact: true }).click();
  await page.getByRole('menuitem', { name: 'NPC' }).first().click({ button: 'right' });
  await page.getByText('Also the 1 NPC card given its own colour').waitFor();
  await choose('Colour of every NPC card', '#446688');
  const { boards } = (await ask(page, 'campaign:info')) as CampaignInfo;
  expect(boards.typeColours).toEqual({ NPC: '#446688' });
  expect(await colourOf('Dunstan Pell')).toBeFalsy();
});

test('a card that comes back from History brings its links', async () => {
  const linksOf = async (id: string) =>
    (await view()).relationships.filter((link) => [link.sourceId, link.targetId].includes(id));
  await find('Mother Oriel Thax');
  const { id } = await stored('Mother Oriel Thax');
  const links = await linksOf(id);
  await press(MORE);
  await press('Move to History');
  await side().waitFor({ state: 'detached' }); // nothing is selected
  expect(await linksOf(id)).toEqual([]);
  // The button has gone with the card: the keys go on at another one.
  await page.locator('.react-flow__node:focus').waitFor();

  await openPanel(page, 'History');
  await removed('Mother Oriel Thax').getByRole('button', { name: 'Revive' }).click();
  await removed('Mother Oriel Thax').waitFor({ state: 'detached' });
  expect(await linksOf(id)).toEqual(links);
});

const removed = (name: string) =>
  side()
    .getByRole('listitem')
    .filter({ hasText: `Select ${name}` });
const selected = () => side().locator('.list-row.is-picked b').allTextContents();

test('a range in History, selected by mouse or by keys, is deleted for good: what is still there', async () => {
  const names = ['Jory Pell', 'Kesh Orrun', 'Sister Marl', 'Tobin Ashe'];
  const cards = await Promise.all(names.map(stored));
  for (const { id } of cards) await ask(page, 'entity:setStatus', { id, status: 'defunct' });
  await openPanel(page, 'History');
  await side().getByRole('radio', { name: 'A–Z' }).click();
  await removed('Jory Pell').locator('b').click();
  await removed('Sister Marl')
    .locator('b')
    .click({ modifiers: ['Shift'] });
  expect(await selected()).toEqual(names.slice(0, 3));
  await press('Clear selection');
  await removed('Tobin Ashe').getByRole('checkbox').press('Space');
  await removed('Kesh Orrun').getByRole('checkbox').press('Shift+Space');
  expect(await selected()).toEqual(names.slice(1));

  await press('Delete for good…');
  const ask3 = page.getByRole('dialog', { name: 'Delete 3 items permanently?' });
  await ask(page, 'entity:setStatus', { id: cards[1]!.id, status: 'active' });
  await ask3.getByRole('button', { name: 'Delete for good' }).click();
  await toast('Deleted 2 items permanently');
  await expect.poll(selected).toEqual([]);

  await page.keyboard.press('Control+z');
  await removed('Tobin Ashe').waitFor();
  await expect.poll(selected).toEqual([]);
});

test('the Change log undoes to any change, and counts what it undid', async () => {
  const { id } = await stored('Vessary');
  const tell = (summary: string) =>
    ask(page, 'entity:update', { id, patch: { attributes: { summary } } });
  for (const summary of ['1', '2', '3', '4', '5', '6']) await tell(summary);
  for (const _ of ['6', '5']) await ask(page, 'history:undo');
  await openPanel(page, 'History');
  const log = side().getByRole('list', { name: 'Change log' }).getByRole('listitem');
  await log.nth(1).getByText('undone').waitFor();
  await log.nth(5).getByRole('button', { name: 'Undo to here' }).press('Enter');
  await toast('Undid 4 changes');
  expect((await steps()).slice(0, 7).map(({ undone }) => undone)).toEqual([
    ...Array(6).fill(true),
    false,
  ]);
});
