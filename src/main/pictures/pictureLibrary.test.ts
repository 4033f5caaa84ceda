import { rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Campaign } from '@main/campaign';
import { openTestCampaign, testFolder } from '@tests/campaign';
import { addCard } from '@tests/cards';
import sharp from 'sharp';
import { expect, test } from 'vitest';

async function picture(name: string): Promise<string> {
  const file = join(testFolder(), name);
  await sharp({ create: { width: 8, height: 4, channels: 3, background: 'red' } }).toFile(file);
  return file;
}
const shown = async (campaign: Campaign) =>
  (await campaign.pictures()).pictures.map(({ name, folder, own }) => ({ name, folder, own }));

test('a map’s picture that is renamed shows once, and as before when it is removed', async () => {
  const campaign = openTestCampaign();
  const battle = { gridCols: 20 };
  const map = await campaign.importMap(await picture('nave.png'), 'The Nave', battle);
  const asMap = [{ name: 'The Nave', folder: 'Battle maps', own: false }];
  expect(await shown(campaign)).toEqual(asMap);
  campaign.updatePicture(`map:${map.id}`, { name: 'Flooded' });
  expect(await shown(campaign)).toEqual([{ ...asMap[0], name: 'Flooded', own: true }]);
  const { pictures } = await campaign.pictures();
  expect(pictures[0]).toMatchObject({ ratio: 2, usedBy: { kind: 'map', id: map.id } });
  campaign.setLibraryPictureStatus(pictures[0]!.key.slice(4), 'defunct');
  expect(await shown(campaign)).toEqual(asMap);
  expect(campaign.maps()).toEqual([map]);
  expect(() => campaign.updatePicture('map:gone', {})).toThrow('That picture is gone');
});

test('a picture stays where it is when a second card gets it', async () => {
  const campaign = openTestCampaign();
  const attributes = { picture: 'pictures/mill.png' };
  const { id } = addCard(campaign, { type: 'LOCATION', name: 'The mill', attributes });
  const before = await shown(campaign);
  addCard(campaign, { type: 'NPC', name: 'Ada', attributes });
  campaign.log.run('', (write) => write.update('entity', id, { created_at: '2001' }));
  expect(await shown(campaign)).toEqual(before);
});

test('what is no picture is refused by name, and the others are added in one step', async () => {
  const campaign = openTestCampaign();
  const torn = join(testFolder(), 'torn.png');
  writeFileSync(torn, 'not a picture');
  const files = [await picture('a.png'), await picture('b.gif'), torn, await picture('c.jpg')];
  const { added, refused } = await campaign.addPictures(files, 'Ships');
  expect(added).toHaveLength(2);
  expect(refused).toEqual([
    'Pictures for the Library must be PNG, JPEG or WebP images (got .gif)',
    'torn.png can’t be read as a picture',
  ]);
  const [first] = campaign.rows('style_example');
  rmSync(join(campaign.folder, 'assets', first!.image_path));
  const { pictures, folders } = await campaign.pictures();
  expect(folders.at(-1)).toBe('Ships');
  expect(pictures.map(({ ratio }) => ratio)).toEqual([null, 2]);
  campaign.log.undo();
  expect(await shown(campaign)).toEqual([]);
});

test('a card takes a picture of the campaign where it lies, and nothing from outside', async () => {
  const campaign = openTestCampaign();
  const { id } = campaign.createEntity({ type: 'NPC', name: 'Mira', place: false });
  await campaign.addPictures([await picture('a.png')], 'Art');
  const { path } = (await campaign.pictures()).pictures[0]!;
  for (const outside of [
    '../campaign.db',
    '../../a.png',
    'styles/gone.png',
    path.replace('/', '\\'),
  ]) {
    await expect(campaign.setPicture(id, { path: outside })).rejects.toThrow(
      'not in this campaign',
    );
  }
  await campaign.setPicture(id, { path });
  expect(campaign.entityRow(id).attributes.picture).toBe(path);
  expect((await campaign.pictures()).pictures).toHaveLength(1);
});

test('two quick changes of a picture are both kept, also when the first one files it', () => {
  const campaign = openTestCampaign();
  const { id } = addCard(campaign, { attributes: { picture: 'pictures/Mira_1.png' } });
  campaign.updatePicture(`card:${id}`, { styleFor: { maps: true } });
  campaign.updatePicture(`card:${id}`, { styleFor: { portraits: true }, tags: { medium: 'ink' } });
  campaign.updatePicture(`card:${id}`, { tags: { light: 'a candle', medium: '' } });
  expect(campaign.rows('style_example')).toMatchObject([
    { style_for: ['portraits', 'maps'], tags: { light: 'a candle' } },
  ]);
  expect(campaign.styleExamples('battle')).toEqual([]);
});
