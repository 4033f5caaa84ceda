import { z } from 'zod';
import { type Building, type BuildingFloor, BuildingLists, MAIN_FLOOR } from './building';
import { isBlankSketch, readSketch } from './sketch';

/** A building that somebody proposes: nothing of it is on the card yet. */
export const BuildingDraft = BuildingLists.extend({ description: z.string(), history: z.string() });
export type BuildingDraft = z.infer<typeof BuildingDraft>;

export const DRAFT_PARTS = [
  'description',
  'history',
  'floors',
  'people',
  'rooms',
  'stock',
] as const;
export type DraftPart = (typeof DRAFT_PARTS)[number];

/**
 * The lists of a building with the chosen parts of a draft laid over it. What the building has stays: only
 * a floor without a plan takes the one of its name.
 */
export function layOver(
  building: Building,
  draft: BuildingLists,
  isKept: (part: DraftPart) => boolean,
): BuildingLists {
  const floors = [...building.floors];
  /** By the id in the draft, that in the building. */
  const places = new Map<string, string>();
  for (const floor of draft.floors) {
    const at = placeOf(floor, floors);
    const there = floors[at];
    if (there) {
      places.set(floor.id, there.id);
      const takesPlan = isKept('floors') && floor.layout && isBlankSketch(readSketch(there.layout));
      if (takesPlan) floors[at] = { ...there, layout: floor.layout };
    } else if (isKept('floors')) {
      places.set(floor.id, floor.id);
      floors.push(floor);
    }
  }
  const housed = <Item extends { floor: string }>(items: readonly Item[]): Item[] =>
    items.map((item) => ({ ...item, floor: places.get(item.floor) ?? MAIN_FLOOR }));
  const added = <Item>(part: DraftPart, before: readonly Item[], more: readonly Item[]): Item[] =>
    isKept(part) ? [...before, ...more] : [...before];
  const hasKeeper = building.patrons.some(({ keeper, removed }) => keeper && !removed);
  const people = draft.patrons.map((one) => (hasKeeper ? { ...one, keeper: false } : one));
  return {
    floors,
    // Whoever keeps the house already goes on doing so.
    patrons: added('people', building.patrons, housed(people)),
    secrets: added('people', building.secrets, draft.secrets),
    rooms: added('rooms', building.rooms, housed(draft.rooms)),
    stock: added('stock', building.stock, draft.stock),
  };
}

/** The floor of that name; the main floor may have been given another. */
function placeOf({ id, name }: BuildingFloor, floors: readonly BuildingFloor[]): number {
  const isNamed = (floor: BuildingFloor) =>
    !floor.removed && floor.name.trim().toLowerCase() === name.toLowerCase();
  const named = floors.findIndex(isNamed);
  return named < 0 && id === MAIN_FLOOR
    ? floors.findIndex((floor) => floor.id === MAIN_FLOOR)
    : named;
}
