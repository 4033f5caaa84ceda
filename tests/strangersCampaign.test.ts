import { execFileSync } from 'node:child_process';
import { once } from 'node:events';
import { mkdirSync, mkdtempSync, truncateSync, writeFileSync } from 'node:fs';
import { rm } from 'node:fs/promises';
import http from 'node:http';
import type { AddressInfo } from 'node:net';
import os from 'node:os';
import path from 'node:path';
import type { Campaign } from '@main/campaign';
import { createCampaign } from '@main/shell/openCampaign';
import type { Block } from '@shared/notes/blocks';
import type { BackupsView } from '@shared/store/storage';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type Desktop, startDesktop, startScreen } from './desktop';
import { ask, endCore } from './program';

const home = mkdtempSync(path.join(os.tmpdir(), 'corvane-stranger-'));
/** What another program on this computer hears. */
const heard: string[] = [];
const listener = http.createServer(({ url, headers }, response) => {
  heard.push(JSON.stringify([url, headers]));
  response.end('Hello');
});
let screen: Awaited<ReturnType<typeof startScreen>>;
let corvane: Desktop;
let folder: string;
beforeAll(async () => {
  await new Promise<void>((done) => listener.listen(0, '127.0.0.1', done));
  const campaign = createCampaign(home, 'Gifts');
  prepare(campaign, (listener.address() as AddressInfo).port);
  await campaign.close();
  folder = campaign.folder;
  screen = await startScreen();
  corvane = await startDesktop(path.join(home, 'own'), screen.env);
});
afterAll(() => rm(home, { recursive: true, maxRetries: 20 }));
afterAll(() => screen?.end());
afterAll(() => corvane && endCore(corvane.core));
afterAll(() => listener.close());

function prepare(campaign: Campaign, port: number): void {
  const maps = path.join(campaign.folder, 'assets/maps');
  mkdirSync(maps);
  if (process.platform === 'linux') execFileSync('mkfifo', [path.join(maps, 'pipe.png')]);
  writeFileSync(path.join(maps, 'sea.png'), '');
  truncateSync(path.join(maps, 'sea.png'), 1e9);
  campaign.setSetting('clock_min', 1e300, '');
  const encounterId = campaign.createEncounter('Ambush', null);
  campaign.updateEntity(encounterId, { attributes: { folder: os.homedir() } });
  const away = `0; url=http://corvane.localhost:${port}/led-away`;
  const text = 'Ask Pell about the bell';
  const kind = `meta http-equiv="refresh" content="${away}"`;
  campaign.setDmNotes({ text, blocks: [{ kind, runs: [{ text }] } as unknown as Block] });
}

test('its notes lead no window away, and no other program hears the secret', async () => {
  const main = await corvane.window('');
  await main.getByLabel('Campaign name').waitFor();
  await ask(main, 'campaign:openRecent', { folder });
  await ask(main, 'notes:popout');
  const notes = await corvane.window('journal');
  await notes.getByText('Ask Pell about the bell').waitFor();
  const { port } = listener.address() as AddressInfo;
  const { host, hostname } = new URL(notes.url());

  // Were a window led away by something else, it would still bring nothing along.
  await notes.goto(`http://corvane.localhost:${port}/guessed`);
  expect(heard.filter((request) => !request.includes('favicon'))).toHaveLength(1);
  expect(heard.join()).not.toContain('cookie');
  expect(heard.join()).not.toContain(hostname);
  await notes.goto(`http://${host}/#journal`);
  await notes.getByText('Ask Pell about the bell').waitFor();
});

test('what lies in it keeps nobody from working, from a backup and from the end', async () => {
  const main = await corvane.window('');
  // More than the core can wait for at once.
  const statuses = await main.evaluate(() =>
    Promise.all(
      Array.from(
        { length: 8 },
        async () => (await fetch('cv-asset/campaign/maps/pipe.png')).status,
      ),
    ),
  );
  expect(new Set(statuses)).toEqual(new Set([404]));
  expect(await ask(main, 'campaign:info')).toMatchObject({ clockMin: 1_000_000_000 });
  await ask(main, 'clock:shift', { minutes: -60 });
  await expect
    .poll(async () => ((await ask(main, 'storage:backups')) as BackupsView).backups.length)
    .toBeGreaterThan(0);
  corvane.core.kill('SIGINT');
  const [code] = await once(corvane.core, 'exit');
  expect(code).toBe(0);
});
