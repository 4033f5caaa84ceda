import { existsSync, readdirSync } from 'node:fs';
import { join } from 'node:path';
import { AI_PROVIDERS } from '@shared/ai/services';
import type { SheetView } from '@shared/cards/sheet';
import type { TokenEntry } from '@shared/pictures/tokens';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { standInForTests } from './aiStandIn';
import { addCard } from './cards';
import { startCampaign } from './example/startExample';
import { ask, type Program } from './program';

const standIn = standInForTests();
let corvane: Program;
let entityId: string;
let folder: string;
beforeAll(async () => {
  corvane = await startCampaign((campaign) => {
    folder = campaign.folder;
    entityId = addCard(campaign, { position: { x: 40, y: 60 } }).id;
  });
  await corvane.page.getByRole('button', { name: 'Board', exact: true }).click();
  await choose('openai-image');
});
afterAll(() => corvane?.stop());

const choose = (provider: string) => ask(corvane.page, 'ai:choose', { kind: 'image', provider });
const button = (name: string | RegExp) => corvane.page.getByRole('button', { name, exact: true });
const mira = () => corvane.page.getByRole('group', { name: 'NPC: Mira' });
const fromMenu = async (entry: string) => {
  await mira().click({ button: 'right' });
  await corvane.page.getByRole('menuitem', { name: 'Picture', exact: true }).click();
  await corvane.page.getByRole('menuitem', { name: entry }).click();
};
const waiting = () => {
  const pending = join(folder, 'assets/pending');
  return existsSync(pending) ? readdirSync(pending) : [];
};
const attributes = async () =>
  ((await ask(corvane.page, 'sheet:view', { entityId })) as SheetView).entity.attributes;

/** Draws through the points, given as parts of the sheet. */
async function draw(...points: [x: number, y: number][]): Promise<void> {
  const { mouse } = corvane.page;
  const sheet = (await corvane.page.locator('.sheet-pic').boundingBox())!;
  for (const [at, [x, y]] of points.entries()) {
    await mouse.move(sheet.x + x * sheet.width, sheet.y + y * sheet.height, { steps: 5 });
    if (at === 0) await mouse.down();
  }
  await mouse.up();
}

test('what is sent and what it costs stand there first; a picture goes only when the next one is there', async () => {
  const { page } = corvane;
  await fromMenu('Create…');
  await page.getByText('US$0.04 · C$0.06 · €0.04').waitFor();
  await button('Corvane watercolour').click();
  await page.getByRole('dialog').getByRole('button', { name: /^More/ }).click();
  expect(await page.getByLabel('Words being sent').inputValue()).toMatch(
    /^An illustration of a character named Mira\.\nFull figure, set in a fitting place\.\nStyle: classic fantasy book illustration\.\nComposition: pyramid: .*\nNo text, no frame\.$/,
  );
  const words = page.getByLabel('Words being sent');
  for (const [length, isTold] of [
    [9, 0],
    [4001, 1],
  ] as const) {
    await words.fill('x'.repeat(length));
    expect(await button('Draw US$0.04').isDisabled()).toBe(true);
    expect(await page.getByText('and 4000 can be sent').count()).toBe(isTold);
  }
  await button('Reset').click();
  await button('Draw US$0.04').dblclick();
  await button('Keep this picture').waitFor();
  expect(standIn.sent).toHaveLength(1);
  const [first] = waiting();

  standIn.replies = [{ status: 503, body: 'busy' }];
  await button('Draw again US$0.04').click();
  await page.getByRole('alert').getByText('had a problem on its own side').waitFor();
  expect(waiting()).toEqual([first]);
  expect(await button('Keep this picture').isEnabled()).toBe(true);
  await button('Try again US$0.04').click();
  await page.locator(`img[alt="The AI’s drawing"]:not([src*="${first}"])`).waitFor();
  expect(standIn.sent).toHaveLength(3);
  await button('Cancel').click();
  await button('Throw away').click();
  await expect.poll(waiting).toEqual([]);
  expect((await attributes()).picture).toBeUndefined();
});

test('a sketch goes along; the picture outlives its window, is changed where marks say, and is kept', async () => {
  const { page } = corvane;
  await fromMenu('Create…');
  await draw([0.1, 0.5], [0.9, 0.5]);
  await button('Label').click();
  await page.getByLabel('Label text').fill('the sea');
  await draw([0.5, 0.8]);
  await page.getByLabel('Include in the picture').fill('a lantern');
  await button(/^Draw US/).click();
  await button('Keep this picture').waitFor();
  const { words, pictures } = standIn.sent.at(-1)!;
  expect(pictures.map(({ width }) => width)).toEqual([1024, 800]);
  expect(words).toContain('"the sea" (bottom centre, 50% across and 80% down)');

  await page.reload();
  await button('At work: Done').click();
  await button('Put away').click();
  const question = page.getByRole('dialog', { name: 'Throw this picture away?' });
  await question.getByRole('button', { name: 'Cancel' }).click();
  await button('Show').click();
  await draw([0.2, 0.2], [0.4, 0.4]);
  await page.getByLabel('What to change').fill('add a moon');
  await page.getByLabel('What the red marks mean').fill('here');
  await button(/^Update picture/).click();
  await page.getByLabel('What the red marks mean').waitFor({ state: 'detached' });
  expect(standIn.sent.at(-1)).toMatchObject({
    words: expect.stringContaining('The red marks: here.'),
    pictures: [{ name: 'picture.png' }, { name: 'marked.png' }],
  });
  await page.keyboard.press('Escape');
  await question.waitFor();
  await page.keyboard.press('Escape');
  await button('Keep this picture').dblclick();
  await expect.poll(async () => (await attributes()).picture).toBe('pictures/Mira_1.png');
  await expect.poll(waiting).toEqual([]);
});

test('each service draws a face, which is then on the card, on the board and in a token', async () => {
  const { page } = corvane;
  for (const { id, name } of AI_PROVIDERS.filter(({ kind }) => kind === 'image')) {
    const before = (await attributes()).picture;
    await choose(id);
    await fromMenu('Create…');
    await button(/^Draw /).click();
    await button('Keep this picture').click();
    await button('Keep this picture').waitFor({ state: 'detached' });
    const { picture, picture_source } = await attributes();
    expect(picture).not.toBe(before);
    expect(picture_source).toContain(name);
    await mira().locator(`img[src*="${picture}"]`).first().waitFor();
  }
  const tokens = (await ask(page, 'token:list')) as TokenEntry[];
  expect(tokens.map(({ name }) => name)).toEqual(['Mira']);
});

test('things are added to the picture that a card has', async () => {
  const { page } = corvane;
  await choose('stability');
  const before = (await attributes()).picture;
  await fromMenu('Add to it…');
  await page.getByLabel('What to add').fill('ab');
  expect(await button(/^Add to picture/).isDisabled()).toBe(true);
  await page.getByLabel('What to add').fill('a windmill');
  await button(/^Add to picture/).click();
  await button('Keep this picture').waitFor();
  const { words, pictures } = standIn.sent.at(-1)!;
  expect(pictures).toHaveLength(1);
  expect(words).toContain('Add to the first attached picture: a windmill.');
  expect(words).not.toContain('marks');
  expect((await attributes()).picture).toBe(before);
  await button('Cancel').click();
  await button('Throw away').click();
  await expect.poll(waiting).toEqual([]);
});
