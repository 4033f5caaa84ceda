import type { Locator, Page } from 'playwright-core';
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { startExample } from './example/startExample';
import { ask, type Program } from './program';

const DAY = 24 * 60;

let corvane: Program;
let page: Page;
beforeAll(async () => {
  corvane = await startExample((campaign) => {
    const storylineId = campaign.timeline().storylines.at(-1)!.storylineId;
    const add = (title: string, day: number) =>
      campaign.createAct({ storylineId, title, startMin: day * DAY, endMin: (day + 1) * DAY });
    add('The last bell', 99_999);
    // As if Day 1 had been moved since.
    const early = add('The first debt', 0);
    campaign.log.run('', (write) =>
      write.update('act', early, { start_min: -3 * DAY, end_min: -2 * DAY }),
    );
  });
  page = corvane.page;
  await page.getByRole('button', { name: 'Timeline', exact: true }).click();
});
afterAll(() => corvane?.stop());
beforeEach(async () => {
  await page.keyboard.press('Escape');
});

const lanes = () => page.getByRole('region', { name: 'Storyline lanes' });
const act = (title: string) => lanes().getByRole('button', { name: `, ${title}, ` });
const side = () => page.getByRole('complementary', { name: 'Selected act' });
const hasFocus = (element: Element) => element === document.activeElement;
const lastStep = async () =>
  ((await ask(page, 'history:view')) as { log: { label: string }[] }).log[0]!.label;

test('what happened by itself is approved, and what-if tells what that changes', async () => {
  await act('Fernholt burns').click();
  const outcome = side().getByRole('region', { name: 'The mill is lost' });
  await outcome.getByText('the storyline runs on its own').waitFor();
  await outcome.getByRole('button', { name: 'Approve: this happened' }).click();
  await outcome.getByText('Happened', { exact: true }).waitFor();

  await outcome.getByRole('button', { name: 'Preview what-if' }).click();
  await side().getByText('Nothing else would change.').waitFor();
  const other = side().getByRole('region', { name: 'The wheel is saved' });
  await other.getByRole('button', { name: 'Preview what-if' }).click();
  await side().getByText('ends “The wheel is saved” instead of “The mill is lost”').waitFor();

  await outcome.getByRole('button', { name: 'Undo choice' }).click();
  await outcome.getByRole('button', { name: 'Approve: this happened' }).waitFor();

  await act('Refugees on the quay').click();
  await side().getByRole('button', { name: 'This happened' }).first().click();
  await side().getByText('This counts when the act’s time is up: 16 Marrowtide').waitFor();
  await side().getByRole('button', { name: 'Undo choice' }).click();
});

test('planned times are saved when they are left, but not on the way to Cancel', async () => {
  await act('A name for the drowned').click();
  const endDay = side().getByLabel('Planned end: day');
  await endDay.fill('17');
  await side().getByRole('button', { name: 'Cancel' }).click();
  await expect.poll(() => endDay.inputValue()).toBe('15');

  await endDay.fill('13');
  await side().getByLabel('Title').click();
  await side().getByText('The end must come after the start.').waitFor();
  expect(await lastStep()).toMatch(/^Cleared the outcome/);

  await endDay.fill('16');
  await side().getByLabel('Title').click();
  await expect.poll(lastStep).toBe('Edited act A name for the drowned');

  await endDay.fill('17');
  await page.keyboard.press('Alt+ArrowLeft');
  await page.getByRole('button', { name: 'Timeline', exact: true }).click();
  await act('A name for the drowned').click();
  await expect.poll(() => endDay.inputValue()).toBe('17');
});

test('a double click on Add trigger adds one', async () => {
  await act('Fernholt burns').click();
  const triggers = side().getByRole('button', { name: 'Edit' });
  const add = side().getByRole('button', { name: 'Add trigger' });
  await add.click();
  const before = await triggers.count();
  await page.keyboard.press('Tab'); // The first field of the form had the focus.
  expect(await side().getByLabel('In storyline').evaluate(hasFocus)).toBe(true);
  await side().getByRole('button', { name: 'Cancel' }).click();
  await expect.poll(() => add.evaluate(hasFocus)).toBe(true);
  await page.keyboard.press('Enter');
  await side().getByLabel('Act', { exact: true }).press('Enter');
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('Enter');
  await add.dblclick();
  await add.and(page.locator('[type="button"]')).waitFor(); // the form has closed
  await expect.poll(() => triggers.count()).toBe(before + 1);
  await page.keyboard.press('Control+z');
});

test('a trigger whose outcome was removed is mended as its fields show it', async () => {
  await act('Fernholt burns').click();
  await side().getByLabel('New outcome').fill('The mill floats');
  await page.keyboard.press('Enter');
  const outcome = side().getByRole('region', { name: 'The mill floats' });
  await outcome.waitFor();
  await side().getByRole('button', { name: 'Add trigger' }).click();
  const endsWith = side().getByLabel('When this act ends with');
  await endsWith.selectOption('The mill floats');
  await side().getByLabel('Do this').selectOption('Change the storyline’s status');
  await side().getByRole('button', { name: 'Add trigger' }).click();
  await side().getByText('When this act ends “The mill floats”').waitFor();

  await outcome.getByRole('button', { name: 'Remove' }).click();
  const broken = side().locator('.trigger-line', { hasText: 'When this act ends “?”' });
  await broken.getByRole('button', { name: 'Edit' }).click();
  const shown = await endsWith.locator('option:checked').innerText();
  await side().getByRole('button', { name: 'Save trigger' }).click();
  await broken.waitFor({ state: 'detached' });
  const mended = side().locator('.trigger-line', { hasText: `When this act ends “${shown}”` });
  await mended.last().getByRole('button', { name: 'Remove' }).click();
});

test('outcomes are typed one after the other, with the field in view', async () => {
  await act('A seat at the table').click();
  const field = side().getByLabel('New outcome');
  await field.focus();
  for (const label of ['The guard comes', 'The lights go out']) {
    await page.keyboard.type(label);
    await page.keyboard.press('Enter');
    await side().getByRole('region', { name: label }).waitFor();
    await expect.poll(async () => (await field.boundingBox())!.y).toBeLessThan(870);
  }
});

test('Esc leads out of a field before it closes the act, so nothing half typed is lost', async () => {
  await act('Fernholt burns').click();
  const outcome = side().getByLabel('New outcome');
  await outcome.fill('The mill is flooded');
  await page.keyboard.press('Escape');
  expect(await outcome.inputValue()).toBe('The mill is flooded');
  await page.keyboard.press('Escape');
  await side().waitFor({ state: 'detached' });

  await act('A name for the drowned').click();
  await expect.poll(() => outcome.inputValue()).toBe('');
  await act('Fernholt burns').click();
  await expect.poll(() => outcome.inputValue()).toBe('The mill is flooded');
  await outcome.fill('');
  await act('A name for the drowned').focus();
  await page.keyboard.press('Escape');
  await side().waitFor({ state: 'detached' });
});

test('a look at a card leads back to the act, the place and what was half typed', async () => {
  await act('A name for the drowned').click();
  await side().getByRole('button', { name: 'Add trigger' }).click();
  await side().getByLabel('New outcome').fill('The clerk runs');
  await lanes().evaluate((area) => area.scrollBy(-333, 0));
  const { x } = (await act('A name for the drowned').boundingBox())!;
  await page.getByRole('button', { name: 'Board', exact: true }).click();
  await page.getByRole('main', { name: 'Global board' }).waitFor();
  await page.keyboard.press('Alt+ArrowLeft');
  expect(await side().getByLabel('New outcome').inputValue()).toBe('The clerk runs');
  await expect.poll(async () => (await act('A name for the drowned').boundingBox())!.x).toBe(x);
  // The form for a trigger takes the keys only as it opens.
  expect(await side().getByLabel('When this act ends with').evaluate(hasFocus)).toBe(false);
  await lanes().evaluate((area) => area.scrollBy(333, 0));
});

test('a double click adds an act on that day; by key one goes into it and back', async () => {
  const day = (await lanes().getByTitle('Day 15', { exact: true }).boundingBox())!;
  const lane = (await act('Stones without names').boundingBox())!;
  await page.mouse.dblclick(day.x + 30, lane.y + 30);
  const dialog = page.getByRole('dialog', { name: 'Add an act' });
  expect(await dialog.getByLabel('Starts: day').inputValue()).toBe('15');
  await dialog.getByLabel('Starts: day').fill('14');
  expect(await dialog.getByLabel('Ends: day').inputValue()).toBe('15');
  await dialog.getByLabel('Starts: day').fill('15');
  await dialog.getByLabel('Act title').fill('Low water');
  await page.keyboard.press('Enter');
  await side().getByText('What the Tide Kept · Act I').waitFor();

  await page.getByRole('button', { name: 'Fold all' }).click();
  await page.getByRole('button', { name: '+ Add act' }).click();
  // Where the last act of the storyline is planned to end.
  expect(await dialog.getByLabel('Starts: day').inputValue()).toBe('17');
  await dialog.getByLabel('Act title').fill('A ninth bell');
  await page.keyboard.press('Enter');
  await act('A ninth bell').waitFor();
  await page.getByRole('button', { name: 'Open all' }).click();

  await act('Stones without names').focus();
  await page.keyboard.press('Shift+Tab');
  await page.keyboard.press('Enter');
  await expect.poll(() => side().evaluate(hasFocus)).toBe(true);
  await page.keyboard.press('Escape');
  await expect
    .poll(() => page.evaluate(() => document.activeElement?.ariaLabel))
    .toContain('Act 1, Low water');
});

test('with Ctrl a drag moves the lanes, and the click that ends it selects nothing', async () => {
  const { x, y } = (await act('Fernholt burns').boundingBox())!;
  await page.keyboard.down('Control');
  await page.mouse.move(x + 40, y + 40);
  await page.mouse.down();
  await page.mouse.move(x + 120, y + 40, { steps: 4 });
  await page.mouse.up();
  await page.keyboard.up('Control');
  await expect.poll(async () => (await act('Fernholt burns').boundingBox())!.x).toBe(x + 80);
  await side().waitFor({ state: 'detached' });

  await page.mouse.click(x + 120, y + 40);
  await side().getByText('The Lantern Road · Act I').waitFor();
});

test('acts a lifetime away cost nothing, and one before Day 1 stands on its day and can be moved', async () => {
  expect(await lanes().locator('*').count()).toBeLessThan(400);
  // They belong to a storyline that is over, and folded.
  expect(await act('The first debt').count()).toBe(0);
  await page.getByRole('button', { name: 'Open all' }).click();
  await lanes().evaluate((area) => area.scrollTo(0, 0));
  const early = act('The first debt');
  await early.waitFor();
  const { x } = (await early.boundingBox())!;
  expect(x).toBe((await lanes().getByTitle('Day -2', { exact: true }).boundingBox())!.x);
  await early.click();
  const start = side().getByLabel('Planned start: day');
  expect(await start.inputValue()).toBe('-2');
  await start.fill('-4');
  await side().getByRole('button', { name: 'Save times' }).click();
  // The lanes begin two days earlier now, and all that was in view stands where it stood.
  await expect.poll(async () => (await early.boundingBox())!.x).toBe(x - 2 * 140);
  await page.keyboard.press('Control+z');
  await lanes().getByTitle('Day -4', { exact: true }).waitFor({ state: 'detached' });

  await lanes().evaluate((area) => area.scrollTo(area.scrollWidth, 0));
  await act('The last bell').click();
  await side().getByLabel('Planned start: day').waitFor();
  expect(await side().getByLabel('Planned start: day').inputValue()).toBe('100000');
  await page.getByRole('button', { name: 'Jump to now' }).click();
  await act('Fernholt burns').click();
});

test('an act that is cut off by the edge of the view still says what it waits for', async () => {
  const refugees = act('Refugees on the quay');
  const edge = (await lanes().getByRole('button', { name: 'Later', exact: true }).boundingBox())!;
  const { x } = (await refugees.boundingBox())!;
  await lanes().evaluate((area, by) => area.scrollBy(by, 0), x - edge.x + 60);
  await expect
    .poll(async () => (await refugees.getByText('not started').boundingBox())!.x)
    .toBeGreaterThan(edge.x + edge.width);

  // Where too little of it is left for its name, no half of it stays.
  const { x: left, width } = (await refugees.boundingBox())!;
  await lanes().evaluate(
    (area, by) => area.scrollBy(by, 0),
    left + width - edge.x - edge.width - 50,
  );
  const wordsOf = (act: Element) => getComputedStyle(act.querySelector('.act-text')!).opacity;
  await expect.poll(() => refugees.evaluate(wordsOf)).toBe('0');
});

test('where the days are narrow, fewer of them are named, but those whole', async () => {
  const zoomOut = page.getByRole('button', { name: 'Zoom out' });
  while (await zoomOut.isEnabled()) await zoomOut.click();
  const gaps = () =>
    lanes().evaluate((area) => {
      const boxes = [...area.querySelectorAll('.day b')].map((name) =>
        name.getBoundingClientRect(),
      );
      return boxes.slice(1).map((box, at) => box.left - boxes[at]!.right);
    });
  await expect.poll(async () => Math.min(...(await gaps()))).toBeGreaterThan(0);
  const isCut = (name: Element) => name.scrollWidth > name.clientWidth;
  expect((await lanes().locator('.day b').all()).length).toBeGreaterThan(3);
  for (const name of await lanes().locator('.day b').all()) {
    expect(await name.evaluate(isCut)).toBe(false);
  }
  for (let step = 0; step < 4; step++) await page.getByRole('button', { name: 'Zoom in' }).click();
});

async function moveClock(by: string): Promise<void> {
  await page.keyboard.press('Control+k');
  await page.keyboard.type(by);
  await page.getByText(/^(Advance time|Move the clock back) 7 days$/).waitFor();
  await page.keyboard.press('Enter');
  await page.getByRole('button', { name: 'Move clock' }).click();
}

test('the line of now stays in view when the clock moves on, and each act says how it ended', async () => {
  const now = page.getByText(/^NOW · /);
  const isInView = async () => {
    const { x } = (await now.boundingBox())!;
    const { x: left, width } = (await lanes().boundingBox())!;
    return x > left && x < left + width;
  };
  await page.getByRole('button', { name: 'Jump to now' }).click();
  await expect.poll(isInView).toBe(true);
  await lanes().evaluate((lanes) => {
    const line = lanes.querySelector('.now-line')!.getBoundingClientRect();
    lanes.scrollLeft += line.right + 40 - lanes.getBoundingClientRect().right;
  });
  const roomAtRight = async () => {
    const [lanesBox, flag] = [(await lanes().boundingBox())!, (await now.boundingBox())!];
    return lanesBox.x + lanesBox.width - flag.x - flag.width;
  };
  await expect.poll(roomAtRight).toBeCloseTo(0, 0);
  await moveClock('+7 d');
  await page.getByText('NOW · 21 Marrowtide').waitFor({ state: 'attached' });
  await expect.poll(isInView).toBe(true);

  const ending = act('Collectors at the Oar').getByText('not yet approved');
  const bottomOf = async (box: Locator) => {
    const { y, height } = (await box.boundingBox())!;
    return y + height;
  };
  expect(await bottomOf(ending)).toBeLessThan(await bottomOf(act('Collectors at the Oar')));
  await moveClock('-7 d');
  await page.getByText('NOW · 14 Marrowtide').waitFor({ state: 'attached' });
});
