import type { CalendarView } from '@shared/calendar/requests';
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { startExample } from './example/startExample';
import { ask, type Program, refuse } from './program';

let corvane: Program;
let page: Page;
beforeAll(async () => {
  corvane = await startExample();
  page = corvane.page;
  await page.getByRole('button', { name: 'Calendar', exact: true }).click();
});
afterAll(() => corvane?.stop());
beforeEach(async () => {
  await page.keyboard.press('Escape');
  await button('Today').click();
});

const button = (name: string) => page.getByRole('button', { name, exact: true });
const calendar = () => page.getByRole('region', { name: 'Calendar' });
const side = () => page.getByRole('complementary', { name: 'The chosen day' });
const dialog = (name: string) => page.getByRole('dialog', { name });
const view = (name: string) => page.getByRole('tab', { name }).click();
const cell = (date: string) => page.locator('.cal-cell', { has: button(date) });
const lastStep = async () =>
  ((await ask(page, 'history:view')) as { log: { label: string }[] }).log[0]!.label;

test('an event is added by a double click, and what was wrong keeps the dialog', async () => {
  await cell('20 Marrowtide 1123').dblclick({ position: { x: 20, y: 90 } });
  await button('Save').click();
  await page.getByText('Give the event a title.').waitFor();
  await page.getByLabel('Title').fill('The lamps are counted');
  await page.getByRole('radio', { name: 'Later' }).click();
  await page.getByLabel('Year').last().fill('1122');
  await button('Save').click();
  await page.getByText('The end is before the start.').waitFor();

  await page.getByLabel('Year').last().fill('1123');
  const end = await refuse(page, 'calendar:saveEvent');
  await button('Save').click();
  await page.getByRole('alert').waitFor();
  expect(await page.getByLabel('Title').inputValue()).toBe('The lamps are counted');
  await end();
  await button('Save').click();
  await dialog('Event').waitFor({ state: 'detached' });
  expect(await lastStep()).toBe('Added the event The lamps are counted (20 Marrowtide 1123)');
  await cell('21 Marrowtide 1123').getByText('The lamps are counted').waitFor();
});

test('two windows change different things of one event, and both are kept', async () => {
  const event = async () => {
    const { events } = (await ask(page, 'calendar:view')) as CalendarView;
    return events.find(({ title }) => title.startsWith('The lamps are counted'))!;
  };
  await cell('20 Marrowtide 1123').getByText('The lamps are counted').click();
  await page.getByLabel('Title').fill('The lamps are counted twice');
  const other = await corvane.open('screen/calendar');
  await ask(other, 'calendar:saveEvent', { ...(await event()), notes: 'Nine of them' });
  const notes = dialog('Event').getByLabel('Notes', { exact: true });
  await expect.poll(() => notes.inputValue()).toBe('Nine of them');
  await button('Save').click();
  await dialog('Event').waitFor({ state: 'detached' });
  expect(await event()).toMatchObject({
    title: 'The lamps are counted twice',
    notes: 'Nine of them',
  });
  await other.close();
});

test('two windows change the moons, and both are kept', async () => {
  const moons = async () => ((await ask(page, 'calendar:view')) as CalendarView).def.moons;
  const windows = [await corvane.open('screen/desk-moon'), await corvane.open('screen/desk-moon')];
  const [one, other] = windows as [Page, Page];
  const press = (on: Page, name: string) => on.getByRole('button', { name }).click();
  for (const window of windows) await press(window, 'Set');
  await press(one, 'Add a moon');
  await other.getByLabel('Moon name', { exact: true }).fill('Old Greasy');
  for (const window of windows) {
    await press(window, 'Save');
    await window.getByRole('dialog').waitFor({ state: 'detached' });
  }
  expect((await moons()).map(({ name }) => name)).toEqual(['Old Greasy', 'New moon']);
  for (const window of windows) await window.close();
});

test('a long event tells in its middle which day it is', async () => {
  await cell('18 Marrowtide 1123').getByText('Audit of the harbour').click();
  await page.getByLabel('Day', { exact: true }).last().selectOption('20');
  await button('Save').click();
  await button('19 Marrowtide 1123').click();
  await view('Day');
  await calendar()
    .getByText('Audit of the harbour: 18 Marrowtide to 20 Marrowtide (day 2 of 3)')
    .waitFor();
  await view('Month');
});

test('the weather of a day changes at an hour, and goes back to what was rolled', async () => {
  await button('16 Marrowtide 1123').click();
  const spans = () => side().getByRole('combobox', { name: /^Weather from/ });
  await expect.poll(() => spans().count()).toBe(3);
  await button('+ Change').click();
  await side().getByText('set by the DM').waitFor();
  await side().getByLabel('From', { exact: true }).last().fill('25:00');
  await side().getByLabel('From', { exact: true }).last().press('Enter');
  expect(await side().getByLabel('From', { exact: true }).last().inputValue()).toBe('18:00');
  await expect.poll(() => spans().count()).toBe(4);
  await button('Back to rolled').click();
  await side().getByText('set by the DM').waitFor({ state: 'detached' });
  await expect.poll(() => spans().count()).toBe(3);

  // A fair day doesn't come out the same again.
  await button('Today').click();
  await expect.poll(() => spans().count()).toBe(1);
  await button('Reroll').click();
  await spans().nth(1).waitFor();
});

test('the clock moves with what is chosen, tells what it passes, and takes it back', async () => {
  const clock = () => page.locator('.clock .ct-long').innerText();
  const notices = () => page.locator('.event-notices');
  await button('15 Marrowtide 1123').click();
  await button('Set the clock to this day').click();
  await notices().getByText('14 Marrowtide · 23:10').waitFor();
  await expect.poll(clock).toBe('15 Marrowtide 1123 · 21:40');

  // Only the whole year counts, not the 2 that 2000 begins with.
  await side().getByLabel('Year').fill('2000');
  expect(await clock()).toBe('15 Marrowtide 1123 · 21:40');
  await page.keyboard.press('Escape');
  expect(await side().getByLabel('Year').inputValue()).toBe('1123');
  await side().getByLabel('Day', { exact: true }).selectOption('14');
  expect(await clock()).toBe('15 Marrowtide 1123 · 21:40');
  await button('Set the clock to 14 Marrowtide').click();
  await expect.poll(clock).toBe('14 Marrowtide 1123 · 21:40');
  await expect.poll(() => notices().innerText()).toBe('');
});

test('notices that are read in one window are read in all', async () => {
  const other = await corvane.open('');
  const noticesOf = (window: Page) => window.locator('.event-notices');
  await other.locator('.clock:visible').waitFor();
  await button('15 Marrowtide 1123').click();
  await button('Set the clock to this day').click();
  for (const window of [page, other])
    await noticesOf(window).getByText('14 Marrowtide · 23:10').waitFor();
  await noticesOf(other).getByRole('button', { name: 'OK' }).click();
  await noticesOf(page).getByRole('listitem').first().waitFor({ state: 'detached' });
  await ask(other, 'history:undo');
  await other.close();
});

test('Day 1 moves with what is ticked; a date that would be lost stops it', async () => {
  await button('Move dates…').click();
  const move = dialog('Move campaign dates');
  await button('Move').click();
  await move.getByText('The calendar already starts on 1 Marrowtide 1123.').waitFor();
  await move.getByText('The Patient Widow sails').click();
  await move.getByLabel('Year').fill('9000');
  await button('Move').click();
  await page.getByRole('alert').waitFor();
  await move.getByLabel('Year').fill('1123');
  await page.keyboard.press('Tab');
  await move.getByLabel('Day', { exact: true }).selectOption('4');
  await move.getByText('Everything ticked moves 3 days later.').waitFor();
  await button('Move').click();

  await cell('25 Marrowtide 1123').getByText('The Patient Widow sails').waitFor();
  await cell('17 Marrowtide 1123, today').getByText('Low tide at the stair').waitFor();
  await page.getByRole('button', { name: /^Undo: Moved the campaign to start on 4/ }).click();
  await button('14 Marrowtide 1123, today').waitFor();
});

test('another calendar renames the days; a blank month keeps the form open', async () => {
  await button('Calendar settings').click();
  await page.getByRole('button', { name: 'Harptos' }).click();
  await page.getByLabel('Month 2 name').fill(' ');
  await page.getByText('Give every month a name.').waitFor();
  expect(await button('Save').isDisabled()).toBe(true);
  await page.getByLabel('Month 2 name').fill('The Claw');
  await button('Save').click();
  await calendar().getByRole('heading', { name: 'Hammer 1492 DR' }).waitFor();
  await cell('Midwinter 1492 DR').click();
  await side().getByText('Midwinter · Winter · Day 31 · in 17 days').waitFor();

  // What another screen shows is renamed, too, while it is looked at.
  await button('Map').click();
  await page.getByText('since 11 Hammer 1492 DR').waitFor();
  await page.getByRole('button', { name: /^Undo: Calendar settings: Harptos/ }).click();
  await page.getByText('since 11 Marrowtide 1123').waitFor();
  await button('Calendar').click();
  await calendar().getByRole('heading', { name: 'Lampmonth 1123' }).waitFor();
});

test('what the calendar shows is chosen, and a beat leads to its storyline', async () => {
  await button('Show ▾').click();
  await page.getByRole('menuitemcheckbox', { name: 'Events' }).click();
  await calendar().getByText('Salt market').first().waitFor({ state: 'detached' });
  await button('Show ▾').click();
  await page.getByRole('menuitemcheckbox', { name: 'Events' }).click();
  await cell('16 Marrowtide 1123').getByText('Nine strokes').click();
  await page.getByRole('region', { name: 'Storyline lanes' }).waitFor();
  await button('Calendar').click();
});
