import { typedDecimal } from '@shared/basics/numbers';
import { KM_PER_UNIT, type LengthUnit, stepBelow, type Units } from '@shared/basics/units';
import type { Box } from '@shared/places/area';
import { GRID_MAX, GRID_MIN, type MapInfo } from '@shared/places/maps';

/** What is being set, as typed: a bar over the picture, its length, and the grid. */
export interface ScaleDraft {
  /** The bar's left end and its length, in pixels of the picture. */
  x: number;
  y: number;
  w: number;
  length: string;
  unit: LengthUnit;
  cols: string;
  hex: boolean;
  lines: boolean;
}

const WIDEST_KM = 200_000;

/** Begins with what the map has, the bar in the middle of what is seen of it. */
export function startDraft(map: MapInfo, width: number, seen: Box, units: Units): ScaleDraft {
  const unit = map.scaleUnit ?? (units === 'imperial' ? 'mi' : 'km');
  const unitsPerPixel = map.widthKm && map.widthKm / width / KM_PER_UNIT[unit];
  // A scale that came without a bar gets one of a round length, long enough to take hold of.
  const round =
    unitsPerPixel && Math.min(999, Math.max(1, stepBelow((unitsPerPixel * seen.w) / 3)));
  const length = map.scaleLen ?? (round || 1);
  const w = unitsPerPixel ? length / unitsPerPixel : seen.w / 3;
  return {
    x: seen.x + (seen.w - w) / 2,
    y: seen.y + seen.h / 2,
    w,
    length: String(length),
    unit,
    cols: String(map.gridCols ?? ''),
    hex: map.gridHex,
    lines: map.gridShown,
  };
}

interface ScaleRead {
  /** Null while no length from 1 to 999 is typed; so is `widthKm`. */
  length: number | null;
  /** How long the bar is; without a length, one of its unit. */
  barKm: number;
  /** How far the whole picture is across. */
  widthKm: number | null;
  /** Null: no grid. */
  cols: number | null;
  isGridRight: boolean;
}

export function readDraft({ length: typed, unit, w, cols: text }: ScaleDraft, width: number) {
  const number = typedDecimal(typed);
  const length = number !== null && number >= 1 && number <= 999 ? number : null;
  const barKm = (length ?? 1) * KM_PER_UNIT[unit];
  const cols = text.trim() ? Number(text) : null;
  return {
    length,
    barKm,
    widthKm: length && Math.min(WIDEST_KM, (barKm * width) / w),
    cols,
    isGridRight: cols === null || (Number.isInteger(cols) && cols >= GRID_MIN && cols <= GRID_MAX),
  } satisfies ScaleRead;
}
