import { afterAll, beforeAll, expect, test } from 'vitest';
import { startExample } from './example/startExample';
import { type Program, showOnDesk } from './program';

let corvane: Program;
beforeAll(async () => {
  corvane = await startExample();
});
afterAll(() => corvane?.stop());

test('a rule leads to the rulings it is part of, and they lead back; advice can be hidden', async () => {
  const rules = corvane.page.getByRole('region', { name: 'Rules', exact: true });
  const part = (name: string) => rules.getByRole('region', { name });
  const tips = () => rules.getByRole('complementary', { name: 'DM Tips' });

  await rules.getByRole('searchbox').first().fill('concentration');
  await rules.getByRole('article', { name: 'Concentration', exact: true }).waitFor();
  const rulings = part('When this meets other rules').getByRole('button');
  await expect.poll(() => rulings.count()).toBe(9);
  await expect.poll(() => tips().count()).toBe(2);

  await rulings.getByText('What Ends Concentration').click();
  await rules.getByText('Whatever leaves you Incapacitated').waitFor();
  await part('Rules involved').getByRole('button', { name: 'Stunned' }).click();
  await part('When this meets other rules').getByText('Monk Stunning Strike').waitFor();

  await rules.getByRole('button', { name: 'More in this bar' }).click();
  await corvane.page.getByRole('button', { name: 'Show Tips' }).click();
  await tips().first().waitFor({ state: 'hidden' });
  expect(await part('When this meets other rules').count()).toBe(1);
});

test('a spell has its advice and a mark; both can be hidden, in this window alone', async () => {
  const { page } = corvane;
  await showOnDesk(page, 'Spells');
  const spells = page.getByRole('region', { name: 'Spells', exact: true });
  const tips = spells.getByRole('complementary', { name: 'DM Tips' });
  await spells.getByRole('searchbox').fill('counterspell');
  await tips.nth(1).waitFor();
  await spells.getByRole('searchbox').fill('fog cloud');
  await tips.getByText('Opportunity Attacks are gone').waitFor();
  await expect.poll(() => tips.count()).toBe(1);
  const mark = spells.getByTitle('Has a DM Tip');
  await mark.first().waitFor();
  await spells.getByRole('button', { name: 'Show Tips' }).click();
  await tips.waitFor({ state: 'detached' });
  await expect.poll(() => mark.count()).toBe(0);
});
