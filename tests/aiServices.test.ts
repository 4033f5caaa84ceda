import type { AiSettingsView } from '@shared/ai/requests';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { standInForTests } from './aiStandIn';
import { startExample } from './example/startExample';
import { ask, loggedLines, type Program } from './program';

const standIn = standInForTests();
let corvane: Program;
beforeAll(async () => {
  corvane = await startExample();
});
afterAll(async () => {
  await corvane?.stop();
});

test('a service is chosen, priced and tested; what a price costs is told at once', async () => {
  const { page } = corvane;
  await page.getByRole('button', { name: 'Setup' }).click();
  await page.getByRole('menuitem', { name: 'AI services…' }).click();
  const claude = page.getByRole('radio', { name: /Claude/ });
  await claude.click();
  const costs = (text: string) => claude.getByText(text, { exact: true }).waitFor();
  await costs('US$0.84');
  for (const [label, price] of [
    ['Price in', '1'],
    ['Price out', '5'],
  ] as const) {
    await page.getByLabel(label).fill(price);
    await page.keyboard.press('Enter');
  }
  await costs('US$0.42');
  await page.getByRole('button', { name: 'Reset' }).click();
  await costs('US$0.84');
  expect(await page.getByRole('button', { name: 'Test', exact: true }).isDisabled()).toBe(true);

  // Half a price is none, and stays in its field.
  await page.getByRole('radio', { name: /Gemini/ }).click();
  // Until it is shown, the fields are those of the service before.
  await expect.poll(() => page.getByLabel('Price in').inputValue()).toBe('');
  const price = async () => ((await ask(page, 'ai:settings')) as AiSettingsView).prices.text.value;
  await page.getByLabel('Price in').fill('1');
  await page.getByLabel('Price out').fill('');
  expect(await price()).toBeNull();
  await page.getByLabel('Price out').fill('4');
  await page.keyboard.press('Enter');
  await expect.poll(price).toEqual({ in: 1, out: 4 });

  await page.getByRole('radio', { name: /Ollama/ }).click();
  await page.getByRole('button', { name: 'Test', exact: true }).click();
  await page.getByText('The candle is lit').waitFor();
  standIn.replies = [{ status: 404, body: { error: 'no such model' } }];
  await page.getByRole('button', { name: 'Test', exact: true }).click();
  await page.getByText('does not know model “llama3.1”').waitFor();
  await page.getByRole('button', { name: 'Done' }).click();
  expect(await ask(page, 'ai:asked', { kind: 'text' })).toMatchObject({ model: 'llama3.1' });
});

test('at the table: an answer outlives the page, is kept in one step, and a failure takes no word', async () => {
  const { page } = corvane;
  const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
  await button('Live').click();
  await button(/^Start session/).click();
  const question = page.getByLabel('Ask the AI');
  let answer = (_: string) => {};
  standIn.otherwise = () =>
    new Promise((resolve) => {
      answer = resolve;
    });
  await question.fill('she sells bells');
  await button('An NPC here').click();
  await page.getByText('is writing…').waitFor();
  const { words } = standIn.sent.at(-1)!;
  for (const told of ['Vessary', 'Dunstan Pell', '21:40', 'The DM adds: she sells bells']) {
    expect(words).toContain(told);
  }
  // It was paid for: what can't be stored in one place can still be kept in another.
  answer('Too long for one line. '.repeat(300));
  await button('Add to session log').click();
  await page.getByRole('alert').first().waitFor();
  await button('Save to DM notes').click();
  await page.getByText('Added to your DM notes').waitFor();

  await question.fill('she sells bells');
  await button('An NPC here').click();
  await page.getByText('is writing…').waitFor();
  await button('Board').click();
  answer('Tolly has a tray of bells that nobody hears.');
  await button('At work: Done').click();
  await button('Show').click();
  await button('Add to session log').dblclick();
  const logged = 'An NPC here: she sells bells: Tolly has a tray of bells that nobody hears.';
  const lines = async () => (await loggedLines(page)).map(({ text }) => text);
  await expect.poll(lines).toContain(logged);
  expect((await lines()).filter((text) => text === logged)).toHaveLength(1);
  await page.getByRole('region', { name: 'AI suggestion' }).waitFor({ state: 'detached' });
  await button(/^Undo/).click();
  await expect.poll(lines).not.toContain(logged);

  await question.fill('who rang?');
  await page.keyboard.press('Enter');
  await page.getByText('is writing…').waitFor();
  await standIn.end();
  await page.getByRole('alert').getByText('Could not reach Ollama').waitFor();
  expect(await question.inputValue()).toBe('who rang?');
  expect(await button(/^Try again/).isEnabled()).toBe(true);
});
