import type { CalendarView } from '@shared/calendar/requests';
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { addCard } from './cards';
import { startCampaign } from './example/startExample';
import { ask, type Program, refuse } from './program';

const TEXT = 'The caravan leaves in three days.';

let corvane: Program;
let page: Page;
let guild: string;
let gate: string;
beforeAll(async () => {
  corvane = await startCampaign((campaign) => {
    const add = (name: string, attributes: Record<string, string>) =>
      addCard(campaign, { type: 'FACTION', name, attributes }).id;
    guild = add('Salt Guild', { description: TEXT, history: TEXT });
    gate = add('Gate Watch', { description: `${TEXT} The Salt Guild pays.` });
  });
  page = corvane.page;
  await button('Desk').waitFor();
  await open(guild);
});
afterAll(() => corvane?.stop());

const open = (entityId: string) => ask(page, 'main:openSheet', { entityId });
const button = (name: string) => page.getByRole('button', { name, exact: true });
const dialog = (name: string) => page.getByRole('dialog', { name });
const dates = () => page.locator('.dateword').allTextContents();
const events = async () => ((await ask(page, 'calendar:view')) as CalendarView).events;

/** The words lie under a text field, which takes the press. */
async function press(words: string): Promise<void> {
  await page.locator(words).first().scrollIntoViewIfNeeded();
  const box = await page.locator(words).first().boundingBox();
  await page.mouse.click(box!.x + 8, box!.y + 8);
}

test('a date in a text becomes an event of the card; what failed keeps the dialog', async () => {
  await expect.poll(dates).toEqual(['in three days']); // the history tells of the past
  await press('.dateword');
  const asked = dialog('Add to the calendar?');
  await asked.getByText('“The caravan leaves in three days.”').waitFor();
  await asked.getByText('in 3 days', { exact: true }).waitFor();

  const goOn = await refuse(page, 'calendar:saveEvent');
  await page.keyboard.press('Enter');
  await page.getByRole('alert').waitFor();
  expect(await asked.isVisible()).toBe(true);
  await goOn();
  await page.keyboard.press('Enter');
  await asked.waitFor({ state: 'detached' });

  await page.locator('.dateword.is-added').waitFor();
  const panel = page.getByRole('region', { name: 'Dates' });
  await panel.getByText('4 Hammer 1492 DR').waitFor();
  expect(await events()).toMatchObject([
    {
      title: 'Salt Guild: The caravan leaves in three days.',
      start: 3 * 1440,
      allDay: true,
      source: 'Salt Guild › Description, “in three days”',
    },
  ]);
  await press('.dateword');
  await dialog('Event').getByText('Added from: Salt Guild').waitFor();
  await page.keyboard.press('Escape');
});

test('what is not a date on one card stays one on the others', async () => {
  await open(gate);
  await page.locator('.dateword:not(.is-added)').waitFor();
  await press('.dateword');
  await button('Not a date').click();
  await expect.poll(dates).toEqual([]);
  await open(guild);
  await expect.poll(dates).toEqual(['in three days']);
});

test('a linked name opens the card’s note, and on the desk a window', async () => {
  const note = page.getByRole('complementary', { name: 'Salt Guild' });
  await open(gate);
  await press('.marked-text .linked');
  await note.waitFor();
  await page.keyboard.press('Escape');

  await button('Desk').click();
  const inspector = page.getByRole('region', { name: 'Inspector' });
  await inspector.waitFor();
  await page.evaluate((cardId) => {
    const detail = { kind: 'card', patch: { cardId } };
    dispatchEvent(new CustomEvent('cv-desk-open', { cancelable: true, detail }));
  }, gate);
  await press('.marked-text .linked');
  await inspector.getByRole('tab', { name: 'Salt Guild', selected: true }).waitFor();
  expect(await note.count()).toBe(0);
});

test('a window of its own that holds a card shows the calendar in the main window', async () => {
  const alone = await corvane.open('screen/desk-card');
  const day = alone.getByRole('button', { name: 'Open in calendar' });
  await day.click();
  await page.getByRole('region', { name: 'Calendar' }).waitFor();
  await page.getByRole('heading', { name: '4 Hammer 1492 DR' }).first().waitFor();
  expect(await day.isVisible()).toBe(true);
  await alone.close();
});
