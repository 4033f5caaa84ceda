import type { EncountersView } from '@shared/combat/encounters';
import type { LiveView } from '@shared/sessions/live';
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startExample } from './example/startExample';
import { ask, type Program, refuse } from './program';

let corvane: Program;
let page: Page;
beforeAll(async () => {
  corvane = await startExample();
  page = corvane.page;
  await page.getByRole('button', { name: 'Tables', exact: true }).click();
});
afterAll(() => corvane?.stop());

const button = (name: string | RegExp) => page.getByRole('button', { name });
const result = () => page.getByRole('status').first();
const undoLabel = async () =>
  ((await ask(page, 'history:view')) as { log: { label: string }[] }).log[0]!.label;

test('a person is rolled at once; one part is rolled again, and taken back', async () => {
  await page.getByRole('heading', { name: 'Quick NPC' }).waitFor();
  const first = await result().innerText();
  await button('Add trait ▾').click();
  await page.getByRole('menuitem').first().click();
  expect(await result().innerText()).not.toBe(first);
  await button('↶ Undo').click();
  expect(await result().innerText()).toBe(first);
});

test('a table of my own is typed with ranges, rolled, and put on the board', async () => {
  const other = await corvane.open('');
  await other.getByRole('button', { name: 'Tables', exact: true }).click();
  await other.getByRole('heading', { name: 'Quick NPC' }).waitFor();
  await button('New table').click();
  await page.keyboard.type('Harbour\n1-4 Wolves\n5-6 Bandits\n7-9 Fog\n10 An owlbear');
  await page.getByText('4 entries · rolls with d10.').waitFor();
  await button('Save table').click();
  await page.getByRole('heading', { name: 'Harbour', exact: true }).waitFor();
  await other.getByText('Pinned tables').waitFor();
  await other.close();
  await page.getByText('d10, 4 entries').waitFor();
  await page.getByText('Not used for any place yet.').waitFor();
  await button('Link a region…').click();
  await page.getByRole('dialog').getByText('Vessary').click();
  await page.getByRole('dialog').getByRole('button', { name: 'Done' }).click();
  await page.getByText('Rolled for travel through Vessary.').waitFor();
  await button('Roll').and(page.locator('.throw')).click();
  await button('Add ▾').click();
  await page.getByRole('menuitem', { name: 'Add to board' }).click();
  await page.getByRole('menuitemcheckbox', { name: 'Scene' }).click();
  await button('View on board').waitFor();
  expect(await undoLabel()).toMatch(/^Put .+ on the board$/);
});

test('what stands under a result opens all that the rules say of it', async () => {
  await page.getByLabel('Search tables').fill('forest enc');
  await button(/^Forest encounters/).click();
  const roll = button('Roll').and(page.locator('.throw'));
  const block = button(/^Stat block/);
  do await roll.click();
  while ((await block.count()) === 0);
  const explained = page.locator('.opens-entry').first();
  await explained.click();
  await page.getByRole('dialog').getByRole('button', { name: 'Add to board' }).waitFor();
  await page.keyboard.press('Escape');

  await page.getByLabel('Search tables').fill('rare');
  await button(/^Magic items \(rare\)/).click();
  do await roll.click();
  while (!(await result().innerText()).startsWith('Berserker'));
  expect(await explained.innerText()).toContain('It is cursed');
  await explained.click();
  await page.getByRole('dialog').getByText('Weapon · Rare · Needs Attunement').waitFor();
  await page.keyboard.press('Escape');
});

test('a tavern is rolled where the board was pointed at', async () => {
  await page.getByRole('button', { name: 'Board', exact: true }).click();
  const table = page.locator('.react-flow__pane');
  await table.click({ button: 'right', position: { x: 60, y: 450 } });
  await page.getByRole('menuitem', { name: 'Quick create' }).click();
  await page.getByRole('menuitem', { name: 'Roll tavern' }).click();
  await page.getByText(/^Added The .+\.$/).waitFor();
  expect(await undoLabel()).toMatch(/^Added building The /);
});

test('a tavern made up on the spot is put on the board with its people, and one undo takes all back', async () => {
  await page.getByRole('button', { name: 'Tables', exact: true }).click();
  await button('Fill a tavern').click();
  const name = await page.locator('.made h2').innerText();
  const guests = await page.locator('.guests li').count();
  await button('Put on the board').dblclick();
  await page.getByText(`Put on the board: ${guests + 1} cards.`).waitFor();
  expect(await page.locator('.made').count()).toBe(0);
  expect(await undoLabel()).toBe(`Put on the board: ${name}`);
  await page.keyboard.press('Control+z');
  await page.getByText(`Undid: Put on the board: ${name}`).waitFor();
});

test('a puzzle is kept as an encounter in my words, which wait behind a key and a look elsewhere', async () => {
  await button('Quick encounter').click();
  await page.locator('.foes-in li').first().waitFor();
  await page.getByRole('button', { name: 'A puzzle', exact: true }).click();
  const title = await page.locator('.made h2').innerText();
  await page.getByLabel('Read aloud').fill('Three lamps stand before a door.');
  await page.getByRole('button', { name: 'Something strange', exact: true }).click();
  await page.keyboard.press('Escape');
  await button('Quick encounter').click();
  await page.getByRole('button', { name: 'A puzzle', exact: true }).click();
  const answer = await page.getByLabel('For the DM: the answer').inputValue();
  const keeps = await refuse(page, 'encounter:keepDraft');
  await button('Keep it').click();
  await page.locator('.toast').waitFor();
  await keeps();
  expect(await page.getByLabel('Read aloud').inputValue()).toBe('Three lamps stand before a door.');
  await button('Keep it').click();
  await button('Open it').click();
  await page.getByRole('group', { name: 'Encounters' }).waitFor();
  const { encounters } = (await ask(page, 'encounters:view')) as EncountersView;
  const kept = encounters.find(({ name }) => name === title)!;
  expect(kept.scene).toBe('Three lamps stand before a door.');
  expect(kept.tactics).toBe(`For the DM: ${answer}`);
  expect(kept.story.checks.length).toBeGreaterThanOrEqual(4);
});

test('a quick fight asks how powerful the party is while no sheet tells it', async () => {
  const { party } = (await ask(page, 'live:view')) as LiveView;
  for (const { id } of party) {
    await ask(page, 'entity:update', { id, patch: { attributes: { level: null, classes: null } } });
  }
  await page.getByRole('button', { name: 'Tables', exact: true }).click();
  await button('Quick encounter').click();
  const budget = page.getByText(/XP budget/);
  const before = await budget.innerText();
  await page.getByText(`For ${party.length} characters of level`).waitFor();
  await page.getByLabel('Party level').fill('11');
  await page.keyboard.press('Tab');
  await expect.poll(() => budget.innerText()).not.toBe(before);
  await page.getByRole('button', { name: 'Cancel' }).click();
});

test('a fight made up on the spot is started', async () => {
  await page.getByRole('button', { name: 'Tables', exact: true }).click();
  await button('Quick encounter').click();
  const foe = await page.locator('.foes-in li').first().innerText();
  await button('Start the fight').dblclick();
  const fight = page.getByRole('group', { name: 'Fight', exact: true });
  await fight
    .getByText(foe.match(/×\s+(.+)\s+CR/)![1]!)
    .first()
    .waitFor();
});
