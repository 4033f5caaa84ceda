import {
  copyFileSync,
  cpSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  statSync,
  writeFileSync,
} from 'node:fs';
import { join } from 'node:path';
import type { Campaign } from '@main/campaign';
import { openErrorLog } from '@main/shell/errorLog';
import { beforeEach, expect, test, vi } from 'vitest';
import { openTestCampaign, testFolder } from '../../../tests/campaign';
import { addCard } from '../../../tests/cards';
import { openCampaign } from './openCampaign';

beforeEach(() => openErrorLog(testFolder()));

/** Longer than a page of the database, which SQLite reads past its memory. */
const LONG = 'A long story. '.repeat(1000);

/** A campaign with two cards, and a copy of its folder from when it had one. */
function copiedCampaign(): { campaign: Campaign; copy: string; told: string[] } {
  const campaign = openTestCampaign();
  addCard(campaign, { name: 'Mira' });
  campaign.save();
  const copy = join(testFolder(), 'copy');
  cpSync(campaign.folder, copy, { recursive: true });
  addCard(campaign, { name: 'Dunstan' });
  campaign.save();
  const told: string[] = [];
  campaign.tell = (sentence) => told.push(sentence);
  return { campaign, copy, told };
}

const WAYS = {
  'renamed over it': (folder, copy) => {
    copyFileSync(join(copy, 'campaign.db'), join(folder, 'campaign.db.part'));
    renameSync(join(folder, 'campaign.db.part'), join(folder, 'campaign.db'));
  },
  'written over it': (folder, copy) =>
    writeFileSync(join(folder, 'campaign.db'), readFileSync(join(copy, 'campaign.db'))),
  'in a folder that was deleted and put back': (folder, copy) => {
    rmSync(folder, { recursive: true });
    cpSync(copy, folder, { recursive: true });
  },
} satisfies Record<string, (folder: string, copy: string) => void>;

test.each(
  Object.entries(WAYS).flatMap(([way, replace]) =>
    [false, true].map((isSaved) => ({ way, replace, isSaved })),
  ),
)(
  'with another file $way no edit is lost (the last one saved: $isSaved)',
  async ({ replace, isSaved }) => {
    const { campaign, copy, told } = copiedCampaign();
    const { folder } = campaign;
    for (let edit = 1; edit <= 50; edit++) {
      addCard(campaign, { name: `Card ${edit}`, attributes: { bio: `${edit} ${LONG}` } });
      if (edit === 20 && isSaved) campaign.save();
      if (edit === 20 || edit === 50) replace(folder, copy);
    }
    await campaign.close();
    expect(told).toHaveLength(2);

    const again = openCampaign(folder);
    const cards = again.rows('entity', '1 ORDER BY rowid');
    expect(cards.map(({ name }) => name)).toEqual([
      'Mira',
      'Dunstan',
      ...Array.from({ length: 50 }, (_, index) => `Card ${index + 1}`),
    ]);
    expect(cards[21]!.attributes.bio).toBe(`20 ${LONG}`);
    await again.close();

    // The other file is still what it was, under the name that was told.
    const [, other] = /called “(.*)”/.exec(told[1]!)!;
    const inside = join(testFolder(), 'other');
    cpSync(copy, inside, { recursive: true });
    copyFileSync(join(folder, other!), join(inside, 'campaign.db'));
    const theirs = openCampaign(inside);
    expect(theirs.rows('entity').map(({ name }) => name)).toEqual(['Mira']);
    await theirs.close();
  },
);

test('a folder that is gone takes no edits until it is put back, from a copy too', () => {
  const { campaign, copy } = copiedCampaign();
  rmSync(campaign.folder, { recursive: true });
  expect(() => addCard(campaign, { name: 'Lost' })).toThrow(/^The campaign folder is gone/);
  cpSync(copy, campaign.folder, { recursive: true });
  addCard(campaign, { name: 'Hob' });
  expect(campaign.rows('entity').map(({ name }) => name)).toEqual(['Mira', 'Dunstan', 'Hob']);
});

test.each(Object.entries(WAYS))(
  'where nothing was edited, another file %s is what is shown next',
  async (_, replace) => {
    const { campaign, copy } = copiedCampaign();
    await campaign.close();
    const idle = openCampaign(campaign.folder);
    const names = () => idle.allRows('entity').map(({ name }) => name);
    expect(names()).toEqual(['Mira', 'Dunstan']);
    const told: string[] = [];
    idle.tell = (sentence) => told.push(sentence);
    replace(campaign.folder, copy);
    idle.keepFile();
    expect(names()).toEqual(['Mira']);
    addCard(idle, { name: 'Hob' });
    expect(names()).toEqual(['Mira', 'Hob']);
    expect(told).toEqual([expect.stringMatching(/you now see what the new file holds/)]);
    await idle.close();
  },
);

test('a file that is no campaign yet is looked at again; until then the open one is shown', async () => {
  const { campaign, copy } = copiedCampaign();
  const file = join(campaign.folder, 'campaign.db');
  await campaign.close();
  const idle = openCampaign(campaign.folder);
  const names = () => idle.rows('entity').map(({ name }) => name);
  writeFileSync(file, readFileSync(file).fill(7));
  idle.keepFile();
  expect(names()).toEqual(['Mira', 'Dunstan']);

  vi.useFakeTimers({ toFake: ['Date'] });
  for (const part of [0.5, 1]) {
    vi.advanceTimersByTime(10_000);
    const whole = readFileSync(join(copy, 'campaign.db'));
    writeFileSync(file, whole.subarray(0, whole.length * part));
    idle.keepFile();
  }
  vi.useRealTimers();
  expect(names()).toEqual(['Mira']);
  await idle.close();
});

test('where nothing was edited, the file that was put there stays', async () => {
  const { campaign, copy, told } = copiedCampaign();
  await campaign.close();
  const idle = openCampaign(campaign.folder);
  WAYS['written over it'](campaign.folder, copy);
  await idle.close();
  expect(told).toEqual([]);
  const [file, theirs] = [campaign.folder, copy].map((at) => readFileSync(join(at, 'campaign.db')));
  expect(file!.equals(theirs!)).toBe(true);
});

test('a second after an edit all of it is in the file, so a backup put back after a crash opens as it was', async () => {
  const { campaign, copy, told } = copiedCampaign();
  const wal = join(campaign.folder, 'campaign.db-wal');
  addCard(campaign, { name: 'Wenna' });
  expect(statSync(wal).size).toBeGreaterThan(0);
  await expect.poll(() => statSync(wal).size).toBe(0);
  addCard(campaign, { name: 'Hob' });
  const names = readdirSync(campaign.folder).filter((name) => name.includes('replaced'));
  expect([...told, ...names]).toEqual([]);

  await expect.poll(() => statSync(wal).size).toBe(0);
  const crashed = join(testFolder(), 'crashed');
  cpSync(campaign.folder, crashed, { recursive: true });
  copyFileSync(join(copy, 'campaign.db'), join(crashed, 'campaign.db'));
  const backup = openCampaign(crashed);
  expect(backup.rows('entity').map(({ name }) => name)).toEqual(['Mira']);
  await backup.close();
});
