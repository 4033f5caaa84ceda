import { randomUUID } from 'node:crypto';
import path from 'node:path';
import type { Campaign } from '@main/campaign';
import { copyPicture } from '@main/pictures/pictureFiles';
import type { TableRows } from '@main/store/tables';
import type { Writer } from '@main/store/writer';
import type { RowStatus } from '@shared/basics/schemas';
import { LENGTH_UNITS } from '@shared/basics/units';
import type { MapFor } from '@shared/places/mapFor';
import { type MapInfo, rowsFor } from '@shared/places/maps';
import type { MapGrid, ScaleBar, ScaleKeyPatch } from '@shared/places/requests';
import { ASSET_URL_PREFIX } from '@shared/store/assets';

type MapRow = TableRows['map'];

export const mapOperations = {
  /** The maps that aren't in History, in the order in which they were added. */
  maps(this: Campaign): MapInfo[] {
    return this.rows('map', "status = 'active' ORDER BY rowid").map(toMapView);
  },

  /**
   * Makes a map from a picture file. The first world map becomes the desk's map; a later one does
   * unless `activate` is false. A world map goes behind the board's cards when none is there yet.
   */
  async importMap(
    this: Campaign,
    sourceFile: string,
    name?: string | null,
    battle?: { gridCols: number; gridShown?: boolean; whom?: MapFor } | null,
    { activate = true }: { activate?: boolean } = {},
  ): Promise<MapInfo> {
    const { image, size } = await copyPicture(this.folder, sourceFile, 'maps', 'Maps');
    const id = randomUUID();
    const mapName = name?.trim() || path.parse(sourceFile).name;
    const label = `Imported ${battle ? 'battle map' : 'map'} ${mapName}`;
    this.log.run(label, (write) => {
      const isFirst = !this.maps().some(({ kind }) => kind === 'world');
      write.insert('map', {
        id,
        name: mapName,
        image_path: image,
        width: size?.width,
        height: size?.height,
        ...(battle && {
          kind: 'battle',
          grid_cols: battle.gridCols,
          grid_shown: battle.gridShown ?? false,
        }),
      });
      if (battle?.whom) this.giveBattleMap(battle.whom, id);
      if (battle) return;
      if (activate || isFirst) this.setSetting('active_map_id', id, label);
      this.worldMapOnBoard(write, this.mapRow(id));
    });
    return toMapView(this.mapRow(id));
  },

  /** Gives a map a new picture; everything on it keeps its place, whatever the new size. */
  async replaceMapImage(this: Campaign, mapId: string, sourceFile: string): Promise<MapInfo> {
    this.mapRow(mapId);
    const { image, size } = await copyPicture(this.folder, sourceFile, 'maps', 'Maps');
    // Read now: the map may have been given another picture while this one was copied.
    const map = this.mapRow(mapId);
    this.log.run(`New picture for the map ${map.name}`, (write) => {
      write.update('map', mapId, { image_path: image, ...size, ...(size && keyOn(map, size)) });
      showOnBoards(this, write, map, image);
      const across = size && map.width ? size.width / map.width : 1;
      const down = size && map.height ? size.height / map.height : 1;
      if (across !== 1 || down !== 1) stretch(this, write, mapId, across, down);
    });
    return toMapView(this.mapRow(mapId));
  },

  renameMap(this: Campaign, mapId: string, name: string): void {
    const map = this.mapRow(mapId);
    changeMap(this, mapId, { name }, `Renamed map ${map.name} to ${name}`);
  },

  setMapStatus(this: Campaign, mapId: string, status: RowStatus): void {
    const { name } = this.mapRow(mapId);
    const label = status === 'defunct' ? `Moved map ${name} to History` : `Restored map ${name}`;
    const party = this.partyNow();
    this.log.run(label, (write) => {
      write.update('map', mapId, { status });
      // The party is where it was, and can be said to be elsewhere.
      if (party?.mapId === mapId) this.setSetting('party_location_id', party.locationId, label);
    });
  },

  /** Without a width the map has no scale. */
  setMapScale(
    this: Campaign,
    mapId: string,
    widthKm: number | null,
    travelKmh?: number,
    bar?: ScaleBar,
    grid?: MapGrid,
  ): void {
    const { name } = this.mapRow(mapId);
    const scale = {
      width_km: widthKm,
      travel_kmh: travelKmh,
      scale_len: bar?.len,
      scale_unit: bar?.unit,
      ...(grid && { grid_cols: grid.cols, grid_hex: grid.hex, grid_shown: grid.shown }),
    };
    const what = grid ? 'scale and grid' : 'scale';
    changeMap(this, mapId, scale, `Set the ${what} of ${name}`);
  },

  setMapScaleKey(this: Campaign, mapId: string, { shown, x, y }: ScaleKeyPatch): void {
    const { name } = this.mapRow(mapId);
    const verb = shown === undefined ? 'Moved' : shownVerb(shown);
    const key = { scale_key: shown, scale_key_x: x, scale_key_y: y };
    changeMap(this, mapId, key, `${verb} the scale key on ${name}`);
  },

  setMapGridShown(this: Campaign, mapId: string, shown: boolean): void {
    const { name } = this.mapRow(mapId);
    changeMap(this, mapId, { grid_shown: shown }, `${shownVerb(shown)} the grid on ${name}`);
  },
};

function shownVerb(shown: boolean): string {
  return shown ? 'Showed' : 'Hid';
}

export function toMapView(map: MapRow): MapInfo {
  const { width, height, grid_cols: gridCols } = map;
  return {
    id: map.id,
    name: map.name,
    url: `${ASSET_URL_PREFIX}${map.image_path}`,
    width,
    height,
    widthKm: map.width_km,
    travelKmh: map.travel_kmh,
    scaleLen: map.scale_len,
    scaleUnit: LENGTH_UNITS.find((unit) => unit === map.scale_unit) ?? null,
    scaleKey: map.scale_key,
    scaleKeyX: map.scale_key_x,
    scaleKeyY: map.scale_key_y,
    kind: map.kind === 'battle' ? 'battle' : 'world',
    gridCols,
    gridRows: gridCols && width && height ? rowsFor(gridCols, width, height) : null,
    gridShown: map.grid_shown,
    gridHex: map.grid_hex,
    source: map.source,
    prompt: map.prompt,
  };
}

/** Boards that show the map show its new picture too. Some name only the file, not the map. */
function showOnBoards(campaign: Campaign, write: Writer, map: MapRow, image: string): void {
  for (const { id, content } of campaign.rows('board_item', "kind = 'image'")) {
    if (content?.mapId !== map.id && content?.image !== map.image_path) continue;
    write.update('board_item', id, { content: { ...content, image } });
  }
}

/**
 * Where the scale key is on a picture of another size: one that would lie outside goes back to its usual
 * place, and one that was dragged below the picture stays below it.
 */
function keyOn(map: MapRow, size: { width: number; height: number }): Partial<MapRow> {
  const { scale_key_x: x, scale_key_y: y, height } = map;
  if (x === null || y === null || !height) return {};
  const isBelow = y >= height;
  if (x >= size.width || (!isBelow && y >= size.height))
    return { scale_key_x: null, scale_key_y: null };
  return isBelow ? { scale_key_y: y - height + size.height } : {};
}

type Points = [x: number, y: number][];

/** Moves everything that lies on a map, in History too, to where it is on a picture of another size. */
function stretch(
  campaign: Campaign,
  write: Writer,
  mapId: string,
  across: number,
  down: number,
): void {
  const stretched = ({ x, y }: { x: number; y: number }) => ({ x: x * across, y: y * down });
  for (const { id, polygon } of campaign.rows('region_shape', 'map_id = ?', mapId)) {
    const outline: Points = polygon.map(([x, y]) => [tenths(x * across), tenths(y * down)]);
    write.update('region_shape', id, { polygon: outline });
  }
  for (const { id, x, y, path: road } of campaign.rows('party_position', 'map_id = ?', mapId)) {
    const points: Points | undefined = road?.map(([px, py]) => [px * across, py * down]);
    write.update('party_position', id, { ...stretched({ x, y }), path: points });
  }
  for (const leg of campaign.rows('travel_leg', 'map_id = ?', mapId)) {
    write.update('travel_leg', leg.id, stretched(leg));
  }
}

function tenths(value: number): number {
  return Math.round(value * 10) / 10;
}

function changeMap(campaign: Campaign, mapId: string, patch: Partial<MapRow>, label: string): void {
  campaign.log.run(label, (write) => {
    write.update('map', mapId, patch);
  });
}
