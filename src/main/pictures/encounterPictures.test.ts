import { existsSync, readdirSync, readFileSync, symlinkSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { setTimeout } from 'node:timers/promises';
import type { Campaign } from '@main/campaign';
import { openTestCampaign, testFolder } from '@tests/campaign';
import { expect, test } from 'vitest';

/** Files that hold their own names, outside the campaign. */
function filesElsewhere(...names: string[]): string[] {
  const folder = testFolder();
  return names.map((name) => {
    writeFileSync(join(folder, name), name);
    return join(folder, name);
  });
}

const plan = (campaign: Campaign, name: string) => campaign.createEncounter(name, null);
const folderOf = async (campaign: Campaign, id: string) =>
  (await campaign.encounterPictures(id)).folder;

test('encounters of one name have folders of their own, under names that every system takes', async () => {
  const campaign = openTestCampaign();
  const names = ['Ambush', 'Ambush', 'What? / Why.', 'CON', `${'x'.repeat(79)}. `];
  for (const name of names) {
    await campaign.addEncounterPictures(plan(campaign, name), filesElsewhere('map.png'));
  }
  expect(readdirSync(join(campaign.folder, 'assets/encounters')).sort()).toEqual(
    ['Ambush', 'Ambush 2', 'Encounter', 'What Why', 'x'.repeat(79)].sort(),
  );
});

test('pictures are still there after undo, and those of a deleted encounter are nobody else’s', async () => {
  const campaign = openTestCampaign();
  const id = plan(campaign, 'Ambush');
  await campaign.addEncounterPictures(id, filesElsewhere('map.png'));
  campaign.log.undo();
  await campaign.addEncounterPictures(id, filesElsewhere('inn.png'));
  const files = async (of: string) =>
    (await campaign.encounterPictures(of)).files.map(({ name }) => name);
  expect(await files(id)).toEqual(['inn.png', 'map.png']);

  campaign.setEntityStatus(id, 'defunct');
  campaign.forgetRemoved([{ kind: 'entity', id }]);
  await setTimeout(20);
  expect(await files(plan(campaign, 'Ambush'))).toEqual([]);
});

test('no file is written over or lost, whatever comes in under its name', async () => {
  const campaign = openTestCampaign();
  const id = plan(campaign, 'Ambush');
  await campaign.addEncounterPictures(
    id,
    filesElsewhere('map.png', 'map.jpg', 'map.JFIF', 'a.pdf'),
  );
  const folder = await folderOf(campaign, id);
  expect((await campaign.encounterPictures(id)).files).toMatchObject([
    { name: 'a.pdf', picture: false },
    { name: 'map 2.jpg', picture: true },
    { name: 'map.jpg' },
    { name: 'map.png' },
  ]);

  const [next] = filesElsewhere('new.jpg');
  await campaign.replaceEncounterPicture(id, 'map.png', next!);
  expect(readFileSync(join(folder, 'map.jpg'), 'utf8')).toBe('new.jpg');
  expect(readdirSync(join(folder, 'Removed')).sort()).toEqual(['map.jpg', 'map.png']);
  await campaign.removeEncounterPicture(id, 'map.jpg');
  expect(readFileSync(join(folder, 'Removed/map 2.jpg'), 'utf8')).toBe('new.jpg');
  expect((await campaign.encounterPictures(id)).removed).toBe(3);
  await expect(campaign.removeEncounterPicture(id, 'map.jpg')).rejects.toThrow('not in the folder');

  await expect(campaign.replaceEncounterPicture(id, 'a.pdf', '/gone.png')).rejects.toThrow();
  expect(readdirSync(folder).sort()).toEqual(['Removed', 'a.pdf', 'map 2.jpg']);
});

test('only pictures and PDFs of the folder itself can be read', async () => {
  const campaign = openTestCampaign();
  const id = plan(campaign, 'Ambush');
  await campaign.addEncounterPictures(id, filesElsewhere('map.png'));
  const folder = await folderOf(campaign, id);
  writeFileSync(join(folder, 'notes.txt'), '');
  symlinkSync(filesElsewhere('secret.png')[0]!, join(folder, 'link.png'));
  expect(campaign.encounterFile(id, 'map.png')).toBe(join(folder, 'map.png'));
  for (const name of ['', '..', 'notes.txt', 'link.png', '../Ambush/map.png', 'gone.png']) {
    expect(campaign.encounterFile(id, name)).toBeNull();
  }
  campaign.updateEntity(id, { attributes: { folder: '../..' } });
  expect(await folderOf(campaign, id)).toBe(join(campaign.folder, 'assets/encounters/Ambush'));
});

test('a folder outside the campaign is only named, and nothing there is listed or moved', async () => {
  const campaign = openTestCampaign();
  const id = plan(campaign, 'Ambush');
  const [photo] = filesElsewhere('holiday.png');
  const elsewhere = dirname(photo!);
  for (const folder of [elsewhere, '\\\\server\\share', 'C:\\Users', 'C:', '//server/share']) {
    campaign.updateEntity(id, { attributes: { folder } });
    expect(await campaign.encounterPictures(id)).toMatchObject({ folder, own: true, files: [] });
    expect(campaign.encounterFile(id, 'holiday.png')).toBeNull();
  }
  symlinkSync(elsewhere, join(campaign.folder, 'assets/linked'));
  campaign.updateEntity(id, { attributes: { folder: 'linked' } });
  expect((await campaign.encounterPictures(id)).files).toEqual([]);
  await expect(campaign.removeEncounterPicture(id, 'holiday.png')).rejects.toThrow();
  expect(readdirSync(elsewhere)).toEqual(['holiday.png']);

  campaign.updateEntity(id, { attributes: { folder: elsewhere } });
  expect(await campaign.copyFolderIntoEncounter(id, elsewhere)).toBe(1);
  expect(await campaign.encounterPictures(id)).toMatchObject({
    folder: join(campaign.folder, 'assets/encounters/Ambush'),
    own: false,
    files: [{ name: 'holiday.png' }],
  });
  expect(existsSync(photo!)).toBe(true);
});
