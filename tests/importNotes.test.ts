import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { standInForTests } from './aiStandIn';
import { addCard } from './cards';
import { chooseFile } from './chooseFile';
import { startExample } from './example/startExample';
import { ask, type Program } from './program';

const standIn = standInForTests();
const folder = mkdtempSync(path.join(tmpdir(), 'corvane-notes-'));
let corvane: Program;
let page: Page;
beforeAll(async () => {
  corvane = await startExample((campaign) => {
    const attributes = { summary: 'Harbour clerk.', motivation: 'Buy his name back' };
    addCard(campaign, { name: 'Odo Finch', type: 'NPC', attributes });
  });
  page = corvane.page;
  await page.getByRole('button', { name: 'Board', exact: true }).waitFor();
  const service = { kind: 'text', provider: 'custom-text', baseUrl: 'https://example.org/v1' };
  await ask(page, 'ai:choose', { ...service, model: 'test' });
  await ask(page, 'ai:setPrice', { kind: 'text', price: { in: 0, out: 100 } });
});
afterAll(async () => {
  await corvane?.stop();
  rmSync(folder, { recursive: true, force: true });
});

const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });

const aFile = (name: string, text: string): string => {
  const file = path.join(folder, name);
  writeFileSync(file, text);
  return file;
};

async function choose(file: string): Promise<void> {
  await button('Choose files…').click();
  await chooseFile(page, file);
}

async function openImport(): Promise<void> {
  await page.keyboard.press('Control+k');
  await page.keyboard.type('import notes');
  await page
    .getByRole('option', { name: /^Import notes/ })
    .first()
    .click();
}

/** What the stand-in finds in the notes. */
const found = (count: number) =>
  JSON.stringify({
    cards: Array.from({ length: count }, (_, at) => ({
      ref: `c${at}`,
      type: 'NPC',
      name: at === 0 ? 'Odo Finch' : `Guard ${at}`,
      summary: 'Gives the date before he says hello.',
      details: { voice: 'Dry. The date, a pause, then you.' },
      quote: 'Odo = harbour clerk. Ink on the WRONG hand.',
      basis: 'stated',
    })),
    links: [{ from: 'c0', to: 'c1' }],
    questions: [{ text: 'He sold his name. Do you know to whom?', about: 'c0' }],
  });

const guards = async () => {
  const { cards } = (await ask(page, 'links:view')) as { cards: { name: string }[] };
  return cards.filter(({ name }) => name.startsWith('Guard')).length;
};

test('what it costs is said before, and what was found is decided with the keys alone', async () => {
  await openImport();
  const paragraph = (word: string) => `${word} `.repeat(1000);
  await choose(aFile('winter.txt', ['snow', 'iced', 'muds'].map(paragraph).join('\n\n')));
  await page.getByText('1 file, asked 3 times').waitFor();
  const receipt = page.locator('.receipt');
  expect(await receipt.textContent()).toContain('about US$0.45–1.20 · C$0.62–1.66 · €0.39–1.03');

  standIn.replies = [found(8)];
  standIn.otherwise = '{"cards": []}';
  await button('Read and propose cards').click();
  const open = page.locator('.import-row.is-open b');
  await open.getByText('Odo Finch').waitFor();
  for (const key of ['m', 'n', 'ArrowDown', 'l', 'ArrowUp', 'ArrowUp', 'Space']) {
    await page.keyboard.press(key);
  }
  await expect.poll(() => open.textContent()).toBe('Guard 2');
  await page.getByText('5 new cards, 1 merge').waitFor();

  // Letters are words, and no decisions, once one writes: Enter leads to the next text.
  const text = (name: string) => page.locator('.import-fields').getByRole('textbox', { name });
  await text('One-line summary').fill('Sleeps well.');
  await page.keyboard.press('Enter');
  await page.keyboard.type('Nobody knows her name', { delay: 40 });
  expect(await text('Voice and manner').inputValue()).toMatch(/you. Nobody knows her name$/);
  await page.getByText('5 new cards, 1 merge').waitFor();

  // What is typed goes along, also when the button is pressed right away.
  await page.getByRole('button', { name: /^Odo Finch/ }).click();
  await page.getByRole('textbox', { name: 'Voice and manner' }).fill('Whispers');
  await page.getByRole('textbox', { name: 'Answer' }).fill('The Ninth Bell, with an n and an l');
  await button('Create selected').click();
  await page.getByText('Created 5 cards, merged 1, 0 storylines, 1 link.').waitFor();
  expect(await guards()).toBe(5);

  await button('Undo: Imported notes: winter.txt').click();
  await expect.poll(guards).toBe(0);
  await openImport();
  await button('winter.txt').dblclick();
  await page.getByText('5 new cards, 1 merge').waitFor();
  expect(await page.getByRole('textbox', { name: 'Voice and manner' }).inputValue()).toBe(
    'Whispers',
  );
  await button('Save for later').click();
  // What was paid for is not lost by a press.
  await button('Put winter.txt aside').dblclick();
  await button('Bring it back').click();
  await button('Put winter.txt aside').waitFor();
});

test('an answer that can’t be read is shown, and that part is read again', async () => {
  await choose(aFile('bell.txt', 'The bell rang nine times.'));
  standIn.replies = ['I found a bell.', found(2)];
  await button('Read and propose cards').click();
  await page.getByRole('heading', { name: 'The AI’s answer can’t be read' }).waitFor();
  expect(await page.getByText('found nothing to propose').count()).toBe(0);
  await page.getByText('What it answered').click();
  await page.getByText('I found a bell.').waitFor();
  await button('Try again').click();
  await page.getByRole('tab', { name: 'Cards 2' }).waitFor();
  await button('Save for later').click();
});

test('“Stop” ends the reading, and what was read opens', async () => {
  const file = aFile(
    'long.txt',
    ['one', 'two', 'three'].map((word) => `${word} `.repeat(1500)).join('\n\n'),
  );
  await choose(file);
  standIn.replies = [found(3)];
  standIn.otherwise = () => new Promise(() => {});
  await button('Read and propose cards').click();
  await page.getByText('part 2 of 3').waitFor();
  await button('Stop').click();
  await page.getByRole('tab', { name: 'Cards 3' }).waitFor();
  await button('1 remark').click();
  await page.getByText('long.txt: Stopped before the end.').waitFor();
});

test('what is new in a note is read for the cards, once one says so', async () => {
  await page.getByRole('navigation').getByRole('button', { name: 'Notes' }).click();
  await page.locator('.tree-row', { hasText: 'long' }).click();
  await button('✎ Edit').click();
  await page.keyboard.type('The Ninth Bell rang. ');
  await button('✓ Save').click();
  await button('Update cards…').click();
  standIn.sent.length = 0;
  standIn.otherwise = found(2);
  await button('Yes, propose card changes').click();
  await page.getByRole('tab', { name: 'Cards 2' }).waitFor();
  expect(standIn.sent).toHaveLength(1);
  expect(standIn.sent[0]?.words).toContain('The Ninth Bell rang.');
  expect(standIn.sent[0]?.words).not.toContain('three three');
});
