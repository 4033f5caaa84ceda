import { mkdirSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { openErrorLog } from '@main/basics/errorLog';
import { beforeEach, expect, test, vi } from 'vitest';
import { ProfileStore } from './profile';

let userData: string;
const onDisk = () => JSON.parse(readFileSync(join(userData, 'profile.json'), 'utf8'));

beforeEach(() => {
  userData = mkdtempSync(join(tmpdir(), 'corvane-test-'));
  openErrorLog(join(userData, 'logs'));
});

function campaignFolder(name: string): string {
  const folder = join(userData, name);
  mkdirSync(folder);
  writeFileSync(join(folder, 'campaign.db'), '');
  return folder;
}

test('the ten campaigns opened last are remembered, newest first, while their folder is there', async () => {
  const profile = new ProfileStore(userData);
  const folders = Array.from({ length: 11 }, (_, i) => campaignFolder(`c${i}`));
  for (const folder of folders) profile.opened(folder, 'Vessary');
  profile.opened(folders[4]!, 'Saltwives');
  profile.renamed(folders[9]!, { folder: folders[8]!, name: 'Gullhallow' });
  rmSync(folders[7]!, { recursive: true });

  const expected = [4, 10, 8, 6, 5, 3, 2, 1].map((i) => folders[i]);
  expect((await profile.recent()).map(({ folder }) => folder)).toEqual(expected);
  await vi.waitFor(() => expect(onDisk().recent[2].name).toBe('Gullhallow'));
  expect(await new ProfileStore(userData).recent()).toEqual(await profile.recent());
});

test.each(['{"recent": [', '{"recent": 7}', ''])(
  'a damaged profile (%s) is kept aside',
  async (text) => {
    writeFileSync(join(userData, 'profile.json'), text);
    const profile = new ProfileStore(userData);
    expect(await profile.recent()).toEqual([]);
    profile.setLastFolder('maps', '/maps');
    await vi.waitFor(() => expect(onDisk().folders).toEqual({ maps: '/maps' }));
    const aside = readdirSync(userData).find((name) => name.startsWith('profile.damaged-'));
    expect(readFileSync(join(userData, aside!), 'utf8')).toBe(text);
  },
);

test('what another version of Corvane wrote into the profile stays there', async () => {
  writeFileSync(join(userData, 'profile.json'), '{"later": {"a": 1}}');
  new ProfileStore(userData).setLastFolder('maps', '/maps');
  await vi.waitFor(() => expect(onDisk()).toMatchObject({ later: { a: 1 }, folders: {} }));
});
