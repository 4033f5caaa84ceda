import type { EntityView } from '@shared/cards/cards';
import type { CardBrief } from '@shared/sessions/wordLinks';
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startExample } from './example/startExample';
import { ask, loggedLines, type Program, refuse } from './program';

/** Left in a campaign by another program. */
const ODD = { goals: 7, custom: 'x', provenance: [null], ai_filled: 'me', source: 3 };

let corvane: Program;
let page: Page;
let cards: CardBrief[];
beforeAll(async () => {
  corvane = await startExample((campaign) => {
    campaign.db
      .prepare('UPDATE entity SET attributes = ? WHERE name = ?')
      .run(JSON.stringify(ODD), 'The Ninth Bell');
  });
  page = corvane.page;
  ({ cards } = (await ask(page, 'links:view')) as { cards: CardBrief[] });
});
afterAll(() => corvane?.stop());

const open = async (name: string) => {
  await ask(page, 'main:openSheet', { entityId: idOf(name) });
  await isOpen(name);
};
const isOpen = (name: string) =>
  page
    .locator('.identity, .sign')
    .getByRole('textbox')
    .and(page.locator(`[value="${name}"]`))
    .waitFor();
const idOf = (name: string) => cards.find((card) => card.name === name)!.id;
const stored = async (name: string) => {
  const sheet = (await ask(page, 'sheet:view', { entityId: idOf(name) })) as { entity: EntityView };
  return sheet.entity;
};
const openTab = () => page.getByRole('tab', { selected: true }).textContent();
const field = (label: string) => page.getByRole('textbox', { name: label, exact: true });

test('a card of another type keeps its numbers in the DM notes; one undo brings back both', async () => {
  await open('Dunstan Pell');
  await page.getByRole('tab', { name: 'Stat block' }).click();
  await page.getByLabel('Card type').selectOption('Item');
  const asked = page.getByRole('dialog', { name: 'Change to Item?' });
  await asked.getByText('Stat block: Medium').waitFor();
  await page.keyboard.press('Enter'); // "Save to DM notes and change"

  await expect.poll(openTab).toBe('Descriptions & history');
  const { notes } = (await stored('Dunstan Pell')).attributes;
  expect(notes).toContain('From the NPC card:\n\nStat block: Medium');
  const others = page.getByRole('region', { name: 'Other details' });
  expect(await others.getByLabel('Motivation').inputValue()).toMatch(/^Buy his name back/);
  await page.keyboard.press('Control+z');
  await expect.poll(openTab).toBe('Stat block');
  const card = await stored('Dunstan Pell');
  expect([card.type, card.attributes.notes]).toEqual(['NPC', undefined]);
});

test('texts that could not be stored before their screen was left can all be copied', async () => {
  await open('Sister Marl');
  const goOn = await refuse(page, 'entity:update');
  await field('NPC name').fill('Mother Marl');
  await field('Tags').fill('harbour, bell');
  await page.getByRole('alert').waitFor(); // the name was refused, and waits in its field
  await page.getByRole('button', { name: 'Timeline', exact: true }).click();
  await page.context().grantPermissions(['clipboard-read', 'clipboard-write']);
  const asked = page.getByRole('dialog', { name: 'This could not be stored' });
  await asked.getByText('harbour, bell Mother Marl').waitFor();
  await asked.getByRole('button', { name: 'Copy it' }).click();
  const copied = () => page.evaluate(() => navigator.clipboard.readText());
  await expect.poll(copied).toBe('harbour, bell\n\nMother Marl');
  await goOn();
});

test('an empty text is opened where it belongs, and stays in sight once it has been written', async () => {
  await open('Sister Marl');
  const sheet = page.getByRole('main');
  expect(await field('Ideals').count()).toBe(0);
  await sheet.getByRole('button', { name: '+ Ideals' }).click();
  await field('Ideals').and(page.locator(':focus')).waitFor();
  await page.keyboard.type('A debt is a song');
  // The press that leaves the field still finds what it was aimed at.
  await sheet.getByRole('button', { name: '+ Bonds' }).click();
  await field('Bonds').and(page.locator(':focus')).waitFor();
  await expect
    .poll(async () => (await stored('Sister Marl')).attributes.ideals)
    .toBe('A debt is a song');
  await field('Ideals').fill('');
  await field('Bonds').focus();
  await expect.poll(async () => (await stored('Sister Marl')).attributes.ideals).toBe('');
  await field('Ideals').waitFor();
});

test('a colour that could not be stored gives way to the stored one', async () => {
  await open('Sister Marl');
  const colour = page.locator('input[type="color"]');
  const before = await colour.inputValue();
  const goOn = await refuse(page, 'entity:update');
  await colour.fill('#123456');
  await expect.poll(() => colour.inputValue()).toBe(before);
  await goOn();
  await colour.fill('#123456');
  await expect.poll(async () => (await stored('Sister Marl')).attributes.colour).toBe('#123456');
  expect(await colour.inputValue()).toBe('#123456');
});

test('own fields keep what was typed when the next button is pressed at once', async () => {
  await open('Sister Marl');
  const add = page.getByRole('button', { name: 'Add a field' });
  await add.dblclick();
  await page.locator('input:focus[value="New field"]').waitFor(); // ready to be named
  await page.keyboard.type('Debt');
  await page.keyboard.press('Tab');
  await page.keyboard.type('three candles');
  await add.click();
  await field('Value').nth(1).waitFor();
  await field('Value').nth(1).fill('a song');
  await page.getByRole('button', { name: 'Remove field Debt' }).click();
  await expect
    .poll(async () => (await stored('Sister Marl')).attributes.custom)
    .toEqual([{ label: 'New field', value: 'a song' }]);
});

test('the name of a new location that was left with Esc stands there again', async () => {
  await open('Dunstan Pell');
  const nameNew = async () => {
    await page.getByRole('button', { name: 'Location', exact: true }).click();
    await page.keyboard.type('new loc');
    await page.keyboard.press('Enter');
    await page.getByPlaceholder('Name of the new location').waitFor();
  };
  await nameNew();
  await page.keyboard.type('The Salt Loft');
  await page.keyboard.press('Escape');
  await nameNew();
  await page.keyboard.press('Enter');
  await expect
    .poll(async () => (await stored('Dunstan Pell')).attributes.location)
    .toBe('The Salt Loft');
});

test('a secret of other cards is offered by the start of its text, and has to include the card', async () => {
  await open('Sister Marl');
  await page.getByRole('tab', { name: 'Links/Secrets/Notes' }).click();
  await page.getByRole('button', { name: '+ Add…' }).click();
  await page.getByText(/^Secret: Pell sold his own name .*…$/).click();
  await page
    .getByRole('dialog', { name: 'Secret' })
    .getByRole('alert')
    .getByText('One link must include Sister Marl.')
    .waitFor();
  await page.keyboard.press('Escape');
});

test('a picture is moved in its frame by the arrow keys, and stored by Enter', async () => {
  await open('Mother Oriel Thax');
  await page.getByRole('button', { name: 'Frame…' }).click();
  await page.getByRole('button', { name: 'Wide: drag the picture' }).press('ArrowUp');
  await page.keyboard.press('Enter');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  expect((await stored('Mother Oriel Thax')).attributes.picture_frame).toBeTruthy();
});

test('an item stays with a character who has left the party', async () => {
  await ask(page, 'entity:setStatus', { id: idOf('Kesh Orrun'), status: 'resolved' });
  await open('Salt-crusted signet');
  expect(await page.getByLabel('Carried by').textContent()).toBe('Kesh Orrun');
  await page.keyboard.press('Control+z');
});

test('a copy opens its own sheet, and Back returns to the first card', async () => {
  await open('Sister Marl');
  await page.getByRole('button', { name: 'More' }).click();
  await page.getByRole('menuitem', { name: 'Duplicate' }).click();
  await expect.poll(() => field('NPC name').first().inputValue()).toBe('Sister Marl (copy)');
  await page.keyboard.press('Alt+ArrowLeft');
  await expect.poll(() => field('NPC name').first().inputValue()).toBe('Sister Marl');
});

test('Back leads to the tab of the sheet that was left; a card opened anew shows its first', async () => {
  await open('Sister Marl');
  await page.getByRole('tab', { name: 'Links/Secrets/Notes' }).click();
  await page.getByRole('button', { name: 'Open the other card’s sheet' }).first().click();
  await expect.poll(openTab).not.toMatch(/^Links/);
  await page.keyboard.press('Alt+ArrowLeft');
  await expect.poll(openTab).toMatch(/^Links/);
  await open('Dunstan Pell');
  await open('Sister Marl');
  await expect.poll(openTab).toMatch(/^Features/);
});

test('a card that is shown on the board stays in view when the side panel is folded', async () => {
  await open('Sister Marl');
  await page.getByRole('button', { name: 'More' }).click();
  await page.getByRole('menuitem', { name: 'Show on board' }).click();
  const zoom = () => page.locator('.react-flow__viewport').evaluate((view) => view.style.transform);
  await expect.poll(zoom).toContain('scale(1)');
  await page.getByRole('button', { name: 'Hide the side panel' }).click();
  await page.waitForTimeout(300); // a board that nobody has moved would be fitted by now
  expect(await zoom()).toContain('scale(1)');
});

test('a card whose sheet was opened by key has the keys again afterwards', async () => {
  await open('Sister Marl');
  await page.getByRole('button', { name: 'More' }).click();
  await page.getByRole('menuitem', { name: 'Show on board' }).click();
  const hasKeys = () =>
    page.locator('.react-flow__node:focus', { hasText: 'Sister Marl' }).waitFor();
  await hasKeys();
  await page.keyboard.press('Enter');
  await page.locator('.sheet-page').waitFor();
  await page.keyboard.press('Alt+ArrowLeft');
  await hasKeys();
});

test('by keys alone: a sheet is read on, a field is left for the next, and no letter ties a faction', async () => {
  await page.setViewportSize({ width: 1440, height: 480 });
  await open('Vessary');
  await page.keyboard.press('PageDown');
  const scrolled = () => page.locator('.sheet-main').evaluate((part) => part.scrollTop);
  await expect.poll(scrolled).toBeGreaterThan(0);
  await open('House Gullhallow');
  await expect.poll(scrolled).toBe(0);
  await open('Sister Marl');
  await page.keyboard.press('Alt+ArrowLeft');
  await isOpen('House Gullhallow');
  await page.keyboard.press('Alt+ArrowLeft');
  await expect.poll(scrolled).toBeGreaterThan(0);

  await page.setViewportSize({ width: 1440, height: 900 });
  await open('The Low Stair');
  await page.getByRole('tab', { name: 'Descriptions & history' }).click();
  await page.getByRole('button', { name: '+ Smells' }).press('Enter');
  await field('Smells').waitFor();
  await page.getByRole('button', { name: '+ Sounds' }).press('Enter');
  await field('Sounds').and(page.locator(':focus')).waitFor();
  await page.keyboard.type(`Gulls${', and the lamp that turns'.repeat(5)}`);
  const heights = ['Sounds', 'Smells'].map(
    async (name) => (await field(name).boundingBox())!.height,
  );
  const [sounds, smells] = await Promise.all(heights);
  expect(sounds).toBeGreaterThan(smells! * 2); // all of it can be read
  await page.keyboard.press('Enter');
  await page.keyboard.press('Tab');
  await page.keyboard.type('Oil');
  await page.keyboard.press('Tab');
  expect(await field('Smells').inputValue()).toBe('Oil');

  const factions = page.locator('.factions .chip');
  const tied = await factions.count();
  await page.getByRole('button', { name: 'Add a faction' }).press('t');
  await page.keyboard.press('Escape');
  expect(await factions.count()).toBe(tied);
  await page.keyboard.type('ninth');
  await page.keyboard.press('Enter');
  await expect.poll(() => factions.count()).toBe(tied + 1);
});

test('a clue is made of words that were selected in a handout, tied to it', async () => {
  await open('Letter to the harbourmaster');
  await page.getByRole('tab', { name: 'Handout text and notes' }).click();
  const text = page.getByLabel('Handout text (what the players read)');
  await text.evaluate((area: HTMLTextAreaElement) => {
    area.focus();
    area.setSelectionRange(0, 20);
  });
  await text.click({ button: 'right', position: { x: 30, y: 12 } });
  await page.getByRole('menuitem', { name: 'Make a clue from this…' }).click();
  const clue = page.getByRole('dialog', { name: 'Clue' });
  const words = (await text.inputValue()).slice(0, 20).trim();
  expect(await clue.getByRole('textbox', { name: 'The clue' }).inputValue()).toBe(words);
  await clue.getByText('Letter to the harbourmaster').first().waitFor();
  await page.keyboard.press('Escape');
});

test('ticking Met writes one line into the running log; undo takes back both', async () => {
  await ask(page, 'session:start');
  await open('Wren Saltwife');
  const met = page.getByRole('checkbox', { name: 'Met' });
  const expectMet = async (isMet: boolean, lines: number) => {
    await expect.poll(() => met.isChecked()).toBe(isMet);
    const logged = await loggedLines(page);
    const meetings = logged.filter(({ text }) => text === 'Party met Wren Saltwife');
    expect(meetings).toHaveLength(lines);
  };
  await page.getByText('Met', { exact: true }).click();
  await expectMet(true, 1);
  await page.keyboard.press('Control+z');
  await expectMet(false, 0);
  await page.keyboard.press('Control+y');
  await expectMet(true, 1);
  await page.keyboard.press('Space');
  await expectMet(false, 0);
});

test('odd values are met halfway: none is overwritten, and none ends the sheet', async () => {
  await open('The Ninth Bell');
  await page.getByRole('button', { name: '+ Goals' }).click();
  expect(await field('Goals').inputValue()).toBe('');
  await field('Goals').click();

  await field('Faction name').fill('');
  await page.keyboard.press('Tab');
  expect(await field('Faction name').inputValue()).toBe('The Ninth Bell');
  await field('Tags').fill(`a, ,a,${'x'.repeat(41)}`);
  await page.keyboard.press('Enter');
  await page.getByText('a tag has at most 40 characters').waitFor();
  await field('Tags').fill('a, ,a,B');
  await page.keyboard.press('Enter');
  await expect.poll(async () => (await stored('The Ninth Bell')).tags).toEqual(['a', 'B']);
  await page.getByRole('button', { name: '+ Bio' }).click();
  await field('Bio').and(page.locator(':focus')).waitFor();
  await page.keyboard.insertText('x'.repeat(200_001));
  await page.getByRole('tab', { name: 'Links/Secrets/Notes' }).click();
  await expect
    .poll(async () => String((await stored('The Ninth Bell')).attributes.bio).length)
    .toBe(200_000);
  expect((await stored('The Ninth Bell')).attributes).toMatchObject(ODD);
});
