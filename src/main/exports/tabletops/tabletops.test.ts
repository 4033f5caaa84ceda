import { mkdirSync, readdirSync, readFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import type { Campaign } from '@main/campaign';
import { unseenJob } from '@main/jobs/job';
import type { PageRenderer } from '@main/shell/rendering';
import type { TabletopWish } from '@shared/exports/tabletops';
import { StatBlock } from '@shared/store/statBlock';
import { openTestCampaign, testFolder } from '@tests/campaign';
import { addCard } from '@tests/cards';
import sharp from 'sharp';
import { expect, test } from 'vitest';
import { foundryActor } from './foundry';
import { writeTabletop } from './tabletopFolder';

const ALL = { maps: true, sheets: true, handouts: true };

async function aPicture(width: number, height: number): Promise<string> {
  const file = join(testFolder(), 'Cave #1.png');
  await sharp({ create: { width, height, channels: 3, background: '#345' } }).toFile(file);
  return file;
}

async function openCaves(): Promise<Campaign> {
  const campaign = openTestCampaign('Caves');
  await campaign.importMap(await aPicture(1536, 1024), 'Cave #', { gridCols: 40 });
  const assets = join(campaign.folder, 'assets/pictures');
  mkdirSync(assets, { recursive: true });
  await sharp(await aPicture(10, 10)).toFile(join(assets, 'face.png'));
  addCard(campaign, { name: 'Cave #', attributes: { picture: 'pictures/face.png' } });
  addCard(campaign, { type: 'HANDOUT', name: 'Letter', attributes: { text: 'Burn <this>.' } });
  return campaign;
}

async function write(
  campaign: Campaign,
  wish: Partial<TabletopWish> & Pick<TabletopWish, 'target'>,
) {
  const drawn = async () => Buffer.from('page');
  const renderer = { renderPdf: drawn, renderJpg: drawn } as unknown as PageRenderer;
  const exportsFolder = join(campaign.folder, 'exports');
  mkdirSync(exportsFolder, { recursive: true });
  const printing = { campaign, renderer, job: unseenJob() };
  const made = await writeTabletop(printing, exportsFolder, { ...ALL, ...wish });
  const files = readdirSync(made.folder, { recursive: true, encoding: 'utf8' });
  return { ...made, files: files.filter((file) => /\.\w+$/.test(file)).sort() };
}

test('Foundry: each picture has its own name, each file finds its own, and the grid fits the map', async () => {
  const campaign = await openCaves();
  const { folder, count, files } = await write(campaign, { target: 'foundry' });
  expect(count).toBe(3);
  expect(files).toEqual([
    'README.txt',
    'actors/Cave # actor.json',
    'journal/Letter journal.json',
    'pictures/Cave # 2.png',
    'pictures/Cave #.png',
    'scenes/Cave #.json',
  ]);
  const read = (file: string) => JSON.parse(readFileSync(join(folder, file), 'utf8'));
  expect(read('scenes/Cave #.json')).toMatchObject({
    width: 2000,
    height: 1333,
    background: { src: 'corvane/pictures/Cave%20%23.png' },
    grid: { type: 1, size: 50 },
  });
  expect(read('actors/Cave # actor.json').img).toBe('corvane/pictures/Cave%20%23%202.png');
  expect(read('journal/Letter journal.json').pages[0].text.content).toBe(
    '<p>Burn &lt;this&gt;.</p>',
  );

  const names = [basename(folder)];
  for (let time = 0; time < 2; time++) {
    names.push(basename((await write(campaign, { target: 'foundry' })).folder));
  }
  expect(names.map((name) => name.replace(/^Foundry Caves \d{4}-\d\d-\d\d/, ''))).toEqual([
    '',
    ' (2)',
    ' (3)',
  ]);
});

test('Owlbear: two maps of one name are two files, which tell their grid', async () => {
  const campaign = await openCaves();
  await campaign.importMap(await aPicture(20, 20), 'Cave #', { gridCols: 40 });
  const { files } = await write(campaign, { target: 'owlbear' });
  const grid = campaign.maps().map(({ gridRows }) => gridRows);
  expect(files).toEqual(
    [
      'README.txt',
      'handouts/Letter.jpg',
      `maps/Cave #${grid[0] ? ` (40x${grid[0]} grid)` : ''}.png`,
      `maps/Cave # 2${grid[1] ? ` (40x${grid[1]} grid)` : ''}.png`,
      'sheets/Sheets.pdf',
      'tokens/Cave #.png',
    ].sort(),
  );
  const few = await write(campaign, { target: 'owlbear', maps: false, sheets: false });
  expect(few).toMatchObject({ count: 1, files: ['README.txt', 'handouts/Letter.jpg'] });
});

test.each([
  { creatureType: 'Undead', type: { value: 'undead' } },
  { creatureType: 'Humanoid (elf)', type: { value: 'humanoid', subtype: 'elf' } },
  { creatureType: 'swarm of bats', type: { value: 'custom', custom: 'swarm of bats' } },
])('Foundry knows a $creatureType', ({ creatureType, type }) => {
  const campaign = openTestCampaign();
  const statblock = StatBlock.parse({
    creatureType,
    ac: '15 (natural armor)',
    hp: '20',
    cr: '1/4',
    dex: 15,
    cha: 6,
  });
  const card = addCard(campaign, { type: 'PC', attributes: { statblock, current_hp: 12 } });
  const bite = { name: 'Bite', kind: 'ACTION', description: 'Melee Attack Roll: +5' } as const;
  const views = [campaign.addAbility(card.id, bite)];
  const { system, items } = foundryActor(card, views, undefined);
  expect(system.details).toMatchObject({ type, cr: 0.25 });
  const scores = { str: { value: 10 }, dex: { value: 15 }, cha: { value: 6 } };
  expect(system.abilities).toMatchObject(scores);
  expect(system.attributes).toMatchObject({ ac: { flat: 15 }, hp: { value: 12, max: 20 } });
  expect(items.map(({ type }) => type)).toEqual(['weapon']);
});
