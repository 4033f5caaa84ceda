import type { RowStatus } from '@shared/shell/schemas';
import { table } from './table';

/** Points on a map are in pixels of its picture. */
export type MapPoint = [x: number, y: number];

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
  polygon: MapPoint[];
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
  /** Travel time of the move that ended here. */
  minutes: number;
  log_id: string | null;
  trip_id: string | null;
  km: number | null;
  /** The points drawn between the stop before and this one; null for a straight line. */
  path: MapPoint[] | null;
  arrived: boolean;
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
  map: table<MapRow, 'status' | 'travel_kmh' | 'scale_key' | 'kind' | 'grid_shown' | 'grid_hex'>(
    `CREATE TABLE map (
      id TEXT PRIMARY KEY,
      name TEXT NOT NULL,
      image_path TEXT NOT NULL,
      width INTEGER,
      height INTEGER,
      grid_size INTEGER,
      status TEXT NOT NULL DEFAULT 'active',
      width_km REAL,
      travel_kmh REAL NOT NULL DEFAULT 4.8,
      scale_len REAL,
      scale_unit TEXT,
      scale_key INTEGER NOT NULL DEFAULT 1,
      scale_key_x REAL,
      scale_key_y REAL,
      route_from TEXT,
      kind TEXT NOT NULL DEFAULT 'world',
      grid_cols INTEGER,
      grid_shown INTEGER NOT NULL DEFAULT 0,
      grid_hex INTEGER NOT NULL DEFAULT 0,
      source TEXT,
      prompt TEXT
    );`,
    { boolean: ['scale_key', 'grid_shown', 'grid_hex'] },
  ),

  region_shape: table<RegionShapeRow, 'status'>(
    `CREATE TABLE region_shape (
      id TEXT PRIMARY KEY,
      map_id TEXT NOT NULL REFERENCES map ON DELETE CASCADE,
      location_id TEXT NOT NULL REFERENCES entity ON DELETE CASCADE,
      polygon TEXT NOT NULL,
      status TEXT NOT NULL DEFAULT 'active',
      label_map TEXT,
      label_board TEXT
    );
    CREATE INDEX region_shape_map ON region_shape (map_id);
    CREATE INDEX region_shape_location ON region_shape (location_id);`,
    { json: ['polygon'] },
  ),

  travel_group: table<TravelGroupRow, 'status'>(
    `CREATE TABLE travel_group (
      id TEXT PRIMARY KEY,
      map_id TEXT NOT NULL REFERENCES map ON DELETE CASCADE,
      name TEXT NOT NULL,
      created_at TEXT NOT NULL,
      status TEXT NOT NULL DEFAULT 'active',
      colour TEXT
    );
    CREATE INDEX travel_group_map ON travel_group (map_id);`,
  ),

  // Without its group a trip would count as the party's, so it goes with it.
  travel_trip: table<TravelTripRow, 'ended' | 'status' | 'hidden'>(
    `CREATE TABLE travel_trip (
      id TEXT PRIMARY KEY,
      group_id TEXT REFERENCES travel_group ON DELETE CASCADE,
      map_id TEXT NOT NULL REFERENCES map ON DELETE CASCADE,
      name TEXT NOT NULL,
      ended INTEGER NOT NULL DEFAULT 1,
      created_at TEXT NOT NULL,
      status TEXT NOT NULL DEFAULT 'active',
      hidden INTEGER NOT NULL DEFAULT 0
    );
    CREATE INDEX travel_trip_map ON travel_trip (map_id);
    CREATE INDEX travel_trip_group ON travel_trip (group_id);`,
    { boolean: ['ended', 'hidden'] },
  ),

  // A character's own stop would count as the party's without its card, so it goes too.
  party_position: table<PartyPositionRow, 'status' | 'joined' | 'minutes' | 'arrived'>(
    `CREATE TABLE party_position (
      id TEXT PRIMARY KEY,
      map_id TEXT NOT NULL REFERENCES map ON DELETE CASCADE,
      x REAL NOT NULL,
      y REAL NOT NULL,
      location_id TEXT REFERENCES entity ON DELETE SET NULL,
      at_min INTEGER NOT NULL,
      session_id TEXT,
      created_at TEXT NOT NULL,
      status TEXT NOT NULL DEFAULT 'active',
      entity_id TEXT REFERENCES entity ON DELETE CASCADE,
      joined INTEGER NOT NULL DEFAULT 0,
      minutes INTEGER NOT NULL DEFAULT 0,
      log_id TEXT,
      trip_id TEXT REFERENCES travel_trip ON DELETE SET NULL,
      km REAL,
      path TEXT,
      arrived INTEGER NOT NULL DEFAULT 1
    );
    CREATE INDEX party_position_order ON party_position (created_at, at_min);
    CREATE INDEX party_position_map ON party_position (map_id);
    CREATE INDEX party_position_location ON party_position (location_id);
    CREATE INDEX party_position_entity ON party_position (entity_id);
    CREATE INDEX party_position_trip ON party_position (trip_id);`,
    { json: ['path'], boolean: ['joined', 'arrived'] },
  ),

  travel_leg: table<TravelLegRow, 'minutes' | 'status'>(
    `CREATE TABLE travel_leg (
      id TEXT PRIMARY KEY,
      group_id TEXT NOT NULL REFERENCES travel_group ON DELETE CASCADE,
      map_id TEXT NOT NULL REFERENCES map ON DELETE CASCADE,
      trip_id TEXT REFERENCES travel_trip ON DELETE SET NULL,
      x REAL NOT NULL,
      y REAL NOT NULL,
      location_id TEXT REFERENCES entity ON DELETE SET NULL,
      at_min INTEGER NOT NULL,
      minutes INTEGER NOT NULL DEFAULT 0,
      km REAL,
      created_at TEXT NOT NULL,
      status TEXT NOT NULL DEFAULT 'active'
    );
    CREATE INDEX travel_leg_group ON travel_leg (group_id, created_at);
    CREATE INDEX travel_leg_map ON travel_leg (map_id);
    CREATE INDEX travel_leg_location ON travel_leg (location_id);
    CREATE INDEX travel_leg_trip ON travel_leg (trip_id);`,
  ),
};
