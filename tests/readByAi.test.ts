import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { printed } from '@main/rulebooks/entries/checkMonster';
import { srdMonsters } from '@main/rulebooks/srdTables';
import type { PackCreature } from '@shared/rulebooks/homebrewPack';
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, test } from 'vitest';
import { standInForTests } from './aiStandIn';
import { testFolder } from './campaign';
import { chooseFile } from './chooseFile';
import { startExample } from './example/startExample';
import { ask, type Program } from './program';

const standIn = standInForTests();
let corvane: Program;
let page: Page;
beforeAll(async () => {
  corvane = await startExample();
  page = corvane.page;
  await page.getByRole('button', { name: 'Library', exact: true }).click();
});
afterAll(() => corvane?.stop());

const dialog = () => page.getByRole('dialog', { name: 'Import rule book' });
const press = (name: string | RegExp) =>
  dialog().getByRole('button', { name, exact: true }).click();

const wolf = srdMonsters().find(({ name }) => name === 'Wolf')!;
const drake = (name: string, hp: string): PackCreature => ({
  name,
  source: '',
  statblock: { ...wolf.statblock, con: 14, hp, hitDice: '12d12 + 24', saves: '' },
  abilities: wolf.actions.map(({ name, desc }) => ({ name, kind: 'ACTION', description: desc })),
});
const NAMES =
  'Anchor Ballast Bilge Buoy Chart Customs Gull Harbour Keel Lamp Mast Oar Rope Sail Salt Tallow Tar Tide Wreck'
    .split(' ')
    .map((name) => `${name} Drake`);
const rules = (title: string) =>
  `${title}\nA saving throw, a spell slot and a bonus action at level 3.\n${'Use your reaction to gain advantage on an attack roll. '.repeat(155)}`;
const BOOK = [
  ...['Tidecaller', 'Sailing', 'Feats'].map(rules),
  ...['Cabin Drake', 'Cargo Drake'].map((name) => printed(drake(name, '102'))),
  ...NAMES.map((name) => printed(drake(name, '120'))),
].join('\n\n');

async function choose(name: string, text: string): Promise<void> {
  const file = join(testFolder(), name);
  writeFileSync(file, text);
  await press('Choose files…');
  await chooseFile(page, file);
}

test('a book shows its price, asks once, and what an AI read is marked', async () => {
  await page.getByRole('button', { name: 'Add rule book' }).first().click();
  await choose('Tides of Ilmar.txt', BOOK);

  // Without an AI, all that costs nothing is a press away.
  await dialog().getByRole('button', { name: 'Read (free)' }).waitFor();
  const service = { kind: 'text', provider: 'custom-text', baseUrl: 'https://example.org/v1' };
  await ask(page, 'ai:choose', { ...service, model: 'test' });
  await ask(page, 'ai:setPrice', { kind: 'text', price: { in: 3, out: 15 } });
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'Add rule book' }).first().click();
  await dialog()
    .getByText(/^about US\$0\.\d\d–/)
    .first()
    .waitFor();
  await press('Pick parts');
  await press('Free only');
  await dialog().getByText('free', { exact: true }).last().waitFor();
  await dialog().getByText('whose numbers don').click();
  await dialog().getByText('3 parts with rules').last().click();

  standIn.otherwise = ({ words }) => {
    const name = NAMES.find((one) => words.includes(`\n${one}\n`));
    if (!name)
      return JSON.stringify({
        rules: [{ kind: 'Class', name: 'Tidecaller', desc: 'Level 1: Ebb.' }],
      });
    const { statblock, abilities } = drake(name, name === 'Harbour Drake' ? '120' : '102');
    const actions = abilities.map(({ name, kind, description: desc }) => ({ name, kind, desc }));
    return JSON.stringify({ creatures: [{ name, ...statblock, actions }] });
  };
  await press('Read');
  await dialog().getByText('The first 3 parts cost about').waitFor();
  await dialog().getByRole('button', { name: 'Stop' }).click();
  await dialog().getByText('3 of 22 read').waitFor();
  await press('Continue');
  await dialog().getByText('Tides of Ilmar is read').waitFor();
  await dialog().getByText('HP 120 does not fit 12d12 + 24').waitFor();
  await press('Later');
  await dialog()
    .getByText(/22 of 22 read, US\$0\.\d\d used/)
    .waitFor();
});

test('a book that no AI would read is not called read: it says why, and goes on', async () => {
  const answer = standIn.otherwise;
  standIn.otherwise = { status: 401, body: { error: { message: 'Invalid API key' } } };
  await choose('Refused.txt', rules('Tidecaller'));
  await press('Read');
  const stop = dialog().getByRole('button', { name: 'Stop What was read is kept' });
  await stop.waitFor();
  const other = await corvane.open('');
  await other.getByRole('button', { name: 'Library', exact: true }).click();
  await other.getByRole('button', { name: 'Add rule book' }).first().click();
  await other.getByText('and a question').waitFor();
  await stop.click();
  await dialog().getByText('Refused: 0 of 1 read').waitFor();
  await other.getByText('Refused: 0 of 1 read').waitFor();
  await other.close();
  await dialog().getByText('refused the API key').waitFor();
  standIn.otherwise = answer;
  await press('Continue');
  await dialog().getByText('Refused is read').waitFor();
});
