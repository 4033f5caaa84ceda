import type { EncountersView } from '@shared/combat/encounters';
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startExample } from './example/startExample';
import { ask, type Program } from './program';

let corvane: Program;
let page: Page;
beforeAll(async () => {
  corvane = await startExample();
  page = corvane.page;
  await page.getByRole('button', { name: 'Encounters', exact: true }).click();
});
afterAll(() => corvane?.stop());

const list = () => page.getByRole('complementary', { name: 'Planned encounters' });
const button = (name: string) => page.getByRole('button', { name, exact: true });
const shown = async (name: string) => {
  const view = (await ask(page, 'encounters:view')) as {
    encounters: {
      name: string;
      creatures: { name: string; count: number }[];
      story: { npcs: { name: string }[] };
    }[];
  };
  return view.encounters.find((encounter) => encounter.name === name)!;
};

test('an encounter is planned by keys, and every quick press counts', async () => {
  await button('+ New encounter').click();
  await page.getByRole('textbox', { name: 'Name' }).and(page.locator(':focus')).waitFor();
  await page.keyboard.type('Wolves at dusk');
  await page.keyboard.press('Enter');
  await page.getByLabel('From the rules', { exact: true }).fill('wolf');
  await page.getByRole('list', { name: 'Found in the rules' }).getByText('Wolf').first().waitFor();
  await page.keyboard.press('Enter');
  // The next name takes the place of the one that was added.
  await page.keyboard.type('rat');
  expect(await page.getByLabel('From the rules', { exact: true }).inputValue()).toBe('rat');
  const found = page.getByRole('list', { name: 'Found in the rules' });
  await found.getByText('Giant Rat').click(); // beside its button
  await found.waitFor();
  await page.getByLabel('Tactics').click();
  await found.waitFor({ state: 'hidden' });
  await button('One more Wolf').click({ clickCount: 3 });
  await page.getByRole('region', { name: '200 XP: Below Low' }).waitFor();
  await button('Raise the CR of Wolf').click();
  await button('Wolf (CR 1/2)').waitFor();
  expect((await shown('Wolves at dusk')).creatures).toMatchObject([
    { name: 'Wolf (CR 1/2)', count: 4 },
  ]);
});

test('a name that was just typed stays when the next line is added at once', async () => {
  await button('NPCs').click();
  await button('+ Add an NPC (a card or a one-time NPC)').click();
  await page.keyboard.type('Old Wen');
  await button('+ Add an NPC (a card or a one-time NPC)').click();
  await page.keyboard.type('Her dog');
  await page.keyboard.press('Enter');
  await expect
    .poll(async () => (await shown('Wolves at dusk')).story.npcs.map(({ name }) => name))
    .toEqual(['Old Wen', 'Her dog']);
});

test('an encounter is suggested around a card, waits while it is folded away, and opens when kept', async () => {
  const fold = button('Suggest a new encounter');
  const suggested = page.getByRole('region', { name: 'Suggested encounter' });
  await fold.click();
  await list().getByLabel('Include these cards').click();
  await page.keyboard.type('Bell-sworn');
  await page.keyboard.press('Enter');
  await list().getByLabel('How many Bell-sworn').fill('3');
  await list().getByRole('button', { name: 'Suggest', exact: true }).click();
  const name = await suggested.getByRole('heading').innerText();
  await fold.click();
  await fold.click();
  await suggested.getByText('3 × Bell-sworn').waitFor();
  await button('Edit encounter').dblclick();
  await page.getByRole('region', { name: `Encounter ${name}` }).waitFor();
  expect((await shown(name)).creatures).toContainEqual(
    expect.objectContaining({ name: 'Bell-sworn', count: 3 }),
  );
  await list().getByText('Planned · 5').waitFor();
  await page.getByRole('button', { name: /^Undo/ }).click();
  await list().getByText('Planned · 4').waitFor();
  await fold.click();
});

test('who has an encounter open that goes to History elsewhere lands in no other one', async () => {
  const title = 'The lamp goes dark';
  const name = page.getByRole('textbox', { name: 'Name', exact: true }).first();
  await list().getByRole('button', { name: title }).click();
  await expect.poll(() => name.inputValue()).toBe(title);
  const { encounters } = (await ask(page, 'encounters:view')) as EncountersView;
  const { id } = encounters.find((encounter) => encounter.name === title)!;
  const other = await corvane.open('screen/board');
  await ask(other, 'entity:setStatus', { id, status: 'defunct' });
  await page.getByText(`“${title}” is gone`).waitFor();
  await ask(other, 'history:undo');
  await expect.poll(() => name.inputValue()).toBe(title);
  await other.close();
});

test('encounters are dragged into folders, and several go to History together', async () => {
  const row = (name: string) => list().getByRole('button', { name });
  const isInFolder = (name: string, folder: string) =>
    list().getByRole('listitem').filter({ hasText: folder }).getByRole('button', { name });
  await row('Wolves at dusk').dragTo(row('Encounter Ideas'));
  await isInFolder('Wolves at dusk', 'Encounter Ideas').waitFor();
  await row('Collectors at the Oar').click();
  await row('Wolves at dusk').click({ modifiers: ['Control'] });
  await page.keyboard.press('Delete');
  await list().getByText('Planned · 2').waitFor();
});
