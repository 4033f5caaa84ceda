import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startExample } from './example/startExample';
import { ask, hold, type Program } from './program';

let corvane: Program;
let page: Page;
beforeAll(async () => {
  corvane = await startExample();
  page = corvane.page;
});
afterAll(() => corvane?.stop());

const button = (name: string) => page.getByRole('button', { name, exact: true });
const row = (name: string) => page.locator('.fighter').filter({ hasText: name });
const whoseTurn = () => page.locator('.turn-of h2').textContent();
const hitPoints = (name: string) => row(name).locator('.hp').textContent();
const press = async (...keys: string[]) => {
  for (const key of keys) await page.keyboard.press(key);
};
const lastSteps = async (count: number) =>
  ((await ask(page, 'history:view')) as { log: { label: string }[] }).log
    .slice(0, count)
    .map(({ label }) => label);

async function openFight(encounter: string): Promise<void> {
  await button('Encounters').click();
  await page.getByText(encounter).first().click();
  await button('Run encounter').click();
  await button('Next turn').waitFor();
}

test('a whole fight by keys alone: no press is lost, however slow the core is', async () => {
  await openFight('Ambush on the Low Stair');
  const letGo = await hold(page, 'combat:change');
  await press('n', 'n', 'n', 'n', 'p');
  expect(await whoseTurn()).toBe('Kesh Orrun’s turn');
  // The first digit leads into the field, and after Enter letters are keys again.
  await press('ArrowUp', '1', '2', 'Enter', 'Enter', 'n');
  await letGo();
  await expect
    .poll(() => lastSteps(3))
    .toEqual(['The Drowned Ringer’s turn (round 1)', 'Ilvane Soor: 12 damage', 'Back one turn']);

  await press('5', 'Shift+Enter', '9', '9', '9', 'Enter');
  await expect.poll(() => row('The Drowned Ringer').textContent()).toContain('Down');
  await press('Control+z');
  await expect.poll(() => hitPoints('The Drowned Ringer')).toBe('127/127');
  await press('Control+y');
  await expect.poll(() => row('The Drowned Ringer').textContent()).toContain('Down');

  await button('End combat…').focus();
  await press('Enter');
  await page.getByText(/XP earned: 2,900/).waitFor();
  await press('Enter');
  await page.getByRole('heading', { name: 'Fight over' }).waitFor();
  // The experience points would stand in a session log.
  await button('Not now').click();
  await press('n');
  expect((await lastSteps(1))[0]).toBe('Ended the fight: Ambush on the Low Stair');
  await press('Alt+ArrowLeft');
  await button('Run encounter').waitFor();
});

test('a fight by mouse alone: several hit together, one of them saved', async () => {
  await openFight('Ambush on the Low Stair');
  const place = { position: { x: 300, y: 8 } };
  await row('Tide hound 1').click(place);
  await row('Tide hound 2').click({ ...place, modifiers: ['Control'] });
  const amount = page.getByLabel('Damage', { exact: true });
  await amount.hover();
  for (let turns = 0; turns < 9; turns++) await page.mouse.wheel(0, -100);
  await expect.poll(() => amount.inputValue()).toBe('9');
  await page.locator('.saved').getByText('Tide hound 2').click();
  await page.getByRole('button', { name: /^Damage/ }).click();
  await expect.poll(() => hitPoints('Tide hound 2')).toBe('23/27');
  expect(await hitPoints('Tide hound 1')).toBe('18/27');

  await row('Tide hound 1').hover();
  await button('Move Tide hound 1 down').click();
  await row('Tide hound 1').hover();
  await button('Show more for Tide hound 1').click();
  await page.getByRole('dialog').getByText('Reaction used in round 1').click({ force: true });
  await button('Hide more for Tide hound 1').click();
  await page.getByText('Reaction used: back at the start of its turn.').waitFor();
  await expect
    .poll(() => lastSteps(2))
    .toEqual(['Tide hound 1: reaction used', 'Moved Tide hound 1 down']);

  await button('Open notes for Tide hound 1').click();
  await page.getByRole('dialog').getByRole('textbox').fill('Under the stair');
  await press('Escape');
  await row('Tide hound 1').getByText('Under the stair').waitFor();
  await page.getByLabel('Condition for Tide hound 1').fill('Prone');
  const [, second] = await page.locator('.fighter .who b').allTextContents();
  await button('Next turn').dblclick();
  await expect.poll(whoseTurn).toBe(`${second}’s turn`);
  // After a choice, digits and letters are keys of the fight again.
  await page.getByLabel('Damage type').selectOption('fire');
  await press('7', 'Enter');
  await expect.poll(async () => (await lastSteps(1))[0]).toMatch(/: 7 fire damage$/);
  await row('Tide hound 1').click(place);
  await button('Add').click();
  await row('Tide hound 1').getByText('Prone').waitFor();
});

test('taking back the start of a fight leads back to its encounter', async () => {
  await openFight('The lamp goes dark');
  await press('Control+z');
  await button('Run encounter').waitFor();
});

test('the order of turns is set by arrows that stay under the pointer, by dragging and by keys', async () => {
  await page.setViewportSize({ width: 1280, height: 720 });
  await openFight('The lamp goes dark');
  const order = () => page.locator('.fighter .who b').allTextContents();
  const before = await order();
  const last = before.at(-1)!;
  const others = before.slice(0, -1);
  await row(last).hover();
  await button(`Move ${last} up`).hover();
  for (let presses = 0; presses < 2; presses++) {
    await page.mouse.down();
    await page.mouse.up();
  }
  await expect.poll(order).toEqual(others.toSpliced(-2, 0, last));

  const from = (await row(last).boundingBox())!;
  const first = (await row(others[0]!).boundingBox())!;
  await page.mouse.move(from.x + 250, from.y + 20);
  await page.mouse.down();
  await page.mouse.move(from.x + 250, first.y + 5, { steps: 3 });
  await page.mouse.up();
  await expect.poll(order).toEqual([last, ...others]);
  await expect.poll(whoseTurn).toBe(`${last}’s turn`);

  await press('Escape', 'Alt+ArrowDown', 'Alt+ArrowDown', 'n');
  await expect.poll(order).toEqual(others.toSpliced(2, 0, last));
  await expect.poll(whoseTurn).toBe(`${others[1]}’s turn`);
});

test('what is typed is dealt: sums are added up, and N leaves the field', async () => {
  const typed = page.getByLabel('Amount for Kesh Orrun', { exact: true });
  await typed.click();
  await press('5', '+', '4', 'Enter');
  await expect.poll(() => lastSteps(1)).toEqual(['Kesh Orrun: 9 damage']);
  await typed.click();
  await press('2', 'd', '6', 'Enter');
  expect(await typed.inputValue()).toBe('2d6');
  await press('Escape');
  await typed.click();
  await press('1', '2', 'n', '7', 'Enter');
  expect(await typed.inputValue()).toBe('12');
  await expect.poll(async () => (await lastSteps(1))[0]).toMatch(/: 7 damage$/);
  // What was left there is replaced, and not typed on.
  await typed.click();
  await press('8', 'Enter');
  await expect.poll(() => lastSteps(1)).toEqual(['Kesh Orrun: 8 damage']);
  // A second Enter deals nothing that waits elsewhere.
  const elsewhere = page.getByLabel('Amount for The Drowned Ringer', { exact: true });
  await elsewhere.fill('4');
  await typed.click();
  await press('1', 'Enter', 'Enter');
  await expect.poll(() => lastSteps(1)).toEqual(['Kesh Orrun: 1 damage']);
  expect(await elsewhere.inputValue()).toBe('4');
  await elsewhere.fill('');
  // Nor is it forgotten with the turn.
  await typed.click();
  await press('6', 'n', 'Enter');
  await expect.poll(() => lastSteps(1)).toEqual(['Kesh Orrun: 6 damage']);
});

test('a hit of two kinds is one hit, and each number has its type', async () => {
  await page.getByLabel('Amount for Kesh Orrun', { exact: true }).click();
  await press('5', '+', '4');
  await page.getByLabel('Damage type', { exact: true }).selectOption('cold');
  await page.getByLabel('Damage type of 4').selectOption('fire');
  await page.getByLabel('Amount for Kesh Orrun', { exact: true }).click();
  await press('ArrowRight', 'Enter');
  await expect.poll(() => lastSteps(1)).toEqual(['Kesh Orrun: 5 cold and 4 fire damage']);
});

test('whoever is hit while concentrating has a press for the save', async () => {
  const kesh = row('Kesh Orrun');
  await kesh.locator('.who').click();
  await page.getByLabel('Condition for Kesh Orrun').fill('conc');
  // What is typed on after it is the next hit, also while the condition is on its way.
  await press('Enter', '4', 'Enter');
  await kesh.getByText('Concentrating').waitFor();
  await kesh.getByRole('button', { name: /CON DC 10 .*: made/ }).click();
  await expect.poll(() => lastSteps(1)).toEqual(['Kesh Orrun keeps concentrating']);
  await page.getByLabel('Amount for Kesh Orrun', { exact: true }).click();
  await press('3', 'Enter');
  await kesh.getByRole('button', { name: /CON DC 10 .*: failed/ }).click();
  await kesh.getByText('Concentrating').waitFor({ state: 'detached' });

  // The sheet counts exhaustion in levels.
  await page.getByLabel('Condition for Kesh Orrun').fill('exh');
  await press('Enter');
  await expect.poll(() => page.getByLabel('Kesh Orrun exhaustion').inputValue()).toBe('1');
  await expect.poll(() => kesh.locator('.cond').count()).toBe(0);

  // Down, and hit from close by: the amount keeps the focus while that is said.
  await page.getByLabel('Amount for Kesh Orrun', { exact: true }).click();
  await press(...'80', 'Enter');
  await kesh.locator('.death-saves').waitFor();
  await page.getByLabel('Amount for Kesh Orrun', { exact: true }).click();
  await press('5');
  await kesh.getByRole('button', { name: 'Crit' }).click();
  await press('Enter');
  await kesh.getByRole('button', { name: 'Failures 2', pressed: true }).waitFor();
  await page.getByLabel('Amount for Kesh Orrun', { exact: true }).click();
  await press('9', 'Shift+Enter');
  await kesh.locator('.death-saves').waitFor({ state: 'detached' });
});

test('a creature’s turn is three presses: its damage, Enter, N', async () => {
  while ((await whoseTurn()) !== 'The Drowned Ringer’s turn') await press('n');
  const target = await page.locator('.likely .link').last().textContent();
  await page.locator('.acts-list .figure').first().click();
  await press('Enter');
  // What strikes back is of any type, not of that of the attack.
  await page.getByLabel('Amount for The Drowned Ringer', { exact: true }).click();
  await press('3', 'Enter', 'n');
  await expect.poll(async () => (await lastSteps(2))[1]).toBe('The Drowned Ringer: 3 damage');
  expect((await lastSteps(3))[2]).toMatch(`${target}: `);
  expect(await whoseTurn()).not.toBe('The Drowned Ringer’s turn');
});

test('an amount that is ready is for all who are picked with the first, and is dealt once', async () => {
  while ((await whoseTurn()) !== 'The Drowned Ringer’s turn') await press('n');
  const place = { position: { x: 300, y: 8 } };
  // Whose own field is pressed is whom the attack is for.
  await page.getByLabel('Amount for Ilvane Soor', { exact: true }).click();
  await page.locator('.hand').getByText('Ilvane Soor').first().waitFor();
  await page.locator('.acts-list .figure').first().click();
  const ready = await page.getByLabel('Amount for Ilvane Soor', { exact: true }).inputValue();
  await row('Kesh Orrun').click({ ...place, modifiers: ['Control'] });
  await page.getByText('Damage 2 together').waitFor();
  expect(await page.getByLabel('Damage', { exact: true }).inputValue()).toBe(ready);
  await page
    .getByRole('button', { name: /^Damage/ })
    .last()
    .click();
  await expect.poll(async () => (await lastSteps(1))[0]).toMatch(/ damage to 2$/);
  expect(await page.getByLabel('Amount for Ilvane Soor', { exact: true }).inputValue()).toBe('');
  // The types of damage, one of which begins with N, don't take the key.
  await press('n');
  await expect.poll(whoseTurn).not.toBe('The Drowned Ringer’s turn');
});

test('an amount that a press made ready moves on to the right target, and N leaves no button with the focus', async () => {
  const amountOf = (name: string) => page.getByLabel(`Amount for ${name}`, { exact: true });
  while ((await whoseTurn()) !== 'The Drowned Ringer’s turn') await press('n');
  const attack = page.locator('.acts-list .figure').first();
  for (const name of ['Ilvane Soor', 'Kesh Orrun']) {
    await amountOf(name).click();
    await attack.click();
    expect(await amountOf(name).inputValue()).not.toBe('');
  }
  expect(await amountOf('Ilvane Soor').inputValue()).toBe('');
  await press('Escape');
  await page.locator('.acts-list .act-name').first().focus();
  await press('n');
  await expect.poll(whoseTurn).not.toBe('The Drowned Ringer’s turn');
  expect(await page.evaluate(() => document.activeElement?.tagName)).toBe('BODY');
});

test('that no AI is chosen is said to whoever asked, not beside the next turn', async () => {
  await button('Ask AI').click();
  const refusal = page.getByText('No AI service is chosen');
  await refusal.waitFor();
  await press('n');
  await refusal.waitFor({ state: 'detached' });
});

test('a finger drags a row by its picture', async () => {
  const context = await page
    .context()
    .browser()!
    .newContext({
      viewport: { width: 1180, height: 820 },
      hasTouch: true,
      isMobile: true,
      storageState: await page.context().storageState(),
    });
  const tablet = await context.newPage();
  await tablet.goto(page.url());
  await tablet.getByRole('button', { name: 'Encounters', exact: true }).tap();
  await tablet.getByText('The lamp goes dark').first().tap();
  await tablet.getByRole('button', { name: /^(Run encounter|Back to the fight)$/ }).tap();
  const names = tablet.locator('.fighter .who b');
  await names.first().waitFor();
  const before = await names.allTextContents();

  const middles = await tablet.locator('.fighter .face').evaluateAll((faces) =>
    faces.map((face) => {
      const { x, y, width, height } = face.getBoundingClientRect();
      return { x: x + width / 2, y: y + height / 2 };
    }),
  );
  const touch = await context.newCDPSession(tablet);
  const send = (type: 'touchStart' | 'touchMove' | 'touchEnd', touchPoints: typeof middles) =>
    touch.send('Input.dispatchTouchEvent', { type, touchPoints });
  await send('touchStart', [middles[0]!]);
  for (const place of middles.slice(0, 3)) await send('touchMove', [place]);
  // A finger that lets go while it moves makes the list roll, and the next touch only stops that.
  await tablet.waitForTimeout(200);
  await send('touchMove', [middles[2]!]);
  await send('touchEnd', []);
  await expect.poll(() => names.allTextContents()).not.toEqual(before);
  expect((await names.allTextContents()).indexOf(before[0]!)).toBeGreaterThan(0);
  // The next touch is one of its own.
  await tablet.locator('.fighter .who').last().tap();
  await tablet.getByRole('complementary', { name: before.at(-1)! }).waitFor();
  await context.close();
});
