import type { RowStatus } from '@shared/basics/schemas';
import type { Point, Polygon } from '@shared/places/polygon';
import type { RestOnRoad } from '@shared/places/travel/travel';
import { table } from './table';

export interface MapRow {
  id: string;
  name: string;
  /** Under `assets`, with forward slashes. */
  image_path: string;
  width: number | null;
  height: number | null;
  grid_size: number | null;
  status: RowStatus;
  /** How wide the whole picture is; null for a map without a scale. */
  width_km: number | null;
  travel_kmh: number;
  /** The scale bar as it was typed. */
  scale_len: number | null;
  scale_unit: string | null;
  scale_key: boolean;
  scale_key_x: number | null;
  scale_key_y: number | null;
  route_from: string | null;
  kind: 'world' | 'battle';
  grid_cols: number | null;
  grid_shown: boolean;
  grid_hex: boolean;
  /** What drew it; null for the game master's own picture. */
  source: string | null;
  prompt: string | null;
}

export interface RegionShapeRow {
  id: string;
  map_id: string;
  location_id: string;
  polygon: Polygon;
  status: RowStatus;
  label_map: string | null;
  label_board: string | null;
}

/** A stop of the party or, with `entity_id`, of one player character on its own. */
export interface PartyPositionRow {
  id: string;
  map_id: string;
  x: number;
  y: number;
  location_id: string | null;
  at_min: number;
  session_id: string | null;
  created_at: string;
  status: RowStatus;
  entity_id: string | null;
  joined: boolean;
  /** How long the move that ended here took, with its rests. */
  minutes: number;
  log_id: string | null;
  trip_id: string | null;
  /** Only in older campaigns: lengths are measured when they are shown. So is that of a leg. */
  km: number | null;
  /** The points drawn between the stop before and this one; null for a straight line. */
  path: readonly Point[] | null;
  arrived: boolean;
  rests: readonly RestOnRoad[] | null;
}

/** One move of the party (`group_id` null) or of another group. */
export interface TravelTripRow {
  id: string;
  group_id: string | null;
  map_id: string;
  name: string;
  ended: boolean;
  created_at: string;
  status: RowStatus;
  hidden: boolean;
}

export interface TravelGroupRow {
  id: string;
  map_id: string;
  name: string;
  created_at: string;
  status: RowStatus;
  colour: string | null;
}

export interface TravelLegRow {
  id: string;
  group_id: string;
  map_id: string;
  trip_id: string | null;
  x: number;
  y: number;
  location_id: string | null;
  at_min: number;
  minutes: number;
  km: number | null;
  created_at: string;
  status: RowStatus;
}

export const placeTables = {
  map: table<MapRow, 'status' | 'travel_kmh' | 'scale_key' | 'kind' | 'grid_shown' | 'grid_hex'>({
    boolean: ['scale_key', 'grid_shown', 'grid_hex'],
  }),

  region_shape: table<RegionShapeRow, 'status'>({ json: ['polygon'] }),

  travel_group: table<TravelGroupRow, 'status'>(),

  // Without its group a trip would count as the party's, so it goes with it.
  travel_trip: table<TravelTripRow, 'ended' | 'status' | 'hidden'>({
    boolean: ['ended', 'hidden'],
  }),

  // A character's own stop would count as the party's without its card, so it goes too.
  party_position: table<PartyPositionRow, 'status' | 'joined' | 'minutes' | 'arrived'>({
    json: ['path', 'rests'],
    boolean: ['joined', 'arrived'],
  }),

  travel_leg: table<TravelLegRow, 'minutes' | 'status'>(),
};
