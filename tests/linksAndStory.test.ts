import { findById } from '@shared/basics/findById';
import type { BoardView } from '@shared/board/boards';
import { dayOfMinutes, MINUTES_PER_DAY } from '@shared/calendar/clock';
import type { CampaignInfo } from '@shared/store/campaignInfo';
import type { TimelineView } from '@shared/timeline/view';
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startExample } from './example/startExample';
import { ask, type Program } from './program';
import { openPanel, sidePanel } from './sidePanel';

let corvane: Program;
let page: Page;
let boardId: string;
beforeAll(async () => {
  corvane = await startExample((campaign) => {
    boardId = campaign.globalBoard().id;
  });
  page = corvane.page;
  await page.getByRole('button', { name: 'Board', exact: true }).click();
});
afterAll(() => corvane?.stop());

const view = async () => (await ask(page, 'board:view', { boardId })) as BoardView;
const side = () => sidePanel(page);
const linkWindow = () => page.getByRole('dialog', { name: /^(Link|Secret|Clue)$/ });
const rowOf = (card: string) => side().getByRole('listitem').filter({ hasText: card }).first();

/** By keys alone: the focus is on an end of a link. */
async function pickCard(name: string): Promise<void> {
  await page.keyboard.press('Enter');
  await page.getByPlaceholder('Search cards…').waitFor();
  await page.keyboard.type(name);
  await page.keyboard.press('Enter');
}

/** How many pixels of the strings have that colour. */
const painted = (colour: string) =>
  page.locator('canvas.board-paint').evaluate(async (canvas: HTMLCanvasElement, colour) => {
    const bitmap = await createImageBitmap(canvas);
    const pen = new OffscreenCanvas(bitmap.width, bitmap.height).getContext('2d')!;
    pen.drawImage(bitmap, 0, 0);
    const { data } = pen.getImageData(0, 0, bitmap.width, bitmap.height);
    const wanted = Number.parseInt(colour.slice(1), 16);
    let count = 0;
    for (let at = 0; at < data.length; at += 4) {
      const [red = 0, green = 0, blue = 0] = data.subarray(at, at + 3);
      if (red * 65536 + green * 256 + blue === wanted) count++;
    }
    return count;
  }, colour);

test('a link is tied anew by keys, but never to one card twice; a new kind is on the board at once', async () => {
  await openPanel(page, 'Links');
  await rowOf('Tidewarden’s Lantern').getByRole('button', { name: 'Open' }).click();
  const ends = linkWindow().locator('.card-chip');
  await ends.last().focus();
  await pickCard('Mother Oriel Thax');
  const save = linkWindow().getByRole('button', { name: 'Save' });
  await linkWindow().getByText('A link needs two different cards.').first().waitFor();
  expect(await save.isDisabled()).toBe(true);

  await pickCard('Dunstan Pell');
  await expect.poll(() => save.isDisabled()).toBe(false);
  expect(await painted('#3b6e8f')).toBe(0);
  await linkWindow().getByLabel('Kind of link').selectOption('+ New kind of link…');
  await page.keyboard.type('owes money to');
  await page.keyboard.press('Enter');
  await expect.poll(() => page.getByRole('dialog').count()).toBe(1);
  await linkWindow().getByLabel('Description').fill('Forty nights of oil');
  await page.keyboard.press('Control+Enter');
  await linkWindow().waitFor({ state: 'detached' });
  await expect.poll(() => painted('#3b6e8f')).toBeGreaterThan(0);
  const link = (await view()).relationships.find(({ type }) => type === 'OWES_MONEY_TO');
  expect(link).toMatchObject({ isSecret: false, description: 'Forty nights of oil' });
});

test('what was being written about a link as the window went is stored', async () => {
  await openPanel(page, 'Links');
  await rowOf('Dunstan Pell').getByRole('button', { name: 'Open' }).click();
  await linkWindow().getByLabel('Description').fill('Sixty nights of oil');
  // The copy of all that a browser keeps goes with it, and mostly cuts the socket off.
  await page.evaluate(() => {
    localStorage.muchElse = 'x'.repeat(200_000);
  });
  await page.reload();
  await page.evaluate(() => localStorage.removeItem('muchElse'));
  const texts = async () => (await view()).relationships.map(({ description }) => description);
  await expect.poll(texts).toContain('Sixty nights of oil');
});

test('what the party learns while a link is being written about stays learnt', async () => {
  await openPanel(page, 'Links');
  await rowOf('Dunstan Pell').getByRole('button', { name: 'Open' }).click();
  await linkWindow().getByLabel('Description').fill('Eighty nights of oil');
  const { relationships } = await view();
  const { id } = relationships.find(({ description }) => description === 'Sixty nights of oil')!;
  const other = await corvane.open('screen/live');
  await ask(other, 'knowledge:setString', { relationshipId: id, known: true });
  await expect.poll(() => linkWindow().getByLabel('The players know this').isChecked()).toBe(true);
  await page.keyboard.press('Control+Enter');
  await linkWindow().waitFor({ state: 'detached' });
  expect(await ask(page, 'link:get', { relationshipId: id })).toMatchObject({
    record: { text: 'Eighty nights of oil' },
    known: true,
  });
  await other.close();
});

test('kinds that are added or coloured in quick succession all stay', async () => {
  await openPanel(page, 'Links');
  const name = side().getByLabel('New kind of link');
  for (const kind of ['fears', 'saved', 'hunts']) {
    await name.fill(kind);
    await name.press('Enter');
  }
  const kinds = async () => {
    const { boards } = (await ask(page, 'campaign:info')) as CampaignInfo;
    return boards.stringTypes.map(({ type }) => type);
  };
  await expect.poll(kinds).toEqual(expect.arrayContaining(['FEARS', 'SAVED', 'HUNTS']));

  const fears = side().getByRole('listitem').filter({ hasText: 'fears' });
  await fears.getByRole('button', { name: 'Rename' }).click();
  await page.keyboard.type('is afraid of');
  await side().getByRole('tab', { name: 'Story', exact: true }).click(); // as any text, it is stored when it is left
  await expect.poll(kinds).toContain('IS_AFRAID_OF');
});

test('a link lights its two cards, is hidden, removed and brought back; one that is gone says so', async () => {
  await openPanel(page, 'Links');
  const link = (await view()).relationships.find(({ type }) => type === 'HOSTILE_TO')!;
  await side().getByLabel('Kind', { exact: true }).selectOption('HOSTILE_TO');
  const row = rowOf('Tamsin Quill');
  await row.getByRole('button', { name: 'hostile to' }).click();
  await row.getByRole('button', { name: 'hostile to', pressed: true }).waitFor();

  const text = row.getByLabel('Description');
  await text.fill(' He informs on her. ');
  await row.getByRole('button', { name: 'Hide' }).click();
  await row.getByRole('button', { name: 'Unhide' }).waitFor();
  const stored = (await view()).relationships.find(({ id }) => id === link.id);
  expect(stored).toMatchObject({ hidden: true, description: 'He informs on her.' });

  await row.getByRole('button', { name: 'Remove' }).click();
  await row.waitFor({ state: 'detached' });
  await page.keyboard.press('Control+z');
  await row.waitFor();

  // Another window deletes it for good, and this one hasn't heard of it yet.
  await ask(page, 'relationship:setStatus', { id: link.id, status: 'defunct' });
  await ask(page, 'history:forget', { items: [{ kind: 'string', id: link.id }] });
  await row.getByRole('button', { name: 'Open' }).click();
  await page.getByRole('alert').filter({ hasText: 'That link is gone' }).waitFor();
  expect(await linkWindow().count()).toBe(0);
});

test('a card dropped on an act takes part in it and stays where it was, as one that missed does', async () => {
  await openPanel(page, 'Story');
  const act = side().getByRole('button', { name: 'Nine strokes' });
  const before = await view();
  const card = before.entities.find(({ name }) => name === 'Tamsin Quill')!;
  const item = before.items.find(({ entityId }) => entityId === card.id)!;

  const node = page.locator(`[data-id="${item.id}"]`);
  const place = await node.boundingBox();
  for (const target of [act, side().getByRole('heading', { name: 'Storylines' })]) {
    await node.hover({ force: true });
    await page.mouse.down();
    await page.mouse.move(600, 500, { steps: 5 });
    await target.hover({ force: true });
    await page.mouse.up();
    await expect.poll(() => node.boundingBox()).toEqual(place);
  }
  await expect.poll(async () => findById((await view()).entities, card.id)!.acts.length).toBe(1);
  const after = await view();
  expect(findById(after.entities, card.id)!.acts[0]).toMatchObject({ title: 'Nine strokes' });
  expect(after.items.find(({ id }) => id === item.id)).toEqual(item);
});

test('new acts follow each other, a day each, from today on', async () => {
  await openPanel(page, 'Story');
  await side().getByRole('button', { name: 'Other storylines' }).click();
  const story = side().getByRole('region', { name: 'Old Debts' });
  const titles = ['The letter', 'The reckoning'];
  // A card that is looked at before the title is entered takes nothing away.
  const cards = ['Captain Ysolde Marr', 'Mother Oriel Thax'];
  await story.getByRole('button', { name: '+ Act' }).press('Enter');
  for (const [at, title] of titles.entries()) {
    await page.keyboard.type(title);
    await page.getByRole('group', { name: `NPC: ${cards[at]}` }).click();
    await side().getByText(`${cards[at]} is in`).waitFor();
    await story.getByLabel('Act title').press('Enter');
    await story.getByRole('button', { name: title }).waitFor();
  }
  await page.keyboard.press('Escape');
  await story.getByRole('button', { name: '+ Act' }).and(page.locator(':focus')).waitFor();
  const { nowMin, acts } = (await ask(page, 'timeline:view')) as TimelineView;
  const today = dayOfMinutes(nowMin) * MINUTES_PER_DAY;
  const starts = titles.map((name) => acts.find(({ title }) => title === name)?.plannedStartMin);
  expect(starts).toEqual([today, today + MINUTES_PER_DAY]);
});

test('the storyline that greys out the board is there to be let go, whichever card is selected', async () => {
  const others = side().getByRole('button', { name: 'Other storylines' });
  const story = side().getByRole('region', { name: 'Old Debts' });
  const focus = story.getByRole('button', { name: 'Focus' });
  await focus.click();
  await others.click();
  await side().getByRole('region', { name: 'The Lantern Road' }).waitFor({ state: 'detached' });
  await focus.click();
  await story.waitFor({ state: 'detached' });
});

test('who selects a card sees which storylines it is in, however far the list was scrolled', async () => {
  await page.keyboard.press('Escape');
  await side().getByText('Open the Timeline').scrollIntoViewIfNeeded();
  await page.getByRole('group', { name: 'NPC: Dunstan Pell' }).click();
  const { y, height } = (await side().getByLabel('Find on this board').boundingBox())!;
  const heading = side().getByText('Dunstan Pell is in');
  await expect.poll(async () => (await heading.boundingBox())!.y).toBeGreaterThan(y + height);
});

test('storylines that don’t fit the view bar wait beyond an arrow', async () => {
  await page.setViewportSize({ width: 900, height: 600 });
  const bar = page.getByRole('navigation', { name: 'Board views' });
  const last = bar.getByRole('button', { name: 'Old Debts' });
  const more = bar.getByRole('button', { name: 'More storylines to the right' });
  await more.waitFor();
  expect(await last.isVisible()).toBe(false);
  await more.click();
  await last.click();
  await bar.getByRole('button', { name: 'Old Debts', pressed: true }).waitFor();
  await bar.getByRole('button', { name: 'More storylines to the left' }).waitFor();
  await more.waitFor({ state: 'hidden' });
});

test('the board goes on in a window of its own, and after a restart, with the storyline it was left with', async () => {
  const shown = (window: Page) =>
    window
      .getByRole('navigation', { name: 'Board views' })
      .getByRole('button', { name: 'Old Debts', pressed: true })
      .waitFor();
  const opened = page.context().waitForEvent('page');
  await page.getByRole('button', { name: 'Display ▾' }).click();
  await page.getByRole('menuitem', { name: 'Open the board in a window of its own' }).click();
  const popup = await opened;
  await shown(popup);
  await popup.close();

  const { folder } = (await ask(page, 'campaign:info')) as { folder: string };
  await ask(page, 'campaign:close');
  await page.reload();
  await ask(page, 'campaign:openRecent', { folder });
  await page.reload();
  await page.getByRole('button', { name: 'Board', exact: true }).click();
  await shown(page);
});
