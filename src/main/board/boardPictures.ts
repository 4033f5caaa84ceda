import { randomUUID } from 'node:crypto';
import path from 'node:path';
import type { Campaign } from '@main/campaign';
import { copyPicture } from '@main/pictures/pictureFiles';
import type { TableRows } from '@main/store/tables';
import type { Writer } from '@main/store/writer';
import type { Position } from '@shared/basics/schemas';
import type { ImagePatch } from '@shared/board/boardItemRequests';
import { type ImageContent, type ItemView, PICTURE_SIZE } from '@shared/board/boards';
import { besideAll } from '@shared/board/freeSpot';
import type { Polygon } from '@shared/places/polygon';
import { type MapPicture, regionOnBoard } from '@shared/places/regionOnBoard';
import { toItemView } from './boardView';

const PICTURES = Symbol('pictures');

/** A map as far as the board shows it. */
interface ShownMap {
  id: string;
  image_path: string;
  name: string;
  width: number | null;
  height: number | null;
}

interface MapPlace {
  locationId: string;
  name: string;
  polygon: Polygon;
}

export const boardPictureOperations = {
  /** Puts a map, or a copy of a picture file, under the cards. */
  async addBoardImage(
    this: Campaign,
    boardId: string,
    from: { mapId: string } | { file: string },
    { x, y }: Position,
  ): Promise<ItemView> {
    this.boardRow(boardId);
    const picture =
      'mapId' in from ? mapPicture(this.mapRow(from.mapId)) : await fileCopy(this, from.file);
    const id = randomUUID();
    this.log.run(`Put the picture ${picture.content.name} on the board`, (write) => {
      write.insert('board_item', { id, board_id: boardId, kind: 'image', x, y, ...picture });
    });
    return toItemView(this.itemRow(id));
  },

  updateBoardImage(this: Campaign, itemId: string, patch: ImagePatch): void {
    const { kind, content } = this.itemRow(itemId);
    if (kind !== 'image') throw new Error('Not a picture');
    this.log.run(imageLabel(patch), (write) => {
      write.update('board_item', itemId, { content: { ...content, ...patch } });
    });
  },

  /** Within the step that makes a world map: the first one lies on the global board, beside its cards. */
  worldMapOnBoard(this: Campaign, write: Writer, map: ShownMap): void {
    const boardId = this.globalBoard().id;
    const pictures = this.rows(
      'board_item',
      "board_id = ? AND kind = 'image' AND status = 'active'",
      boardId,
    );
    const mapFiles = new Set(this.rows('map').map(({ image_path: file }) => file));
    const showsMap = pictures.some(
      ({ content }) => content?.mapId || mapFiles.has(content?.image as string),
    );
    if (showsMap) return;
    const place = besideAll(this.lyingOn(boardId));
    const picture = { ...place, ...mapPicture(map) };
    write.insert('board_item', { id: randomUUID(), board_id: boardId, kind: 'image', ...picture });
  },

  /** The maps that lie on a board, with the places drawn on them. */
  mapPictures(this: Campaign, boardId: string): MapPicture<MapPlace>[] {
    const isShown = ({ board_id, kind, status, hidden }: TableRows['board_item']) =>
      kind === 'image' && board_id === boardId && status === 'active' && !hidden;
    const pictures = this.madeOfEach([PICTURES, boardId], this.allRows('board_item'), (item) =>
      isShown(item) ? item : null,
    );
    if (pictures.length === 0) return [];
    const maps = this.rows('map', "status = 'active' ORDER BY rowid");
    return pictures.flatMap(({ x, y, w, h, content }) => {
      const map =
        maps.find(({ id }) => id === content?.mapId) ??
        maps.find(({ image_path: file }) => file === content?.image);
      if (!map?.width || !map.height || !w || !h) return [];
      const regions = this.mapPlaces(map.id);
      return [{ x, y, w, h, mapW: map.width, mapH: map.height, regions }];
    });
  },

  /** Prepares a board to be asked which place of its maps lies under a point. */
  placeFinder(
    this: Campaign,
    boardId: string,
  ): (point: Position) => { id: string; name: string } | undefined {
    const regionUnder = regionOnBoard(this.mapPictures(boardId));
    return (point) => {
      const region = regionUnder(point);
      return region && { id: region.locationId, name: region.name };
    };
  },
};

interface NewPicture {
  w: number;
  h: number;
  content: ImageContent;
}

function mapPicture(map: ShownMap): NewPicture {
  const { id: mapId, image_path: image, name, width, height } = map;
  return newPicture(image, name, width && height ? { width, height } : null, { mapId });
}

async function fileCopy(campaign: Campaign, file: string): Promise<NewPicture> {
  const { image, size } = await copyPicture(campaign.folder, file, 'board', 'Pictures');
  return newPicture(image, path.parse(file).name, size);
}

function newPicture(
  image: string,
  name: string,
  size: { width: number; height: number } | null,
  map: { mapId?: string } = {},
): NewPicture {
  const { w } = PICTURE_SIZE;
  const h = size ? Math.round((w * size.height) / size.width) : PICTURE_SIZE.h;
  return { w, h, content: { image, name, opacity: 0.6, locked: false, ...map } };
}

function imageLabel({ locked, opacity }: ImagePatch): string {
  if (locked !== undefined) return locked ? 'Locked a picture' : 'Unlocked a picture';
  return opacity === undefined ? 'Renamed a picture' : 'Changed a picture’s opacity';
}
