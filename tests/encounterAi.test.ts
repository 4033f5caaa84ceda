import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { standInForTests } from './aiStandIn';
import { startExample } from './example/startExample';
import { ask, type Program } from './program';

const standIn = standInForTests();
let corvane: Program;
let page: Page;
beforeAll(async () => {
  corvane = await startExample();
  page = corvane.page;
  await ask(page, 'ai:choose', { kind: 'text', provider: 'ollama' });
  await page.getByRole('button', { name: 'Encounters', exact: true }).click();
});
afterAll(() => corvane?.stop());

const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
const shown = async (name: string) => {
  const { encounters } = (await ask(page, 'encounters:view')) as {
    encounters: { name: string; creatures: { name: string; count: number }[] }[];
  };
  return encounters.find((encounter) => encounter.name === name)!;
};

const ASH_WOLF = {
  name: 'Ash Wolf',
  statblock: { size: 'Medium', creatureType: 'Elemental', hp: '22', ac: '13', cr: '1/2' },
  actions: [{ name: 'Cinder Bite', desc: 'Melee Attack Roll: +4, reach 5 ft. 6 (1d8 + 2) Fire.' }],
};

test('ticked creatures join an encounter in one step, and a new one fights with its actions', async () => {
  await button('+ New encounter').click();
  await page.getByRole('textbox', { name: 'Name' }).and(page.locator(':focus')).waitFor();
  await page.keyboard.type('Smoke on the hill');
  await page.keyboard.press('Enter');
  standIn.otherwise = JSON.stringify({
    creatures: [
      { srd: 'Wolf (CR 1/4)', count: 2, notes: 'In the heather' },
      { srd: 'Dire Wolf', count: 1 },
      { new: ASH_WOLF, count: 1 },
    ],
    tactics: 'They circle.',
  });
  await page.getByRole('textbox', { name: 'Build with AI' }).fill('wolves');
  await page.keyboard.press('Enter');
  await page.getByText('1 × Dire Wolf').click();
  await button('Stat block').click();
  await button('Add ticked to the encounter').click();
  const creatures = async () => (await shown('Smoke on the hill')).creatures;
  await expect
    .poll(async () => (await creatures()).map(({ name }) => name))
    .toEqual(['Wolf', 'Ash Wolf']);
  await button('Ash Wolf').waitFor();
  await button(/^Undo/).click();
  await expect.poll(creatures).toEqual([]);
  await button(/^Redo/).click();
  await expect.poll(creatures).toHaveLength(2);
});

test('a write-up fills only what is empty, with what was typed while the service wrote', async () => {
  standIn.otherwise = JSON.stringify({
    name: 'Ashes',
    scene: 'Smoke stands over the hill.',
    npcs: [{ name: 'Wren', notes: 'the shepherd' }],
    items: [{ name: 'Cart', inside: [{ name: 'Crate', count: 3 }] }],
    checks: [{ skill: 'Survival', tiers: [{ dc: 10, text: 'Paw prints of soot.' }] }],
    rewards: { gold: '12 gp' },
  });
  await button('Write it up with AI').click();
  await page.getByText('the shepherd').waitFor();
  await page.getByLabel('Scene', { exact: true }).fill('My own words.');
  await button('Keep (fills the empty boxes)').click();
  await page.getByRole('region', { name: 'AI suggestion' }).waitFor({ state: 'detached' });
  expect(await shown('Smoke on the hill')).toMatchObject({
    scene: 'My own words.',
    story: { npcs: [{ name: 'Wren' }], items: [{ name: 'Cart' }, { name: 'Crate', count: 3 }] },
  });
  await button(/^Ability checks/).click();
  standIn.otherwise = '{"tiers": [{"dc": "10", "text": "Warm ash."}]}';
  await button('Build with AI').first().click();
  await button('Keep (replaces the results)').click();
  await expect
    .poll(() => shown('Smoke on the hill'))
    .toMatchObject({ story: { checks: [{ tiers: [{ text: 'Warm ash.' }] }, {}, {}] } });
  await button(/^Ability checks/).click();
  standIn.otherwise = 'About right.\nFocus on the ash wolf.';
  await button('Ask AI to rate').click();
  await button('Add to notes').waitFor();
  await button('Add to notes').click();
  await expect
    .poll(() => shown('Smoke on the hill'))
    .toMatchObject({ notes: 'AI rating: About right.\nFocus on the ash wolf.' });
});

test('advice waits with the one it is about, however late it comes', async () => {
  await button('Run encounter').click();
  await button('Next turn').waitFor();
  const row = (name: string) => page.locator('.fighter').filter({ hasText: name });
  await row('Ash Wolf').click({ position: { x: 300, y: 8 } });
  await button('Cinder Bite').first().waitFor();
  let answer = (_: string) => {};
  standIn.otherwise = () =>
    new Promise((resolve) => {
      answer = resolve;
    });
  const field = page.getByLabel('Ask AI what Ash Wolf does now');
  await field.press('Tab');
  expect(await field.inputValue()).toBe('What does Ash Wolf do now?');
  await field.press('Enter');
  await page.getByText('is writing…').waitFor();
  await row('Ilvane Soor').click({ position: { x: 300, y: 8 } });
  await page.getByLabel('Ask AI: Ilvane Soor’s best options').waitFor();
  answer('It bites Kesh.');
  await expect
    .poll(async () => JSON.stringify(await ask(page, 'jobs:list')))
    .toMatch(/combatAdvice.*done/);
  expect(await page.getByText('It bites Kesh.').count()).toBe(0);
  await row('Ash Wolf').click({ position: { x: 300, y: 8 } });
  await page.getByText('It bites Kesh.').waitFor();
});

test('the rule fields of a spell take what an AI read, and nothing is stored before Save', async () => {
  await page
    .locator('.fighter')
    .filter({ hasText: 'Ilvane Soor' })
    .click({ position: { x: 300, y: 8 } });
  await button('Cast a spell…').click();
  await button('Rule fields…').click();
  standIn.otherwise = '{"damage": ["Fire", "COLD"], "maxSize": "huge"}';
  await button('Fill rule fields with AI').click();
  await button('Keep (into the fields)').waitFor();
  await button('Keep (into the fields)').click();
  await expect.poll(() => page.getByLabel('Largest size').inputValue()).toBe('Huge');
  expect(await ask(page, 'spells:rules')).toEqual({});
  await button('Save').click();
  await expect
    .poll(async () => Object.values((await ask(page, 'spells:rules')) as object))
    .toMatchObject([{ damage: ['fire', 'cold'], maxSize: 'Huge' }]);
  const cast = page.getByRole('dialog', { name: /casts a spell/ });
  await cast.getByRole('button', { name: 'Cancel' }).click();
  await cast.waitFor({ state: 'detached' });
});

test('a whole encounter is built from a sentence, and opens when it is kept', async () => {
  await button('Encounters').click();
  await button('Suggest a new encounter').click();
  standIn.otherwise = JSON.stringify({
    name: "The Miller's Cart",
    scene: 'A cart lies on its side.',
    creatures: [
      { srd: 'Goblin Warrior (CR 1/4)', count: 45 },
      { srd: 'Goblin', count: 2 },
    ],
    checks: [{ skill: 'Perception' }, { skill: 'Perception' }],
    tactics: 'They run.',
  });
  await page
    .getByLabel('What happens here (for the AI)')
    .fill("Goblins took the miller's daughter");
  await button('Build with AI').last().click();
  await page.getByRole('region', { name: 'Suggested encounter' }).waitFor();
  await button('Edit encounter').click();
  await expect
    .poll(() => shown("The Miller's Cart"))
    .toMatchObject({
      creatures: [{ name: 'Goblin Warrior', count: 30 }],
      story: {
        checks: [{ skill: 'Perception' }, { skill: 'Investigation' }, { skill: 'Insight' }],
      },
    });
});
