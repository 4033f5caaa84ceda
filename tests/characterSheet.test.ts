import type { Attributes } from '@shared/cards/cards';
import type { SheetView } from '@shared/cards/sheet';
import type { CampaignInfo } from '@shared/store/campaignInfo';
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { addCard } from './cards';
import { startExample } from './example/startExample';
import { ask, type Program } from './program';

const WIZARD = {
  classes: [{ name: 'Wizard', subclass: '', level: 4 }],
  level: '4',
  statblock: { hp: '22', con: 8, int: 16, str: 16, saves: 'Int +5, Str +5' },
  current_hp: 20,
  spell_slots: [4, 3],
};

let corvane: Program;
let page: Page;
const ids: Record<string, string> = {};
beforeAll(async () => {
  corvane = await startExample((campaign) => {
    const add = (name: string, type: 'PC' | 'MONSTER', attributes: Attributes) => {
      ids[name] = addCard(campaign, { name, type, attributes }).id;
    };
    add('Ana', 'PC', WIZARD);
    add('Knight', 'MONSTER', { statblock: { cr: '2', hp: '45 (6d8 + 18)', ac: '13' } });
  });
  page = corvane.page;
  await page.getByRole('button', { name: 'Board', exact: true }).waitFor();
});
afterAll(() => corvane?.stop());

const open = async (name: string) => {
  await ask(page, 'main:openSheet', { entityId: ids[name] });
  await page.locator(`.identity input[value="${name}"]`).waitFor();
};
const sheet = (name: string) =>
  ask(page, 'sheet:view', { entityId: ids[name] }) as Promise<SheetView>;
const attributesOf = async (name: string) => (await sheet(name)).entity.attributes;
const field = (name: string) => page.getByRole('textbox', { name, exact: true });
const dialog = () => page.getByRole('dialog');
const part = (name: string) => page.locator('.tabbed').getByRole('tab', { name }).click();

/** Faster than anybody clicks. */
const pressTwice = (selector: string) =>
  page.evaluate((selector) => {
    const button = document.querySelector<HTMLElement>(selector)!;
    button.click();
    button.click();
  }, selector);

test('two hits, typed and sent at once, both count; healing ends the death saves', async () => {
  await open('Ana');
  const amount = field('Heal or damage amount');
  await amount.click();
  await page.keyboard.type('5\n5\n');
  await expect.poll(async () => (await attributesOf('Ana')).current_hp).toBe(10);
  await amount.fill('99');
  await page.keyboard.press('Enter');
  await page.getByRole('button', { name: 'Failures 2' }).click();
  await expect.poll(async () => (await attributesOf('Ana')).death_saves).toEqual({ s: 0, f: 2 });
  await amount.fill('4');
  await page.keyboard.press('Shift+Enter');
  await expect.poll(() => attributesOf('Ana')).toMatchObject({ current_hp: 4, death_saves: null });
  await expect.poll(() => field('Current').inputValue()).toBe('4');
  await field('Current').fill('four');
  await page.keyboard.press('Enter');
  expect(await field('Current').inputValue()).toBe('4');
});

test('spells from the dialog are cast, each press with a slot of its own', async () => {
  await part('Spells');
  await page.getByRole('button', { name: 'Add spells…' }).click();
  for (const name of ['Magic Missile', 'Fire Bolt']) {
    await dialog().getByRole('searchbox').fill(name);
    await dialog().getByText(name, { exact: true }).click();
  }
  await page.keyboard.press('Escape');
  await dialog().getByRole('button', { name: 'Go on editing' }).click();
  await dialog().getByRole('button', { name: 'Add 2 spells' }).click();
  await page.locator('.cast').waitFor();
  const heading = page.locator('.spells .level th').first();
  const isWhole = (cell: Element) => cell.clientWidth > cell.closest('table')!.clientWidth - 20;
  expect(await heading.evaluate(isWhole)).toBe(true); // and nothing lies over the row below
  await pressTwice('.cast');
  const spent = async () => ((await attributesOf('Ana')).slots_used as number[] | undefined)?.[0];
  await expect.poll(spent).toBe(2);
  const { undo } = (await ask(page, 'campaign:info')) as CampaignInfo;
  expect(undo.undoLabel).toBe('Ana cast Magic Missile with a level 1 slot');
  expect((await sheet('Ana')).abilities).toHaveLength(2);

  await page.getByRole('button', { name: 'Rules of Magic Missile' }).click();
  await dialog().getByText('Now: the rules').waitFor();
  await page.keyboard.press('Escape');
});

test('a half-written attack outlasts a look at another tab, and Esc asks before it goes', async () => {
  await part('Actions');
  await page.getByRole('button', { name: 'Add from the rules…' }).click();
  const tab = (name: string) => dialog().getByRole('tab', { name }).click();
  await tab('Spells');
  await page.keyboard.press('Escape');
  await dialog().waitFor({ state: 'detached' }); // nothing was typed or ticked

  await page.getByRole('button', { name: 'Your own attack…' }).click();
  await dialog().getByLabel('Name', { exact: true }).fill('Tail Swipe');
  await tab('Weapons');
  await page.keyboard.press('Escape');
  await dialog().getByRole('button', { name: 'Go on editing' }).click();
  await tab('Your own attack');
  expect(await dialog().getByLabel('Name', { exact: true }).inputValue()).toBe('Tail Swipe');
  await dialog().getByRole('button', { name: 'Add attack' }).click();
  await page.getByText('Added Tail Swipe to Ana.').waitFor();
});

test('a new row shows under any filter, takes what is typed at once, and its macro the newest text', async () => {
  await page.getByRole('radio', { name: 'Reaction' }).click();
  await page.getByRole('button', { name: 'Add a blank one' }).click();
  await page.keyboard.type('Parry\nMelee Attack Roll: +9.');
  await page.getByRole('button', { name: 'Make macro' }).click();
  const made = async () => (await sheet('Ana')).abilities.find(({ name }) => name === 'Parry');
  await expect.poll(async () => (await made())?.macroText).toContain('[[1d20+9]]');
  await part('Spells');
});

test('a spell of another book becomes a place for its rules, and changes no other spell', async () => {
  await page.getByRole('button', { name: 'Add spells…' }).click();
  await dialog().getByRole('searchbox').fill('mind whip');
  await dialog().getByText('in Tasha').waitFor();
  await dialog().getByText("Tasha's Mind Whip").click();
  await dialog().getByLabel('Casts with').selectOption('Wisdom'); // as one from a feat
  await dialog().getByRole('button', { name: 'Add 1 spell' }).click();
  await page.getByText("Added Tasha's Mind Whip to Ana.").waitFor();
  const { abilities, entity } = await sheet('Ana');
  expect(entity.attributes.spell_ability).toBe('int');
  expect(abilities.find(({ name }) => name === "Tasha's Mind Whip")!.description).toMatch(
    /^Level 2\. In Tasha's Cauldron of Everything, ch\. 3 .*copy its details here.* DM Tip: A lash/,
  );
});

test('a new level is one step, with everything it brings', async () => {
  const before = await attributesOf('Ana');
  await page.getByRole('button', { name: 'Classes' }).click();
  await page.getByRole('button', { name: 'Level up Wizard' }).click();
  await page.getByText('Ana: Wizard 5, hit points +3 (now 25)').waitFor();
  expect(await attributesOf('Ana')).toMatchObject({
    level: '5',
    spell_slots: [4, 3, 2, 0, 0, 0, 0, 0, 0],
    statblock: { hp: '25', saves: 'Int +6, Str +6' },
  });
  await page.keyboard.press('Control+z');
  await expect.poll(() => attributesOf('Ana')).toEqual(before);
});

test('a creature is made stronger, and edited field by field without losing any', async () => {
  await open('Knight');
  await page.getByRole('button', { name: 'Raise CR' }).click();
  await dialog().getByLabel('New challenge rating').selectOption('5');
  await dialog().getByText('Hit points 45 → 67 (9d8 + 27)').waitFor();
  await dialog().getByRole('button', { name: 'Apply' }).click();
  await page.getByText('9d8 + 27').waitFor();

  await page.getByRole('button', { name: 'Edit', exact: true }).click();
  await part('Details');
  await page.locator('.block-fields').getByLabel('Armor Class').fill('18');
  await page.keyboard.press('Tab');
  await page.keyboard.type('plate');
  await page.keyboard.press('Tab');
  await expect
    .poll(async () => (await attributesOf('Knight')).statblock)
    .toMatchObject({ ac: '18', acDetail: 'plate', hp: '67' });
});
