import type { BoardView, ImageContent, ItemView } from '@shared/board/boards';
import type { MapInfo } from '@shared/places/maps';

export type PictureItem = Extract<ItemView, { kind: 'image' }>;

export const picturesOf = ({ items }: BoardView): PictureItem[] =>
  items.filter((item) => item.kind === 'image');

/** The campaign's map that a picture shows, if it shows one. */
export function mapOfPicture(
  { mapId, image }: ImageContent,
  maps: readonly MapInfo[],
): MapInfo | undefined {
  return maps.find(({ id, url }) => id === mapId || (image && url.endsWith(image)));
}

/** The first world map, while no map lies on the board. */
export function worldMapToOffer(view: BoardView, maps: readonly MapInfo[]): MapInfo | undefined {
  const hasMap = picturesOf(view).some(
    ({ content }) => content.mapId || mapOfPicture(content, maps),
  );
  return hasMap ? undefined : maps.find(({ kind }) => kind !== 'battle');
}
