/** What lies above the picture, below the last row, and before each row. */
const TOP = 2;
const BOTTOM = 8;
const GAP = 6;
const FULL_TILE = 140;
const LEAST_TILE = 40;

/**
 * What a window of that height has room for: rows go from the bottom, then the picture shrinks so that
 * the first row stays.
 */
export function fitRows(height: number, rows: readonly number[]): { show: number; tile: number } {
  let used = TOP + FULL_TILE + BOTTOM;
  let show = 0;
  for (const row of rows) {
    used += GAP + row;
    if (used > height) break;
    show++;
  }
  if (show > 0 || rows.length === 0) return { show, tile: FULL_TILE };
  const room = height - TOP - BOTTOM - GAP - rows[0]!;
  if (room >= LEAST_TILE) return { show: 1, tile: Math.min(FULL_TILE, room) };
  return { show: 0, tile: Math.max(LEAST_TILE, Math.min(FULL_TILE, height)) };
}
