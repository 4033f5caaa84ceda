import { existsSync, mkdirSync, readFileSync, rmSync, symlinkSync } from 'node:fs';
import { basename, join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { openErrorLog } from '@main/basics/errorLog';
import type { Campaign } from '@main/campaign';
import { CommandLog } from '@main/store/commandLog';
import { migrations } from '@main/store/migrations';
import { testFolder, useOwnTrash } from '@tests/campaign';
import { openTestCore } from '@tests/jobs';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import type { Core } from '../core';
import { openCampaign } from '../openCampaign';
import { ProfileStore } from '../profile';
import {
  closeCampaign,
  createCampaign,
  openCampaignIn,
  renameCampaign,
  trashCampaign,
} from './campaigns';

const windows = { closePoppedOut: async () => {} } as Core['windows'];

let home: string;
let core: Core;
beforeEach(() => {
  home = testFolder();
  openErrorLog(join(home, 'logs'));
  core = Object.assign(openTestCore().core, { profile: new ProfileStore(home), windows });
  return async () => {
    await closeCampaign(core);
    await core.profile.written();
  };
});
const recentNames = async () => (await core.profile.recent()).map(({ name }) => name);

test('opening another campaign closes the one before, but only when it has opened', async () => {
  const first = (await createCampaign(core, home, 'Vessary')).folder;
  await createCampaign(core, home, 'Saltwives');
  const open = core.campaign!;

  await expect(openCampaignIn(core, join(home, 'Nowhere'))).rejects.toThrow(
    'There is no campaign in',
  );
  expect(core.campaign).toBe(open);
  expect(open.db.open).toBe(true);

  const twice = await Promise.all([openCampaignIn(core, first), openCampaignIn(core, first)]);
  expect(twice.map(({ name }) => name)).toEqual(['Vessary', 'Vessary']);
  expect(() => open.globalBoard()).toThrow('This campaign was closed');
  expect(await recentNames()).toEqual(['Vessary', 'Saltwives']);
});

test('a campaign that is open can be opened again, by another way to its folder too', async () => {
  const { folder } = await createCampaign(core, home, 'Vessary');
  symlinkSync(folder, join(home, 'shortcut'));
  const open = core.campaign;
  expect((await openCampaignIn(core, join(home, 'shortcut'))).folder).toBe(folder);
  expect(core.campaign).toBe(open);
});

test('a renamed campaign takes its folder and its place in the list along', async () => {
  const { folder } = await createCampaign(core, home, 'Vessary');
  await createCampaign(core, home, 'Saltwives');
  const renamed = await renameCampaign(core, folder, 'The Ninth Bell: part 1?');
  expect(basename(renamed)).toBe('The Ninth Bell part 1');
  expect(existsSync(folder)).toBe(false);
  expect(await recentNames()).toEqual(['Saltwives', 'The Ninth Bell: part 1?']);
  expect((await openCampaignIn(core, renamed)).name).toBe('The Ninth Bell: part 1?');
  expect(core.campaign!.log.state().undoLabel).toBe('Renamed the campaign');
});

test('a campaign whose renaming was undone stands in the list under its name', async () => {
  const { folder } = await createCampaign(core, home, 'Vessary');
  await closeCampaign(core);
  const renamed = await renameCampaign(core, folder, 'Saltwives');
  await openCampaignIn(core, renamed);
  core.campaign!.log.undo();
  await closeCampaign(core);
  expect(await recentNames()).toEqual(['Vessary']);
});

test('a campaign that can not take its new name keeps the old one, and still opens', async () => {
  const { folder } = await createCampaign(core, home, 'Vessary');
  await closeCampaign(core);
  vi.spyOn(CommandLog.prototype, 'run').mockImplementationOnce(() => {
    throw new Error('no room');
  });
  await expect(renameCampaign(core, folder, 'Saltwives')).rejects.toThrow('no room');
  expect((await openCampaignIn(core, folder)).name).toBe('Vessary');
});

test('what must not be renamed or thrown away stays as it is', async () => {
  const other = (await createCampaign(core, home, 'Saltwives')).folder;
  const { folder } = await createCampaign(core, home, 'Vessary');
  const noCampaign = join(home, 'Photos');
  mkdirSync(noCampaign);

  const refused = (work: Promise<unknown>) =>
    work.then(
      () => null,
      (error) => error.message,
    );
  expect(await refused(renameCampaign(core, folder, 'New'))).toBe(
    'Close the campaign first, or rename it in Campaign settings',
  );
  expect(await refused(trashCampaign(core, folder))).toBe(
    'Close the campaign first, or delete it from Setup',
  );
  expect(await refused(renameCampaign(core, other, 'Vessary'))).toBe(
    'There is already a folder named Vessary there',
  );
  expect(await refused(renameCampaign(core, noCampaign, 'New'))).toMatch(
    /^There is no campaign in/,
  );
  expect(await refused(trashCampaign(core, noCampaign))).toMatch(/^There is no campaign in/);

  const elsewhere = openCampaign(other); // as another Corvane has it
  for (const work of [renameCampaign(core, other, 'New'), trashCampaign(core, other)]) {
    expect(await refused(work)).toMatch(/^This campaign is open in another program/);
  }
  await elsewhere.close();
  expect([folder, other, noCampaign].map((path) => existsSync(path))).toEqual([true, true, true]);
});

test('a campaign that is opened while it is being deleted is either open or gone', async () => {
  useOwnTrash();
  const { folder } = await createCampaign(core, home, 'Vessary');
  await closeCampaign(core);
  await Promise.allSettled([trashCampaign(core, folder), openCampaignIn(core, folder)]);
  expect(existsSync(folder)).toBe(core.campaign !== null);
});

test('a campaign that another Corvane opens while it is being deleted is either open there or gone', async () => {
  useOwnTrash();
  for (const ms of [0, 5]) {
    const { folder } = await createCampaign(core, home, 'Vessary');
    await closeCampaign(core);
    const trashing = trashCampaign(core, folder).then(
      () => true,
      () => false,
    );
    await wait(ms);
    let opened: Campaign | null = null;
    try {
      opened = openCampaign(folder);
    } catch {
      // It is locked, or gone.
    }
    expect(await trashing).toBe(opened === null);
    expect(existsSync(folder)).toBe(opened !== null);
    await opened?.close();
    rmSync(folder, { recursive: true, force: true });
  }
});

test('a new campaign is in the list before its folder is there', async () => {
  const inList: boolean[] = [];
  const migrate = () => {
    const list = readFileSync(join(home, 'profile.json'), 'utf8');
    inList.push(list.includes('Vessary'), existsSync(join(home, 'Vessary')));
  };
  migrations.push({ name: 'look', migrate });
  onTestFinished(() => void migrations.pop());
  await createCampaign(core, home, 'Vessary');
  expect(inList.slice(0, 2)).toEqual([true, false]);
});

test('a deleted campaign leaves the list', async () => {
  useOwnTrash();
  const { folder } = await createCampaign(core, home, 'Vessary');
  await closeCampaign(core);
  await trashCampaign(core, folder);
  expect(existsSync(folder)).toBe(false);
  expect(await recentNames()).toEqual([]);
});
