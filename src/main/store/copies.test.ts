import { execFileSync } from 'node:child_process';
import {
  existsSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  type Stats,
  statSync,
  truncateSync,
  writeFileSync,
} from 'node:fs';
import { basename, dirname, join } from 'node:path';
import { inflateRawSync } from 'node:zlib';
import { refuseWithoutRoom } from '@main/basics/room';
import type { Campaign } from '@main/campaign';
import { Job } from '@main/jobs/job';
import { openCampaign } from '@main/shell/openCampaign';
import { openTestCampaign, testFolder } from '@tests/campaign';
import { jobsOver, openTestCore } from '@tests/jobs';
import { expect, test, vi } from 'vitest';
import { backUp, backUpWhenDue } from './backUp';
import { outdatedBackups } from './backupAges';
import { backupsOf, newestBackup } from './backupFolders';

function putFile(campaign: Campaign, path: string, text = path): void {
  const file = join(campaign.folder, path);
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(file, text);
}

const nameIn = async (folder: string) => {
  const campaign = openCampaign(folder);
  const { name } = campaign.info();
  await campaign.close();
  return name;
};

test('the first opening of a day makes a backup that opens as a campaign', async () => {
  const campaign = openTestCampaign('Vessary');
  putFile(campaign, 'assets/maps/coast.png');
  putFile(campaign, 'assets/pending/unchosen.png');
  putFile(campaign, 'exports/party.pdf');
  const { core } = openTestCore(campaign);

  for (let opening = 0; opening < 3; opening++) {
    backUpWhenDue(core, campaign);
    backUpWhenDue(core, campaign);
    await jobsOver(core);
  }
  const backups = backupsOf(campaign.folder);
  expect(backups).toHaveLength(1);
  const { folder } = backups[0]!;
  expect(readdirSync(folder).sort()).toEqual(['assets', 'campaign.db']);
  expect(readdirSync(join(folder, 'assets'))).toEqual(['maps']);
  expect(await nameIn(folder)).toBe('Vessary');
});

test('an evening whose backup was cut short gets one at the next opening', async () => {
  const campaign = openTestCampaign();
  const { core } = openTestCore(campaign);
  await campaign.backup();
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 5000 });
  campaign.endSession(campaign.startSession().id);
  backUp(core, campaign);
  await core.jobs.endWith(campaign);
  expect(readdirSync(join(campaign.folder, 'backups'))).toHaveLength(1);

  const next = openTestCore(campaign).core;
  backUpWhenDue(next, campaign);
  await jobsOver(next);
  expect(backupsOf(campaign.folder)).toHaveLength(2);
});

test('a backup shares what did not change with the one before', async () => {
  const campaign = openTestCampaign();
  putFile(campaign, 'assets/maps/coast.png', 'x'.repeat(10_000));
  putFile(campaign, 'assets/notes.txt', 'old');
  const first = await campaign.backup();
  putFile(campaign, 'assets/notes.txt', 'new words');
  campaign.setSetting('name', 'Late change', 'Renamed');
  const second = await campaign.backup();
  await campaign.close();
  expect(await nameIn(second)).toBe('Late change');
  const notes = [first, second].map((folder) =>
    readFileSync(join(folder, 'assets/notes.txt'), 'utf8'),
  );
  expect(notes).toEqual(['old', 'new words']);
  const again = openCampaign(campaign.folder);
  expect((await again.sizes()).assets).toBe(10_009);
  expect((await again.sizes()).backups).toBeLessThan(2 * 700_000);
  await again.close();
});

test.each<[string, last: number, (campaign: Campaign, job: Job) => Promise<unknown>]>([
  ['backup', 50, (campaign, job) => campaign.backup(job)],
  ['copy', 50, (campaign, job) => campaign.copyTo(join(campaign.folder, '../copy'), job)],
  ['ZIP', 3, (campaign, job) => campaign.zip(job)],
])('a %s that is stopped leaves nothing behind, whenever that is', async (_, last, copy) => {
  const campaign = openTestCampaign('Vessary');
  for (let map = 0; map < 200; map++) putFile(campaign, `assets/maps/${map}.txt`);
  const files = () => readdirSync(dirname(campaign.folder), { recursive: true }).sort();
  for (const folder of ['backups', 'exports']) {
    mkdirSync(join(campaign.folder, folder), { recursive: true });
  }
  const before = files();
  for (const told of [0, 1, last]) {
    let times = 0;
    const job: Job = new Job({ id: '', kind: '', key: null, title: '' }, () => {
      if (++times >= told) job.stop();
    });
    if (told === 0) job.stop();
    await expect(copy(campaign, job), `after ${told}`).rejects.toThrow();
    expect(files(), `after ${told}`).toEqual(before);
  }
});

test('a ZIP holds the whole campaign', async () => {
  const campaign = openTestCampaign('Vessary');
  putFile(campaign, 'assets/maps/Küste.png');
  putFile(campaign, 'assets/pending/unchosen.png');
  const file = await campaign.zip();
  expect(dirname(file)).toBe(join(campaign.folder, 'exports'));
  expect(readdirSync(dirname(file))).toHaveLength(1);

  const home = testFolder();
  const files = unzip(readFileSync(file));
  expect(Object.keys(files).sort()).toEqual([
    'Vessary/assets/maps/Küste.png',
    'Vessary/campaign.db',
  ]);
  writeFileSync(join(home, 'campaign.db'), files['Vessary/campaign.db']!);
  expect(await nameIn(home)).toBe('Vessary');
});

test.skipIf(process.platform === 'win32')(
  'a campaign and its copies can be read by their owner alone',
  async () => {
    const campaign = openTestCampaign('Vessary');
    const folders = [
      campaign.folder,
      await campaign.backup(),
      await campaign.copyBeside(testFolder()),
    ];
    for (const folder of folders) expect(statSync(folder).mode & 0o077, folder).toBe(0);
  },
);

/** Enough of a reader for what is written here. */
function unzip(zip: Buffer): Record<string, Buffer> {
  const files: Record<string, Buffer> = {};
  for (let at = zip.indexOf('PK\x01\x02'); at >= 0; at = zip.indexOf('PK\x01\x02', at + 1)) {
    const [method, size, nameLength] = [
      zip.readUInt16LE(at + 10),
      zip.readUInt32LE(at + 20),
      zip.readUInt16LE(at + 28),
    ];
    const local = zip.readUInt32LE(at + 42);
    const start = local + 30 + zip.readUInt16LE(local + 26) + zip.readUInt16LE(local + 28);
    const data = zip.subarray(start, start + size);
    files[zip.toString('utf8', at + 46, at + 46 + nameLength)] =
      method === 0 ? data : inflateRawSync(data);
  }
  return files;
}

test.skipIf(process.platform !== 'linux')(
  'a file of 40 GB without content, a pipe and a name that is no text keep no copy from being made',
  async () => {
    const campaign = openTestCampaign('Vessary');
    const told = vi.fn();
    campaign.tell = told;
    putFile(campaign, 'assets/maps/coast.png');
    const maps = join(campaign.folder, 'assets/maps');
    writeFileSync(join(maps, 'sea.png'), 'salt');
    truncateSync(join(maps, 'sea.png'), 400_000_000);
    execFileSync('mkfifo', [join(maps, 'pipe.png')]);
    writeFileSync(
      Buffer.concat([Buffer.from(`${maps}/K`), Buffer.from([0xfc]), Buffer.from('.png')]),
      '',
    );
    expect(campaign.assetFile('maps/pipe.png')).toBeNull();

    const backup = await campaign.backup();
    const copied = statSync(join(backup, 'assets/maps/sea.png'));
    expect(copied.size).toBe(400_000_000);
    expect(copied.blocks * 512).toBeLessThan(10_000_000);
    expect(readdirSync(join(backup, 'assets/maps')).sort()).toEqual(['coast.png', 'sea.png']);
    expect(told).toHaveBeenCalledWith(
      expect.stringMatching(/^“assets.maps.K.\.png” .*Rename the file/),
    );
    expect(statSync(await campaign.zip()).size).toBeLessThan(10_000_000);
  },
);

test('a copy that would fill the disk is not begun', async () => {
  const stats = { size: 1e18, blocks: 1e18 / 512 } as Stats;
  const files = [{ path: 'assets/maps/sea.png', stats }];
  await expect(refuseWithoutRoom(testFolder(), files)).rejects.toThrow(
    /^No copy was made: it takes 1000000000\.0 GB, and .* take “sea\.png” out/,
  );
});

test('a copy that fails leaves nothing behind', async () => {
  const campaign = openTestCampaign();
  await expect(campaign.copyTo(campaign.folder)).rejects.toThrow('There is already a folder named');
  await expect(campaign.copyTo(join(campaign.folder, 'copy'))).rejects.toThrow('can’t lie inside');
  const home = testFolder();
  writeFileSync(join(home, 'in the way'), '');
  const target = join(home, 'in the way', 'copy');
  await expect(campaign.copyTo(target)).rejects.toThrow(/^No copy was made/);
  expect(existsSync(`${target}.tmp`)).toBe(false);
});

test.each([
  { made: 'every day for 8 days', ages: [0, 1, 2, 3, 4, 5, 6, 7], kept: 8 },
  { made: 'twice a day for 7 days', ages: [0, 0.5, 1, 1.5, 2, 2.5, 3], kept: 7 },
  { made: 'every day until a month ago', ages: [0, 31, 32, 33, 34, 35, 36], kept: 7 },
  {
    made: 'before the clock was years ahead',
    ages: [0, 3000, 3001, 3002, 3003, 3004, 3005],
    kept: 7,
  },
  { made: 'while the clock was years ahead', ages: [-3000, 0, 1, 2, 3, 4, 5, 6], kept: 8 },
  { made: 'every day for 4 weeks', ages: Array.from({ length: 28 }, (_, day) => day), kept: 10 },
])('of backups made $made $kept stay', ({ ages, kept }) => {
  const now = new Date(2026, 5, 14, 20); // a Sunday
  const backups = ages.map((age) => ({ at: new Date(now.getTime() - age * 86_400_000) }));
  expect(backups.length - outdatedBackups(backups, now).length).toBe(kept);
});

test('a backup from the future is never the newest', async () => {
  const campaign = openTestCampaign();
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2094, 1, 1) });
  await campaign.backup();
  vi.useRealTimers();
  const backup = await campaign.backup();
  expect(newestBackup(campaign.folder)).toBe(backup);
  expect(campaign.backups().backups.map(({ name }) => name)).toEqual([
    basename(backup),
    '2094-02-01 00.00.00',
  ]);
});

test('day by day backups thin out to one a week, then one a month', () => {
  let backups: { at: Date }[] = [];
  for (let day = 0; day < 730; day++) {
    const now = new Date(2024, 0, 1 + day, 19);
    backups.push({ at: now });
    const outdated = outdatedBackups(backups, now);
    backups = backups.filter((backup) => !outdated.includes(backup));
  }
  const ages = backups.map(
    ({ at }) => (new Date(2025, 11, 30, 19).getTime() - at.getTime()) / 86_400_000,
  );
  const between = (from: number, to: number) =>
    ages.filter((age) => age >= from && age < to).length;
  expect(between(0, 7.5)).toBe(8);
  expect(between(7.5, 63.5)).toBeGreaterThanOrEqual(8);
  expect(between(7.5, 63.5)).toBeLessThanOrEqual(9);
  expect(between(63.5, 1000)).toBeGreaterThanOrEqual(21);
  expect(between(63.5, 1000)).toBeLessThanOrEqual(23);
});
