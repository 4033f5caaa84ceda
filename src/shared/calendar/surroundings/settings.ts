import type { Biome, PlaceKind, RegionView } from '@shared/places/places';

/** The kinds of land the party can be in, in the order in which they are offered. */
export const SETTING_LABELS = {
  city: 'City or town',
  village: 'Village',
  countryside: 'Open country',
  forest: 'Forest',
  mountains: 'Hills and mountains',
  desert: 'Desert or badlands',
  swamp: 'Swamp',
  snow: 'Snow and tundra',
  coast: 'Coast',
  sea: 'At sea',
  underground: 'Underground',
} as const;
export type SurroundingSetting = keyof typeof SETTING_LABELS;
/** Which lines are picked depends on this order. */
export const SURROUNDING_SETTINGS = Object.keys(SETTING_LABELS) as [
  SurroundingSetting,
  ...SurroundingSetting[],
];

const KIND_SETTINGS: Partial<Record<PlaceKind, SurroundingSetting>> = {
  city: 'city',
  town: 'city',
  village: 'village',
  sea: 'sea',
  dungeon: 'underground',
};

const LAND_SETTINGS: Record<Biome, SurroundingSetting> = {
  grassland: 'countryside',
  farmland: 'countryside',
  forest: 'forest',
  jungle: 'forest',
  hills: 'mountains',
  mountains: 'mountains',
  desert: 'desert',
  badlands: 'desert',
  wasteland: 'desert',
  swamp: 'swamp',
  tundra: 'snow',
  snow: 'snow',
  coast: 'coast',
  water: 'sea',
};

/** Where the party is, as far as the map tells. */
export interface PartyLand {
  /** Empty while it is nowhere, or on the road. */
  locationId: string;
  /** What its place is like, or the nearest one around it that says so. */
  land: { setting: SurroundingSetting; place: string } | null;
}

const MOST_STEPS_UP = 8;

type PlaceOnMap = Pick<RegionView, 'name' | 'kind' | 'biome' | 'parentLocationId'>;

/** `placeOn` tells of a place by its card's id, unless the map doesn't show it. */
export function landAround(
  locationId: string,
  placeOn: (locationId: string) => PlaceOnMap | null,
): PartyLand['land'] {
  let at: string | null = locationId;
  for (let step = 0; step < MOST_STEPS_UP && at; step++) {
    const place = placeOn(at);
    if (!place) return null;
    const { kind, biome, name } = place;
    const setting = (kind && KIND_SETTINGS[kind]) ?? (biome && LAND_SETTINGS[biome]);
    if (setting) return { setting, place: name };
    at = place.parentLocationId;
  }
  return null;
}

export type SeasonWord = 'spring' | 'summer' | 'autumn' | 'winter';
const SEASON_WORDS: readonly SeasonWord[] = ['spring', 'summer', 'autumn', 'winter'];

/** What a season is like: by its name where that tells, else by its place in the year. */
export function seasonWord(name: string | undefined, index: number): SeasonWord {
  const said = name?.toLowerCase() ?? '';
  if (said.includes('spring')) return 'spring';
  if (said.includes('summer')) return 'summer';
  if (/autumn|fall|harvest/.test(said)) return 'autumn';
  if (said.includes('winter')) return 'winter';
  return SEASON_WORDS[((index % 4) + 4) % 4]!;
}
