import {
  copyFileSync,
  cpSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  statSync,
  truncateSync,
  writeFileSync,
} from 'node:fs';
import { join } from 'node:path';
import { openErrorLog } from '@main/basics/errorLog';
import type { Campaign } from '@main/campaign';
import { openCampaign } from '@main/shell/openCampaign';
import { openTestCampaign, testFolder } from '@tests/campaign';
import { addCard } from '@tests/cards';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { migrations } from './migrations';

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

test.each(['while it is opened', 'in answer to our own'])(
  'a file that is put there three times %s costs no edit',
  async (when) => {
    const { campaign, copy } = copiedCampaign();
    if (when === 'while it is opened') await campaign.close();
    // An upgrade runs in the middle of an opening: after the file was opened, before it is in use.
    let times = 3;
    const migrate = () => void (times-- > 0 && WAYS['renamed over it'](campaign.folder, copy));
    migrations.push({ name: 'sync', migrate });
    onTestFinished(() => void migrations.pop());

    const edited = when === 'while it is opened' ? openCampaign(campaign.folder) : campaign;
    if (edited === campaign) WAYS['renamed over it'](campaign.folder, copy);
    addCard(edited, { name: 'Hob' });
    edited.save();
    expect(times).toBeLessThan(0);
    const names = edited.rows('entity').map(({ name }) => name);
    expect(names).toEqual(edited === campaign ? ['Mira', 'Dunstan', 'Hob'] : ['Mira', 'Hob']);
    await edited.close();
    const again = openCampaign(campaign.folder);
    expect(again.rows('entity').map(({ name }) => name)).toEqual(names);
    await again.close();
  },
);

test.each([
  { whose: 'an older file', put: (copy: string) => copy },
  {
    whose: 'the file of another computer',
    put: async (copy: string) => {
      const elsewhere = openCampaign(copy);
      for (let card = 0; card < 30; card++) addCard(elsewhere, { attributes: { bio: LONG } });
      await elsewhere.close();
      return copy;
    },
  },
])('after a crash $whose opens as it is, beside edits that were never its own', async ({ put }) => {
  const { campaign, copy } = copiedCampaign();
  addCard(campaign, { name: 'Hob', attributes: { bio: LONG } });
  const crashed = join(testFolder(), 'crashed');
  cpSync(campaign.folder, crashed, { recursive: true });
  const theirs = readFileSync(join(await put(copy), 'campaign.db'));
  writeFileSync(join(crashed, 'campaign.db'), theirs);

  const opened = openCampaign(crashed);
  const [, aside] = /now called “(.*)”/.exec(opened.warning!)!;
  expect(statSync(join(crashed, aside!)).size).toBeGreaterThan(0);
  expect(opened.rows('entity')[0]!.name).toBe('Mira');
  expect(opened.rows('entity').some(({ name }) => name === 'Dunstan' || name === 'Hob')).toBe(
    false,
  );
  await opened.close();
});

test.each([
  { there: 'its own file, cut', told: 0, put: (file: string) => truncateSync(file, 20_000) },
  { there: 'no file', told: 0, put: (file: string) => rmSync(file) },
  {
    there: 'the file of another computer',
    told: 1,
    put: (file: string, copy: string) => copyFileSync(join(copy, 'campaign.db'), file),
  },
])('killed while it wrote its file anew over $there: what was answered opens', async (place) => {
  const { campaign, copy } = copiedCampaign();
  const file = join(campaign.folder, 'campaign.db');
  await campaign.close();
  const whole = readFileSync(file);
  place.put(file, copy);
  writeFileSync(`${file}.tmp`, whole);

  const again = openCampaign(campaign.folder);
  expect(again.rows('entity').map(({ name }) => name)).toEqual(['Mira', 'Dunstan']);
  const [, other] = /called “(.*?)”/.exec(again.warning ?? '') ?? [];
  const left = readdirSync(campaign.folder).filter((name) => /replaced|tmp/.test(name));
  expect(left).toEqual(place.told ? [other] : []);
  await again.close();
});

const HARM: Record<string, (file: string, old: Buffer[]) => void> = {
  'a shortened -wal': (file) => truncateSync(`${file}-wal`, 5000),
  'an overwritten page': (file) => writeFileSync(file, readFileSync(file).fill(7, 8192, 12_288)),
  'both files as they were before': (file, [db, wal]) => {
    writeFileSync(file, db!);
    writeFileSync(`${file}-wal`, wal!);
  },
};

test.each(
  Object.entries(HARM).flatMap(([what, harm]) =>
    ['an edit', 'a save', 'the end'].map((next) => ({ what, harm, next })),
  ),
)('$what under an open campaign, then $next: nothing is lost', async ({ harm, next }) => {
  const { campaign } = copiedCampaign();
  const file = join(campaign.folder, 'campaign.db');
  addCard(campaign, { name: 'Hob', attributes: { bio: LONG } });
  const old = [file, `${file}-wal`].map((path) => readFileSync(path));
  addCard(campaign, { name: 'Wenna', attributes: { bio: LONG } });
  harm(file, old);
  if (next === 'an edit') addCard(campaign, { name: 'Pell' });
  if (next === 'a save') campaign.save();
  const names = campaign.rows('entity').map(({ name }) => name);
  await campaign.close();
  const again = openCampaign(campaign.folder);
  expect(again.rows('entity').map(({ name }) => name)).toEqual(names);
  expect(names.slice(0, 4)).toEqual(['Mira', 'Dunstan', 'Hob', 'Wenna']);
  await again.close();
});

test('a page that is overwritten while nothing is edited is written anew at the end', async () => {
  const { campaign } = copiedCampaign();
  await campaign.close();
  const idle = openCampaign(campaign.folder);
  HARM['an overwritten page']!(join(campaign.folder, 'campaign.db'), []);
  await idle.close();
  const again = openCampaign(campaign.folder);
  expect(again.rows('entity').map(({ name }) => name)).toEqual(['Mira', 'Dunstan']);
  await again.close();
});
