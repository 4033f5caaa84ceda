import { askUpdateLocation } from '@renderer/kit';
import { useBoardPrefs } from '@renderer/store/preferences/useBoardPrefs';
import { findById } from '@shared/basics/findById';
import type { Position } from '@shared/basics/schemas';
import type { Relocation } from '@shared/board/boardItemRequests';
import type { BoardView } from '@shared/board/boards';
import { type EntityView, textOf } from '@shared/cards/cards';
import { TYPE_LABELS } from '@shared/cards/typeLooks';
import type { MapScreenView } from '@shared/places/mapScreen';
import type { MapInfo } from '@shared/places/maps';
import { regionOnBoard } from '@shared/places/regionOnBoard';
import { placeKey } from '@shared/places/whereabouts';
import { NEST_TYPES, shownType } from '@shared/store/cardTypes';
import { mapOfPicture, picturesOf } from '../content/mapPictures';
import type { NestingTree } from '../content/nesting';
import type { NewHomes } from './drop';

interface Board {
  view: BoardView;
  tree: NestingTree;
  maps: readonly MapInfo[];
  mapViews: ReadonlyMap<string, MapScreenView>;
}

/** Cards that went into the same building or place, or out to the same one. */
interface RelocationGroup {
  way: 'into' | 'out';
  /** Null: to no place at all. */
  place: EntityView | null;
  cards: { card: EntityView; location: string }[];
}

/** The cards that take a new location with their drop, as the game master decides. */
export async function askRelocations(
  newHomes: NewHomes,
  point: Position | null,
  board: Board,
): Promise<Relocation[]> {
  const relocations: Relocation[] = [];
  for (const group of relocationGroups(newHomes, point, board)) {
    if (!(await isUpdated(group))) continue;
    for (const { card } of group.cards) {
      relocations.push({ entityId: card.id, placeId: group.place?.id ?? null });
    }
  }
  return relocations;
}

async function isUpdated(group: RelocationGroup): Promise<boolean> {
  const setting = group.way === 'into' ? 'askInside' : 'askOutside';
  const rule = useBoardPrefs.getState()[setting];
  if (rule !== 'ask') return rule === 'update';
  const button = group.place ? 'Update location' : 'Remove location';
  const { update, remember } = await askUpdateLocation(relocationQuestion(group), button);
  if (remember) useBoardPrefs.getState().set({ [setting]: update ? 'update' : 'keep' });
  return update;
}

export function relocationQuestion({ way, place, cards }: RelocationGroup): string {
  const [{ card, location }] = cards as [RelocationGroup['cards'][0]];
  const isOne = cards.length === 1;
  const type = TYPE_LABELS[shownType(card)];
  const subject = isOne ? `this ${type}` : `these ${cards.length} cards`;
  if (way === 'into') {
    const now = isOne && location ? `This ${type} is located at ${location}. ` : '';
    return `${now}Move ${subject} to ${place!.name}?`;
  }
  const now = isOne ? `This ${type}’s location is currently ${location}. ` : '';
  if (place) return `${now}Move ${subject} to ${place.name}?`;
  return isOne ? `${now}Remove ${subject}’s location?` : `Remove the location of ${subject}?`;
}

/** Cards that already are where they went, and cards that were somewhere else before, stay out. */
export function relocationGroups(
  newHomes: NewHomes,
  point: Position | null,
  board: Board,
): RelocationGroup[] {
  const { view, tree } = board;
  const groups: RelocationGroup[] = [];
  const join = (
    way: 'into' | 'out',
    place: EntityView | null,
    card: EntityView,
    location: string,
  ) => {
    const group = groups.find((group) => group.way === way && group.place === place);
    if (group) group.cards.push({ card, location });
    else groups.push({ way, place, cards: [{ card, location }] });
  };
  const cardOf = (itemId: string | null): EntityView | null => {
    const item = view.items.find((item) => item.id === itemId);
    return (item?.entityId && findById(view.entities, item.entityId)) || null;
  };

  for (const [itemId, home] of newHomes) {
    const card = cardOf(itemId);
    if (!card) continue;
    const location = locationOf(card, view);
    if (home) {
      const nest = cardOf(home);
      if (nest && !isSameName(location, nest.name)) join('into', nest, card, location);
      continue;
    }
    const oldHome = tree.parent(itemId);
    const nest = cardOf(oldHome);
    if (!nest || !isSameName(location, nest.name)) continue;
    const onMap = placeAt(point, board);
    const place =
      onMap === undefined ? (cardOf(tree.parent(oldHome!)) ?? placeOf(nest, view) ?? null) : onMap;
    if (!place || !isSameName(location, place.name)) join('out', place, card, location);
  }
  return groups;
}

const isSameName = (a: string, b: string): boolean => placeKey(a) === placeKey(b);

const writtenLocation = ({ attributes }: EntityView): string =>
  textOf(attributes, 'location').trim();

function locationOf(card: EntityView, view: BoardView): string {
  return writtenLocation(card) || (linkedPlace(card, view)?.name ?? '');
}

function linkedPlace({ id }: EntityView, { relationships, entities }: BoardView) {
  const link = relationships.find(
    ({ sourceId, targetId, type }) =>
      sourceId === id && type === 'LOCATED_AT' && findById(entities, targetId),
  );
  return link && findById(entities, link.targetId);
}

/** Where a place lies itself. */
function placeOf(nest: EntityView, view: BoardView): EntityView | undefined {
  const location = writtenLocation(nest);
  return (
    linkedPlace(nest, view) ??
    view.entities.find(
      ({ type, name }) => location && NEST_TYPES.includes(type) && isSameName(name, location),
    )
  );
}

/**
 * The place whose region lies under a point, on a map picture: null when its card isn't in play, and
 * undefined where there is no region.
 */
export function placeAt(
  point: Position | null,
  { view, maps, mapViews }: Omit<Board, 'tree'>,
): EntityView | null | undefined {
  if (!point) return undefined;
  const pictures = picturesOf(view).flatMap(({ x, y, w, h, hidden, content }) => {
    const mapView = mapViews.get(mapOfPicture(content, maps)?.id ?? '');
    if (!mapView?.map.width || !mapView.map.height || !w || !h || hidden) return [];
    const { width: mapW, height: mapH } = mapView.map;
    return { x, y, w, h, mapW, mapH, regions: mapView.regions };
  });
  const region = regionOnBoard(pictures)(point);
  return region && (findById(view.entities, region.locationId) ?? null);
}
