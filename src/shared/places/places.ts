import { type Attributes, textOf } from '@shared/cards/cards';
import { z } from 'zod';
import type { EntityType } from '../store/cardTypes';
import type { Polygon } from './polygon';

const PLACE_KINDS = ['region', 'city', 'town', 'village', 'landmark', 'dungeon', 'sea'] as const;
export const PlaceKind = z.enum(PLACE_KINDS);
export type PlaceKind = z.infer<typeof PlaceKind>;

export const PLACE_KIND_LABELS: Record<PlaceKind, string> = {
  region: 'Region',
  city: 'City',
  town: 'Town',
  village: 'Village',
  landmark: 'Landmark',
  dungeon: 'Dungeon or ruin',
  sea: 'Sea or lake',
};

/** What a place's kind colours on a map; a plain region shows its land. */
const PLACE_KIND_COLOURS: Record<PlaceKind, string | null> = {
  region: null,
  city: '#8f2a21',
  town: '#a8452e',
  village: '#b8683a',
  landmark: '#5a3f8a',
  dungeon: '#3a2f45',
  sea: '#3f6f9a',
};

const BIOME_COLOURS = {
  grassland: '#9fb36a',
  farmland: '#c9b56a',
  forest: '#4f7a3f',
  jungle: '#2f6b3a',
  hills: '#a89060',
  mountains: '#7d7468',
  desert: '#d9b871',
  badlands: '#b0704a',
  swamp: '#5f6f4a',
  tundra: '#a9b3a6',
  snow: '#e6ecef',
  coast: '#c8b98a',
  water: '#5b84a8',
  wasteland: '#8a7f73',
} as const;
export type Biome = keyof typeof BIOME_COLOURS;
/** The lands, in the order in which they are offered. */
export const BIOMES = Object.keys(BIOME_COLOURS) as [Biome, ...Biome[]];
export const Biome = z.enum(BIOMES);

/** What sort of place a card says it is, and in what land. */
export const placeLook = (attributes: Attributes) => ({
  kind: PLACE_KINDS.find((kind) => kind === attributes.place_kind) ?? null,
  // Also as somebody types it: "Forest".
  biome: BIOMES.find((biome) => biome === textOf(attributes, 'biome').trim().toLowerCase()) ?? null,
});

/** An area of a map, with the place it shows. */
export interface RegionView {
  id: string;
  /** Its location card. */
  locationId: string;
  name: string;
  polygon: Polygon;
  /** The place its location lies in. */
  parentLocationId: string | null;
  colour: string | null;
  kind: PlaceKind | null;
  biome: Biome | null;
  /** By name, like `occupants`. */
  buildings: string[];
  occupants: string[];
  /** The card type of each occupant; encounters of either form are "ENCOUNTER". */
  occupantTypes: EntityType[];
}

/** What a place's card describes and notes. */
export const notesOf = (attributes: Attributes): string =>
  ['description', 'notes']
    .map((key) => textOf(attributes, key).trim())
    .filter(Boolean)
    .join('\n\n');

/** Its own colour, else its kind's, else its land's. */
export function placeColour(region: Pick<RegionView, 'colour' | 'kind' | 'biome'>): string | null {
  return (
    region.colour ??
    (region.kind && PLACE_KIND_COLOURS[region.kind]) ??
    (region.biome && BIOME_COLOURS[region.biome])
  );
}

const LAND_TABLES: Partial<Record<Biome, string>> = {
  forest: 'enc-forest',
  jungle: 'enc-forest',
  hills: 'enc-hills',
  mountains: 'enc-hills',
  snow: 'enc-hills',
  tundra: 'enc-hills',
  swamp: 'enc-swamp',
  coast: 'enc-coast',
  water: 'enc-coast',
};

const KIND_TABLES: Partial<Record<PlaceKind, string>> = {
  city: 'enc-city',
  town: 'enc-city',
  village: 'enc-city',
  dungeon: 'enc-dungeon',
  sea: 'enc-coast',
};

/** The built-in roll table for what one meets on the way to such a place. */
export function encounterTableFor({ kind, biome }: Pick<RegionView, 'kind' | 'biome'>): string {
  return (kind && KIND_TABLES[kind]) ?? (biome && LAND_TABLES[biome]) ?? 'enc-road';
}

/** A place in the roll tables' list: what its travel checks roll on. */
export interface TablePlace {
  locationId: string;
  name: string;
  table: string;
  /** The DM chose the table. */
  linked: boolean;
}
