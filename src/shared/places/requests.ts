import { request } from '@shared/basics/contract';
import { gather } from '@shared/basics/gather';
import { Id, Name, RowStatus } from '@shared/basics/schemas';
import { LengthUnit } from '@shared/basics/units';
import { z } from 'zod';
import { placesAiRequests } from './aiRequests';
import { buildingRequests } from './buildingRequests';
import { MapFor } from './mapFor';
import type { MapScreenView } from './mapScreen';
import { GRID_MAX, GRID_MIN, type MapInfo, MapPoint } from './maps';
import { Biome, PlaceKind, type TablePlace } from './places';
import type { RegionDetail } from './regionDetail';
import { travelRequests } from './travel/requests';

const GridColumns = z.int().min(GRID_MIN).max(GRID_MAX);
/** The most corners of a region that is drawn by hand; one that was found or made may have more. */
const MOST_DRAWN = 500;
const MOST_CORNERS = 3_000;
const outlineOf = (most: number) =>
  z
    .array(MapPoint)
    .min(3, 'A region needs at least three points')
    .max(most, `A region has room for ${most} corners`)
    .readonly();
const Outline = outlineOf(MOST_CORNERS);

export const ScaleBar = z.object({ len: z.number().min(1).max(999), unit: LengthUnit });
export type ScaleBar = z.infer<typeof ScaleBar>;

export const MapGrid = z.object({
  /** Null for no grid. */
  cols: GridColumns.nullable(),
  hex: z.boolean(),
  shown: z.boolean(),
});
export type MapGrid = z.infer<typeof MapGrid>;

export const ScaleKeyPatch = z
  .object({ shown: z.boolean(), x: z.number(), y: z.number() })
  .partial();
export type ScaleKeyPatch = z.infer<typeof ScaleKeyPatch>;

export const NewRegion = z.object({
  mapId: Id,
  polygon: outlineOf(MOST_DRAWN),
  locationId: Id.optional(),
  newName: Name.optional(),
  parentLocationId: Id.nullish(),
});
export type NewRegion = z.infer<typeof NewRegion>;

export const RegionPatch = z
  .object({ polygon: Outline, locationId: Id, parentLocationId: Id.nullable() })
  .partial();
export type RegionPatch = z.infer<typeof RegionPatch>;

/** A region of a list that is added at once, with a new location card of that name. */
export const PlaceShapeInput = z.object({
  name: Name,
  kind: PlaceKind,
  biome: Biome.nullable(),
  polygon: Outline,
  /** The earlier region of the list that it lies inside. */
  parent: z.int().min(0).max(500).nullable(),
  summary: z.string().max(1_000),
});
export type PlaceShapeInput = z.infer<typeof PlaceShapeInput>;

const OneMap = z.object({ mapId: Id });

export const placesRequests = gather(
  {
    /** The DM chooses a picture; null when they choose none. So do the next two. */
    'map:importDialog': request().answers<MapInfo | null>(),
    'battlemap:importDialog': request(
      z.object({
        cols: GridColumns,
        gridShown: z.boolean().default(false),
        /** Who gets the map, in the same step. */
        whom: MapFor.optional(),
      }),
    ).answers<MapInfo | null>(),
    'map:reimport': request(OneMap).answers<MapInfo | null>(),
    /** Answers where the copy is now; null when that was cancelled. */
    'map:saveImage': request(OneMap).answers<string | null>(),
    'map:rename': request(OneMap.extend({ name: Name })),
    'map:setStatus': request(OneMap.extend({ status: RowStatus })),
    'map:setScale': request(
      OneMap.extend({
        /** Null takes the scale off the map. */
        widthKm: z.number().positive().max(200_000).nullable(),
        travelKmh: z.number().positive().max(1_000).optional(),
        bar: ScaleBar.optional(),
        /** Set in the same step. */
        grid: MapGrid.optional(),
      }),
    ),
    'map:setScaleKey': request(OneMap.extend(ScaleKeyPatch.shape)),
    'map:setGridShown': request(OneMap.extend({ shown: z.boolean() })),
    'map:setActive': request(OneMap),
    'mapscreen:view': request(OneMap).answers<MapScreenView>(),

    /** Answers the region's id. */
    'region:create': request(NewRegion).answers<string>(),
    'region:update': request(z.object({ id: Id, patch: RegionPatch })),
    'region:detail': request(z.object({ regionId: Id })).answers<RegionDetail>(),
    'region:setStatus': request(z.object({ id: Id, status: RowStatus })),
    /** Answers the regions' ids, in order. */
    'world:addRegions': request(
      OneMap.extend({
        regions: z.array(PlaceShapeInput).min(1).max(200),
        source: z.string().max(300),
      }),
    ).answers<string[]>(),
    'tables:places': request().answers<TablePlace[]>(),
    'tables:linkRegions': request(
      z.object({
        tableId: z.string().min(1).max(80),
        tableName: z.string().max(200),
        locationIds: z.array(Id).max(1_000),
      }),
    ),
  },
  buildingRequests,
  placesAiRequests,
  travelRequests,
);
