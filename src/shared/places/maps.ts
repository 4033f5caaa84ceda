import type { LengthUnit } from '@shared/basics/units';
import { z } from 'zod';

const MAP_KINDS = ['world', 'battle'] as const;
export type MapKind = (typeof MAP_KINDS)[number];

/** Fewest and most squares across a battle map; a square is 5 ft. */
export const GRID_MIN = 5;
export const GRID_MAX = 60;

/** In pixels of a map's picture, across and down. */
export const MapPoint = z.tuple([z.number(), z.number()]).readonly();

/** A map as the windows see it. Positions on it are pixels of its picture. */
export interface MapInfo {
  id: string;
  name: string;
  /** The address of its picture. */
  url: string;
  /** Null when the picture's size can't be read. */
  width: number | null;
  height: number | null;
  /** How far the whole picture is across; null: the map has no scale. */
  widthKm: number | null;
  travelKmh: number;
  /** The scale bar as the DM typed it. */
  scaleLen: number | null;
  scaleUnit: LengthUnit | null;
  scaleKey: boolean;
  /** The scale key's top left; null: its usual place, under the picture. */
  scaleKeyX: number | null;
  scaleKeyY: number | null;
  kind: MapKind;
  gridCols: number | null;
  gridRows: number | null;
  gridShown: boolean;
  gridHex: boolean;
  /** What drew it; null: the DM's own picture. */
  source: string | null;
  prompt: string | null;
}

/** How many squares fit down a picture that is `cols` squares across. */
export function rowsFor(cols: number, width: number, height: number): number {
  return Math.max(1, Math.round((cols * height) / width));
}
