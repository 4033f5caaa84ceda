import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startExample } from './example/startExample';
import { ask, type Program } from './program';

let corvane: Program;
let page: Page;
beforeAll(async () => {
  corvane = await startExample((campaign) => {
    const { id } = campaign.cardsInPlay().find(({ name }) => name === 'Ambush on the Low Stair')!;
    campaign.addSrdToEncounter(id, [{ key: 'srd-2024_vrock', count: 1 }]);
  });
  page = corvane.page;
});
afterAll(() => corvane?.stop());

const button = (name: string) => page.getByRole('button', { name, exact: true });
const row = (name: string) => page.locator('.fighter').filter({ hasText: name });
const hitPoints = (name: string) => row(name).locator('.hp').textContent();

test('a spell by keys: rolls, damage and the slot are one step, and one undo takes it back', async () => {
  await button('Encounters').click();
  await page.getByText('Ambush on the Low Stair').first().click();
  await button('Run encounter').click();
  await row('Ilvane Soor').click({ position: { x: 300, y: 8 } });
  await button('Cast a spell…').click();
  const dialog = page.getByRole('dialog');
  await dialog.getByLabel('Spell', { exact: true }).selectOption('Fireball');
  for (const name of ['Tide hound 1', 'Tide hound 2']) {
    await dialog.getByText(name, { exact: true }).click();
  }
  await dialog.getByText('DC 15 · 8d6 · Level 3').waitFor();
  await dialog.getByLabel('Slot').selectOption({ index: 0 });
  await dialog.getByText('Pick Failed or Saved').waitFor();
  await dialog.getByLabel('Saving throw total for Tide hound 1').fill('9');
  await page.keyboard.press('Enter');
  await page.keyboard.type('18');
  await page.keyboard.press('Enter');
  // One Enter too many costs no slot.
  await page.keyboard.press('Enter');
  await dialog.getByText('Type the damage that was rolled').waitFor();
  await page.keyboard.type('25');
  // Its rules open above it, and what was typed is still there afterwards.
  await button('Rule fields…').click();
  await page.getByRole('dialog', { name: 'Rule fields: Fireball' }).waitFor();
  await page.keyboard.press('Escape');
  await dialog.getByLabel(/Damage rolled/).focus();
  await page.keyboard.press('Enter');
  await page.getByText('Ilvane Soor cast Fireball.').waitFor();
  await expect.poll(() => hitPoints('Tide hound 1')).toContain('2/27');
  expect(await hitPoints('Tide hound 2')).toContain('15/27');
  const { log } = (await ask(page, 'history:view')) as { log: { label: string }[] };
  expect(log[0]!.label).toBe('Ilvane Soor casts Fireball');
  const slot = page.getByTitle('Level 3: 1 of 3 left');
  await slot.waitFor();
  await page.keyboard.press('Control+z');
  await slot.waitFor({ state: 'detached' });
  expect([await hitPoints('Tide hound 1'), await hitPoints('Tide hound 2')]).toEqual([
    '27/27',
    '27/27',
  ]);
});

test('an area knows the DC of who holds it, and shows everybody in a small window', async () => {
  await page.setViewportSize({ width: 1280, height: 720 });
  await button('Add effect…').click();
  await button('Moonbeam').click();
  await page.getByLabel('Who concentrates on it').press('Enter');
  await page.keyboard.type('ilvane');
  await page.keyboard.press('Enter');
  await page.getByText('Moonbeam: CON save DC 15: 2d10 radiant').waitFor();
  const who = page.locator('.effect-who');
  const height = (await who.boundingBox())!.height;
  await page.getByText('Save, damage, duration').click();
  expect((await who.boundingBox())!.height).toBe(height);
  await button('Add to the fight').click();
  await page.getByText(/^CON save DC 15/).waitFor();
});

test('whoever walks into it is struck at once, by one press, and a double click strikes nobody twice', async () => {
  await button('Who is in Moonbeam?').click();
  const dialog = page.getByRole('dialog', { name: 'Who is in Moonbeam?' });
  await dialog.getByText('Tide hound 1', { exact: true }).click();
  await dialog.getByRole('button', { name: 'Close' }).last().click();
  await row('Tide hound 1').click({ position: { x: 300, y: 8 } });
  await page.getByRole('complementary').getByText('Failed · 11').dblclick();
  await expect.poll(() => hitPoints('Tide hound 1')).toContain('16/27');
  await page.getByRole('complementary').getByText('Failed · 11').waitFor({ state: 'detached' });
});

test('half of a hit is dodged by a press beside the amount, which costs the reaction', async () => {
  await row('Tamsin Quill').click({ position: { x: 300, y: 8 } });
  const before = Number.parseInt((await hitPoints('Tamsin Quill'))!.replace(/\D*/, ''), 10);
  const amount = page.getByLabel('Amount for Tamsin Quill, on the right');
  await amount.fill('9');
  await button('Uncanny Dodge: takes 4').dblclick();
  await expect.poll(() => hitPoints('Tamsin Quill')).toContain(`${before - 4}/`);
  await amount.fill('9');
  await button('Uncanny Dodge: takes 4').waitFor({ state: 'detached' });
  await amount.fill('');
});

test('damage typed on a sheet asks for the same save as in the fight', async () => {
  await row('Ilvane Soor').locator('.who').dblclick();
  await page.getByLabel('Heal or damage amount').fill('4');
  await page.keyboard.press('Enter');
  await page.getByText('Ilvane Soor makes a Constitution save, DC 10').waitFor();
  await page.getByRole('button', { name: /^Back to the fight/ }).click();
  await row('Ilvane Soor').getByText('CON DC 10').waitFor();
});

test('what a hit leaves behind is laid on somebody by a press, and dealt by one on their turn', async () => {
  await row('Vrock').click({ position: { x: 300, y: 8 } });
  await button('Spores lies on Kesh Orrun').click();
  await row('Kesh Orrun').getByTitle('Poisoned').waitFor();
  const turn = page.locator('.turn-of h2');
  const isKesh = async () => (await turn.textContent())!.startsWith('Kesh Orrun');
  do {
    const before = await turn.textContent();
    await page.keyboard.press('n');
    await expect.poll(() => turn.textContent()).not.toBe(before);
  } while (!(await isKesh()));
  const before = Number.parseInt((await hitPoints('Kesh Orrun'))!, 10);
  await page.keyboard.press('Escape');
  await button('Kesh Orrun, 1d10 poison from Vrock’s Spores: takes 5').last().click();
  await expect
    .poll(async () => Number.parseInt((await hitPoints('Kesh Orrun'))!, 10))
    .toBe(before - 5);
});
