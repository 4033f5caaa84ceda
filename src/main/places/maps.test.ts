import path from 'node:path';
import { openTestCampaign, testFolder } from '@tests/campaign';
import { addCard, link } from '@tests/cards';
import sharp from 'sharp';
import { expect, test } from 'vitest';

async function picture(name: string, width: number, height: number): Promise<string> {
  const file = path.join(testFolder(), name);
  await sharp({ create: { width, height, channels: 3, background: '#345' } })
    .png()
    .toFile(file);
  return file;
}

test('the first world map becomes the desk map and lies behind the cards', async () => {
  const campaign = openTestCampaign();
  const activate = false;
  const battle = { gridCols: 20 };
  const cellar = await campaign.importMap(await picture('Cellar.PNG', 1000, 700), null, battle);
  expect(campaign.log.state().undoLabel).toBe('Imported battle map Cellar');
  expect(cellar).toMatchObject({ name: 'Cellar', kind: 'battle', gridRows: 14 });
  expect(campaign.setting('active_map_id')).toBeUndefined();

  const coast = await campaign.importMap(await picture('c.png', 100, 50), 'Coast', null, {
    activate,
  });
  const north = await campaign.importMap(await picture('n.png', 100, 50), 'North', null, {
    activate,
  });
  expect(campaign.setting('active_map_id')).toBe(coast.id);
  const [item, ...others] = campaign.boardView(campaign.globalBoard().id).items;
  expect(item).toMatchObject({ x: 0, y: 0, w: 1200, h: 600, content: { mapId: coast.id } });
  expect(others).toEqual([]);
  expect(campaign.maps().map(({ id }) => id)).toEqual([cellar.id, coast.id, north.id]);
  await expect(campaign.importMap('/nowhere/notes.txt')).rejects.toThrow(
    'Maps must be PNG, JPEG, WebP or GIF images (got .txt)',
  );
});

test('a new picture of another size keeps everything on the map where it was', async () => {
  const campaign = openTestCampaign();
  const { id: mapId } = await campaign.importMap(await picture('Coast.png', 300, 200));
  const regionId = campaign.createRegion({
    mapId,
    newName: 'Saltmere',
    polygon: [
      [10, 10],
      [100, 10],
      [100, 33],
    ],
  });
  campaign.moveParty({ mapId, x: 30, y: 20, minutes: 0 });
  campaign.moveParty({ mapId, x: 60, y: 20, minutes: 60, path: [[45, 40]] });
  const groupId = campaign.addGroup({ mapId, name: 'Caravan', x: 15, y: 10 });
  const boardId = campaign.globalBoard().id;
  const place = { id: 'by file', board_id: boardId, x: 0, y: 0, w: 300, h: 200 };
  const content = { image: campaign.mapRow(mapId).image_path };
  campaign.log.run('Put the map on the board as older versions did', (write) =>
    write.insert('board_item', { ...place, kind: 'image', content }),
  );
  const renewed = await campaign.replaceMapImage(mapId, await picture('Larger.png', 400, 400));

  expect(campaign.log.state().undoLabel).toBe('New picture for the map Coast');
  expect(renewed).toMatchObject({ width: 400, height: 400 });
  expect(campaign.regionRow(regionId).polygon).toEqual([
    [13.3, 20],
    [133.3, 20],
    [133.3, 66],
  ]);
  const road = () => campaign.partyNow()!.road!.path;
  expect(road()).toEqual([
    [40, 40],
    [60, 80],
    [80, 40],
  ]);
  expect(campaign.groupAt(groupId)).toMatchObject({ x: 20, y: 20 });
  const image = campaign.mapRow(mapId).image_path;
  expect(renewed.url).toContain(image);
  const shown = campaign.rows('board_item', "kind = 'image'");
  expect(shown).toMatchObject([{ content: { image } }, { content: { image } }]);

  campaign.log.undo();
  expect(campaign.regionRow(regionId).polygon[0]).toEqual([10, 10]);
  expect(road()[1]).toEqual([45, 40]);
});

test.each([
  ['inside both', [50, 60], [50, 60]],
  ['outside the smaller picture', [50, 150], [null, null]],
  ['right of the smaller picture', [250, 60], [null, null]],
  ['below the picture', [50, 210], [50, 110]],
])('a scale key %s, when the map gets a smaller picture', async (_, [x, y], expected) => {
  const campaign = openTestCampaign();
  const { id } = await campaign.importMap(await picture('Coast.png', 300, 200));
  campaign.setMapScaleKey(id, { x, y });
  const map = await campaign.replaceMapImage(id, await picture('Small.png', 200, 100));
  expect([map.scaleKeyX, map.scaleKeyY]).toEqual(expected);
});

test('a region shows who and what is in its place', async () => {
  const campaign = openTestCampaign();
  const { id: mapId } = await campaign.importMap(await picture('Coast.png', 300, 200));
  const [region] = campaign.addRegions(
    mapId,
    [
      {
        name: 'Saltmere',
        kind: 'town',
        biome: 'coast',
        polygon: [
          [0, 0],
          [50, 0],
          [50, 50],
        ],
        parent: 5,
        summary: '',
      },
    ],
    'Added 1 region',
  );
  const { location_id: id } = campaign.regionRow(region!);
  const town = campaign.entityView(id);
  const inn = addCard(campaign, { type: 'BUILDING', name: 'The Anchor' });
  link(campaign, inn, town, 'LOCATED_AT');
  link(campaign, inn, addCard(campaign), 'KNOWS');
  const location = ' SALTMERE';
  addCard(campaign, { type: 'ENCOUNTER', name: 'Ambush', attributes: { location } });
  addCard(campaign, { name: 'Dunstan', status: 'stashed', attributes: { location } });

  expect(campaign.mapScreen(mapId).regions).toMatchObject([
    {
      name: 'Saltmere',
      kind: 'town',
      parentLocationId: null,
      buildings: ['The Anchor'],
      occupants: ['Ambush', 'Mira'],
      occupantTypes: ['ENCOUNTER', 'NPC'],
    },
  ]);
  expect(() => campaign.updateRegion(region!, { parentLocationId: id })).toThrow(
    'A region cannot be inside itself',
  );
  campaign.linkRegionTables('sea-fog', [id], 'Sea fog');
  expect(campaign.tablePlaces()).toMatchObject([{ table: 'sea-fog', linked: true }]);
  campaign.linkRegionTables('sea-fog', [], 'Sea fog');
  expect(campaign.tablePlaces()).toMatchObject([{ table: 'enc-city', linked: false }]);

  campaign.setEntityStatus(id, 'defunct');
  expect(campaign.mapScreen(mapId).regions).toEqual([]);
});
