import { openKitPage } from '@tests/kitPage';
import { expect, test } from 'vitest';

async function openMoons(button: string) {
  const page = await openKitPage(['Moons']);
  const samples = page.getByRole('region', { name: 'Moons' }).first();
  const open = () => samples.getByRole('button', { name: button }).click();
  await open();
  const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
  const choose = (name: string) => page.getByRole('radio', { name, exact: true });
  return { page, open, press, choose };
}

test('a moon wears a look for some nights, and then is itself again', async () => {
  const { page, open, press, choose } = await openMoons('Selûne’s look…');
  expect(await choose('Blood moon').isChecked()).toBe(true);
  await choose('Natural').click();
  await choose('Gold').click();
  await choose('Dates').check({ force: true });
  // In either order.
  await press('20');
  await press('12');
  await page.getByRole('button', { name: '12 Hammer – 20 Hammer ▾' }).waitFor();
  await choose('For good (until changed)').check({ force: true });
  await press('Save');

  await page.getByRole('dialog').waitFor({ state: 'detached' });
  await open();
  // It begins on the 12th: tonight, the moon is itself.
  expect(await page.getByRole('button', { name: 'Back to normal' }).count()).toBe(0);
  await choose('Eclipse').click();
  await press('Save');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  await open();
  expect(await choose('Eclipse').isChecked()).toBe(true);
  await press('Back to normal');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  await open();
  expect(await choose('Blood moon').isChecked()).toBe(true);
});

test('a moon has names, a cycle and a place for nineteen others', async () => {
  const { page, open, press, choose } = await openMoons('Moons…');
  const moons = page.getByRole('dialog').getByRole('region');
  await moons.getByText(/^Next full: .* Moon\.$/).waitFor();
  await page.getByLabel('Full moon names').selectOption('Fantasy');
  await press('Edit names');
  await page.getByLabel('Hammer', { exact: true }).fill('Tooth Moon');
  await press('Reset to the fantasy names');
  expect(await page.getByLabel('Hammer', { exact: true }).inputValue()).toBe('Frostfang Moon');

  // Saved with the moon, also without a press on "Add this look".
  await press('+ Look…');
  await choose('Fey moon').click();

  await choose('Manual Lunar Dates').click();
  await page.getByLabel('Cycle (days)').fill('0');
  await page.getByText('A moon is full every 1 to 10,000 days.').waitFor();
  expect(await page.getByRole('button', { name: 'Save' }).isDisabled()).toBe(true);
  await page.getByLabel('Cycle (days)').fill('8');
  await page.getByText('this moon is full so often').waitFor();

  for (let i = 0; i < 6; i++) await press('+ Add Krynn’s moons');
  await press('+ Add a moon');
  await page.keyboard.type('Ölmond');
  await moons.and(page.getByLabel('Ölmond', { exact: true })).waitFor();
  expect(await page.getByRole('button', { name: '+ Add a moon' }).isDisabled()).toBe(true);
  expect(await moons.count()).toBe(20);

  // One that goes away can't keep the others from being saved.
  await moons.last().getByLabel('Moon name', { exact: true }).fill('');
  await page.getByText('Give every moon a name.').waitFor();
  await moons.last().getByRole('button', { name: 'Move to History' }).click();
  await press('Save');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  await open();
  await moons.first().getByText('Fey moon · 1 Hammer').waitFor();
});
