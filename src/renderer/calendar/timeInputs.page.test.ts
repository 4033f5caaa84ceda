import { openKitPage } from '@tests/kitPage';
import { expect, test } from 'vitest';

async function openSamples() {
  const page = await openKitPage(['Dates and times']);
  const samples = page.getByRole('region', { name: 'Dates and times' }).first();
  const field = (label: string) => samples.getByLabel(label, { exact: true });
  const values = (...labels: string[]) =>
    Promise.all(labels.map((label) => field(label).inputValue()));
  return { page, samples, field, values };
}

test('a day waits for a month and a year that have it', async () => {
  const { samples, field, values } = await openSamples();
  const shownDay = () => field('Day').locator('option:checked').innerText();
  expect(await shownDay()).toBe('Shieldmeet');

  // A year counts once it is typed to its end.
  await field('Year').fill('1493');
  expect(await shownDay()).toBe('Shieldmeet');
  await field('Year').press('Enter');
  expect(await shownDay()).toBe('Midsummer');
  // On the way to 1496 lie years without that day.
  for (const _ of '456') await field('Year').press('ArrowUp');
  expect([await shownDay(), ...(await values('Year'))]).toEqual(['Shieldmeet', '1496']);

  await field('Year').fill('200000');
  await field('Month').focus();
  await samples.getByText('-100,000 to 100,000').waitFor();
  expect([await shownDay(), ...(await values('Year'))]).toEqual(['Shieldmeet', '200000']);

  await field('Year').fill('1493');
  await field('Month').focus();
  expect(await shownDay()).toBe('Midsummer');
  await field('Month').selectOption('Alturiak');
  expect(await values('Day', 'Month', 'Year')).toEqual(['30', '1', '1493']);

  await field('Year').fill('');
  await field('Day').focus();
  expect(await values('Year')).toEqual(['1493']);
});

test('a time is typed or stepped, and stays within its day', async () => {
  const { page, samples, values } = await openSamples();
  const time = () => values('Hour', 'Minute');
  const step = (name: string) => samples.getByRole('button', { name }).click();
  expect(await time()).toEqual(['', '']);
  await step('On 15 minutes');
  expect(await time()).toEqual(['12', '15']);

  await page.keyboard.press('Shift+Tab');
  await page.keyboard.type('5');
  await page.keyboard.press('Shift+Tab');
  await page.keyboard.type('23');
  await step('On one hour');
  expect(await time()).toEqual(['0', '05']);
  await step('Back 15 minutes');
  expect(await time()).toEqual(['23', '50']);
});
