import { mkdtempSync, readdirSync, rmSync, truncateSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { createCampaign } from '@main/shell/openCampaign';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { ask, endCore, type Program, startProgram } from './program';

let home: string;
let corvane: Program;
beforeAll(async () => {
  home = mkdtempSync(path.join(tmpdir(), 'corvane-'));
  for (const name of ['Vessary', 'Saltwives']) await createCampaign(home, name).close();
  corvane = await startProgram({ campaign: path.join(home, 'Vessary') });
  await corvane.page.getByRole('button', { name: 'Setup' }).waitFor();
});
afterAll(async () => {
  await corvane?.stop();
  rmSync(home, { recursive: true, force: true });
});

const files = (campaign: string) =>
  readdirSync(path.join(home, campaign), { recursive: true }).map(String);

/** Packing this much takes an hour. It takes no room. */
function addMuch(campaign: string): void {
  const file = path.join(home, campaign, 'assets/much.txt');
  writeFileSync(file, '');
  truncateSync(file, 1e12);
}

test('a result waits for whoever comes next, in any window', async () => {
  await expect.poll(() => ask(corvane.page, 'jobs:list')).toEqual([]); // today's backup is made
  await ask(corvane.page, 'campaign:zip');
  // In a small window it covers none of the screens' buttons.
  await corvane.page.setViewportSize({ width: 1280, height: 720 });
  const endOf = async (name: string) => {
    const { y, height } = (await corvane.page.getByRole('button', { name }).boundingBox())!;
    return y + height;
  };
  expect(await endOf('Tables')).toBeLessThan(await endOf('Done'));
  expect((await endOf('Done')) - (await endOf('Tables'))).toBeGreaterThan(38);
  const other = await corvane.open('screen/board');
  await other.getByRole('button', { name: 'Done' }).click();
  await other.getByText('Saved among the exports: Vessary').waitFor();
  await other.getByRole('button', { name: 'Put away' }).click();
  await expect.poll(() => other.locator('.jobs-btn').count()).toBe(0);
  await expect.poll(() => corvane.page.locator('.jobs-btn').count()).toBe(0);
  await other.close();
});

test('closing the campaign stops its job and says so; quitting waits for none', async () => {
  const { page, core } = corvane;
  const before = files('Vessary');
  addMuch('Vessary');
  await ask(page, 'campaign:zip');
  await page.getByRole('button', { name: 'Timeline' }).click();
  await page.locator('.jobs-btn:visible').click();
  await page.getByText('Packing the campaign').waitFor();
  await ask(page, 'entity:create', { boardId: await globalBoard(), type: 'NPC', name: 'Mira' });

  await ask(page, 'campaign:openRecent', { folder: path.join(home, 'Saltwives') });
  await page.getByRole('status').filter({ hasText: 'stopped: Packing the campaign' }).waitFor();
  expect(files('Vessary').filter((file) => !before.includes(file))).toEqual(['assets/much.txt']);

  addMuch('Saltwives');
  await ask(page, 'campaign:zip');
  await page.getByText('Packing the campaign').waitFor();
  await endCore(core); // fails when that takes a minute
  expect(files('Saltwives').filter((file) => /\.tmp$|\.zip$/.test(file))).toEqual([]);
});

async function globalBoard(): Promise<string> {
  const info = (await ask(corvane.page, 'campaign:info')) as { globalBoardId: string };
  return info.globalBoardId;
}
