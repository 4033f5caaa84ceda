import type { EncountersView } from '@shared/combat/encounters';
import type { DeskView } from '@shared/desk/deskView';
import { emptySketch, paintSketch, roomCells } from '@shared/places/sketch';
import type { Locator, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { standInForTests } from './aiStandIn';
import { startExample } from './example/startExample';
import { ask, hold, type Program, refuse } from './program';

const standIn = standInForTests();
let corvane: Program;
let page: Page;
beforeAll(async () => {
  corvane = await startExample();
  page = corvane.page;
  await ask(page, 'ai:choose', { kind: 'image', provider: 'openai-image' });
  await page.getByRole('button', { name: 'Encounters', exact: true }).click();
});
afterAll(() => corvane?.stop());

const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
const encounters = async () => ((await ask(page, 'encounters:view')) as EncountersView).encounters;
const isInSight = (locator: Locator) =>
  locator.evaluate((element) => {
    const { left, top, width, height } = element.getBoundingClientRect();
    return element.contains(document.elementFromPoint(left + width / 2, top + height / 2));
  });
const maps = async () => ((await ask(page, 'desk:view')) as DeskView).maps;

test('a plan is drawn, and its map is the encounter’s own also when storing it failed at first', async () => {
  const [{ id, name }] = (await encounters()) as [EncountersView['encounters'][number]];
  const sketch = paintSketch(emptySketch(20, 20), roomCells(2, 2, 17, 17));
  await ask(page, 'encounter:update', { id, patch: { sketch } });
  await page.getByRole('tree').or(page.getByLabel('Planned encounters')).getByText(name).click();
  await button('Generate a map').click();
  await page.getByLabel('What is there').fill('A church that the sea gives back');
  await button(/^More/).click();
  await button('Corvane watercolour').click();
  // A failure is told in sight, however long the words beside the plan are.
  standIn.replies.push({ status: 500, body: { error: { message: 'overloaded' } } });
  await button(/^Draw it/).dblclick();
  await page.getByRole('alert').waitFor();
  expect(await isInSight(page.getByRole('alert'))).toBe(true);
  // What is drawn is the plan that shows, stored or not.
  for (const side of ['Squares across', 'Squares deep'])
    await page.getByLabel(side).last().fill('22');
  const store = await hold(page, 'encounter:update');
  const paper = (await page.locator('.squared').last().boundingBox())!;
  await page.mouse.move(paper.x + 5, paper.y + paper.height - 5);
  await page.mouse.down();
  await page.mouse.move(paper.x + paper.width / 2, paper.y + paper.height - 5, { steps: 4 });
  await page.mouse.up();
  await button(/^Draw it/).click();
  await store();
  await button('Keep as battle map').waitFor();
  expect(standIn.sent).toHaveLength(2);
  const { pictures, words } = standIn.sent[1]!;
  expect(pictures.map(({ width, height }) => `${width} × ${height}`)).toEqual([
    '528 × 528',
    '800 × 800',
  ]);
  expect(words).toContain('What is there: A church that the sea gives back');
  expect(words).toContain(`\n 3|  ${'#'.repeat(16)}    |`);
  expect(words).toMatch(/\n22\| *#{5}/);

  // It has cost money.
  await button('Discard').click();
  await page.getByRole('dialog', { name: 'Throw this picture away?' }).waitFor();
  await page.keyboard.press('Escape');
  await page.getByLabel('Name', { exact: true }).last().fill('The sunken nave');
  const allow = await refuse(page, 'battlemap:keep');
  await button('Keep as battle map').click();
  await page.getByRole('alert').waitFor();
  await allow();
  await button('Keep as battle map').dblclick();
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  const [map, ...others] = (await maps()).filter((map) => map.name === 'The sunken nave');
  expect(others).toEqual([]);
  expect(map).toMatchObject({ kind: 'battle', gridCols: 22, gridRows: 22, gridShown: true });
  await expect
    .poll(async () => (await encounters()).find((one) => one.id === id)!.battleMapId)
    .toBe(map!.id);
});

test('a part of a map is boxed; a map that was deleted meanwhile is told', async () => {
  const world = (await maps()).find(({ kind }) => kind === 'world')!;
  await ask(page, 'map:setScale', { mapId: world.id, widthKm: 30 });
  await button('Generate a map').click();
  await button('Follow a picture…').click();
  await page.getByRole('menu').getByText(`${world.name} (world map)`).click();
  const picture = page.getByAltText(/drag a box round the part to use/);
  const { x, y, width, height } = (await picture.boundingBox())!;
  await page.mouse.move(x + width * 0.4, y + height * 0.4);
  await page.mouse.down();
  await page.mouse.move(x + width * 0.5, y + height * 0.5, { steps: 4 });
  await page.mouse.up();
  await page.getByText(/\((19|20)\d\d × \d{4} squares\)/).waitFor();
  await button(/^Create the largest map: 60 × \d\d squares/).click();
  await expect.poll(() => page.getByLabel('Squares across').inputValue()).toBe('60');

  await ask(page, 'map:setStatus', { mapId: world.id, status: 'defunct' });
  await page.reload();
  await button('Generate a map').click();
  await page.getByText('That map is no longer in the campaign').waitFor();
  await button('Back to the plan').click();
  await page.getByRole('toolbar', { name: /^Plan of/ }).waitFor();
});

test('a fight that nobody planned has a plan of its own, with an undo of its own', async () => {
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'Live', exact: true }).click();
  await button(/^Draw a battle map/).click();
  const { x, y } = (await page.locator('.squared').boundingBox())!;
  for (const down of [50, 150, 250]) {
    await page.mouse.move(x + 50, y + down);
    await page.mouse.down();
    await page.mouse.move(x + 250, y + down, { steps: 4 });
    // Takes back the line under the pen, and closes nothing.
    if (down === 250) await page.keyboard.press('Escape');
    await page.mouse.up();
  }
  await page.keyboard.press('Control+z');
  await page.keyboard.press('Escape');
  await button(/^Draw a battle map/).click();
  await page.getByLabel('Squares deep').fill('21');
  await button(/^Draw it/).click();
  await button('Keep as battle map').click();
  await page.getByText(/^Kept .* battle map: it is on the Map screen/).waitFor();
  const { words } = standIn.sent.at(-1)!;
  expect(words.split('\n').filter((line) => /^ *\d+\|.*#/.test(line))).toHaveLength(1);
  await page.getByRole('heading', { name: /battle map/ }).waitFor();
});

test('a label is typed after its spot was pressed, and Esc ends a line but not the drawing', async () => {
  await button('New map').click();
  await button('Describe and draw…').click();
  const sheet = page.getByLabel('Sketch of the layout', { exact: true });
  const { x, y } = (await sheet.boundingBox())!;
  await page.mouse.move(x + 50, y + 50);
  await page.mouse.down();
  await page.mouse.move(x + 250, y + 90, { steps: 4 });
  await page.keyboard.press('Escape');
  await page.mouse.up();
  expect(await button('Last line').isDisabled()).toBe(true);

  await button('Label').click();
  await page.getByLabel('Describe your world').fill('A cold coast');
  await page.mouse.click(x + 100, y + 100);
  await page.keyboard.type('Salt sea');
  await page.mouse.click(x + 100, y + 100);
  await page.locator('.sheet-pic').getByText('Salt sea').waitFor();
  expect(await page.getByLabel('Describe your world').inputValue()).toBe('A cold coast');
});
