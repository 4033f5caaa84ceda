import type { PrepView } from '@shared/sessions/prep';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startExample } from './example/startExample';
import { ask, type Program, refuse } from './program';

let corvane: Program;
let page: Program['page'];
beforeAll(async () => {
  corvane = await startExample((campaign) => {
    const [map] = campaign.maps();
    campaign.moveParty({ mapId: map!.id, x: 620, y: 620, minutes: 0 });
  });
  page = corvane.page;
});
afterAll(() => corvane?.stop());

const tracker = () => page.getByRole('region', { name: 'Session Tracker' });
const sheet = async (number: number) => (await ask(page, 'prep:view', { number })) as PrepView;
const pick = async (entry: RegExp) => {
  await tracker()
    .getByRole('button', { name: /Session Prep \d/ })
    .first()
    .click();
  await page.getByRole('menu').getByText(entry).click();
};

test('a scene ticked on the desk is played, and its time passes', async () => {
  const scene = tracker().getByRole('checkbox', { name: 'Played: Oriel turns the lamp' });
  await scene.press('Space');
  await page.getByRole('button', { name: 'Start log' }).click();
  await page.getByRole('button', { name: 'New log' }).click();
  await page.getByRole('button', { name: 'Move the clock on 30 min' }).click();
  await tracker()
    .getByText(/Recording Session/)
    .waitFor();
  await expect.poll(() => scene.isChecked()).toBe(true);
  await expect
    .poll(async () => (await sheet(13)).items.find(({ title }) => title === 'Oriel turns the lamp'))
    .toMatchObject({ done: true });
});

test('a new sheet is followed at once; one that is gone or can’t be read is not a blank', async () => {
  await pick(/New Session Prep/);
  await tracker().getByRole('img', { name: 'Session Prep 14' }).waitFor();
  await tracker().getByText('Nothing here yet.').waitFor();
  await ask(page, 'prep:setStatus', { id: (await sheet(14)).id, status: 'defunct' });
  await page.reload();
  await tracker().getByText('No Session Prep sheet here yet').waitFor();

  await refuse(page, 'prep:view');
  await pick(/13: The Low Stair/);
  await tracker().getByRole('alert').waitFor();
  expect(await tracker().getByText('No Session Prep sheet here yet').count()).toBe(0);
});

test('the Inspector tells who is where the party is, and opens them beside that', async () => {
  const inspector = page.getByRole('region', { name: 'Inspector' });
  await inspector.getByRole('heading', { name: 'Vessary' }).waitFor();
  await inspector.getByRole('button', { name: 'Dunstan Pell' }).first().click();
  await inspector.getByRole('tab', { name: 'Dunstan Pell', selected: true }).waitFor();
  await inspector.getByRole('button', { name: 'Close the Dunstan Pell tab' }).click();
  await inspector.getByRole('heading', { name: 'Vessary' }).waitFor();
});
