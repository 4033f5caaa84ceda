import type { Locator, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startExample } from './example/startExample';
import { type Program, refuse } from './program';

let corvane: Program;
let page: Page;
beforeAll(async () => {
  corvane = await startExample((campaign) => {
    const card = (name: string) => campaign.cardsByName().find((other) => other.name === name)!.id;
    campaign.startSession();
    campaign.addLog({ kind: 'meeting', text: '', entityId: card('Wren Saltwife') });
    campaign.addLog({ kind: 'fight', text: 'Ghouls on the stair' });
    campaign.shiftClock(24 * 60);
  });
  page = corvane.page;
});
afterAll(() => corvane?.stop());

const button = (name: string | RegExp, on: Page | Locator = page) =>
  on.getByRole('button', { name, exact: true });
const change = (name: string) => page.getByRole('listitem', { name });

test('the review opens when the session ends; a change is approved with what was chosen', async () => {
  await button('Live').click();
  await button('End session').click();
  await button('End session and review').click();
  const heir = change('The Heir of Gullhallow · Act 2 outcome');
  await button('Choose…', heir).click();
  await heir.getByLabel('It ended with').selectOption({ index: 1 });
  await button('Approve this outcome', heir).dblclick();
  await heir.getByText('Approved').waitFor();

  const wren = change('Wren Saltwife · what the party knows');
  await button('Edit', wren).click();
  await wren.getByText('Location', { exact: true }).click();
  await button('Approve', wren).last().click();
  await wren.getByText('Known to party: Name', { exact: true }).waitFor();

  await button('Hard').click();
  await page.getByRole('button', { name: 'Hard', pressed: true }).click();
  await expect
    .poll(() => page.getByRole('button', { pressed: true, name: 'Hard' }).count())
    .toBe(0);
});

test('a recap that is being typed counts for the buttons beside it', async () => {
  const recap = page.getByLabel('Recap', { exact: true });
  await recap.fill('They slept badly.');
  await button('Fill from the session').click();
  const draft = page.getByRole('region', { name: 'Summary draft' });
  await recap.fill('They slept.');
  await button('Add below mine', draft).click();
  await draft.waitFor({ state: 'hidden' });
  expect(await recap.inputValue()).toMatch(/^They slept\.\n\n.*They met Wren Saltwife/);

  await recap.fill('Nobody slept.');
  await page.getByText('Player-safe version').click();
  expect(await page.getByLabel('Player-safe recap').inputValue()).toBe('');
  await button('Draft from the log').click();
  await expect
    .poll(() => page.getByLabel('Player-safe recap').inputValue())
    .toContain('The party met Wren Saltwife.');
  await page.getByText('Player-safe version').click();
  await expect.poll(() => recap.inputValue()).toBe('Nobody slept.');
});

test('a session that is undone leads to the desk, and redo brings it back', async () => {
  const allow = await refuse(page, 'review:undoSession');
  await button('Undo whole session').click();
  const dialog = page.getByRole('dialog', { name: 'Undo session 1?' });
  await button('Undo whole session', dialog).click();
  await page.getByRole('alert').waitFor();
  await allow();
  await page.getByRole('main', { name: 'Session 1 review' }).waitFor();

  await button('Undo whole session').click();
  await button('Undo whole session', dialog).click();
  await page.getByText(/^Undid \d+ changes$/).waitFor();
  await page.getByRole('group', { name: 'Desk' }).waitFor();
  await button('Redo: Started session 1').waitFor();
});
