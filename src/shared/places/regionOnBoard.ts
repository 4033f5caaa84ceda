import type { Position } from '@shared/shell/schemas';
import type { Polygon } from './polygon';
import { regionAt } from './regionAt';

/** A map lying on a board: where, the size of its picture in pixels, and its regions. */
export interface MapPicture<Region extends { polygon: Polygon }> {
  x: number;
  y: number;
  w: number;
  h: number;
  mapW: number;
  mapH: number;
  regions: readonly Region[];
}

/** The region under a point of a board. Only the topmost picture there is asked. */
export function regionOnBoard<Region extends { polygon: Polygon }>(
  { x, y }: Position,
  pictures: readonly MapPicture<Region>[],
): Region | undefined {
  const picture = pictures.findLast(
    (under) => x >= under.x && x <= under.x + under.w && y >= under.y && y <= under.y + under.h,
  );
  if (!picture) return undefined;
  const { w, h, mapW, mapH, regions } = picture;
  const onMap = [((x - picture.x) * mapW) / w, ((y - picture.y) * mapH) / h] as const;
  return regionAt(onMap, regions, [mapW, mapH]);
}
