import { minuteOfDay } from '@shared/calendar/clock';
import { isDaytime, SUNRISE_MIN, SUNSET_MIN } from '@shared/calendar/sky';

/** The field is ploughed in so many rows, the nearest one first. */
const ROWS = 9;

interface FurrowRow {
  top: number;
  bottom: number;
}

/** The rows of the field from the far one on; they grow deeper toward the viewer. */
export const FURROW_ROWS: readonly FurrowRow[] = Array.from({ length: ROWS }, (_, row) => ({
  top: 107 + 18 * (row / ROWS) ** 1.25,
  bottom: 107 + 18 * ((row + 1) / ROWS) ** 1.25,
}));

/** The edges of the field, which widens toward the viewer. */
export const fieldLeft = (y: number) => 208 - ((y - 107) / 18) * 12;
export const fieldRight = (y: number) => 292 + ((y - 107) / 18) * 12;

/** In the first hour the team gets ready, a bit along its first row. */
const LEAST_DONE = 0.06;
/** Room for the plough behind, and for the hog in front of it. */
const [BEHIND, AHEAD] = [4, 42];

export interface Plough {
  /** The row of `FURROW_ROWS` that it is in. */
  row: number;
  x: number;
  y: number;
  /** The whole field is done. */
  isDone: boolean;
}

/** Where the plough is at a campaign minute: through the field between sunrise and sunset. */
export function ploughAt(minutes: number): Plough {
  const passed = (minuteOfDay(minutes) - SUNRISE_MIN) / (SUNSET_MIN - SUNRISE_MIN);
  const done = isDaytime(minutes) ? Math.max(LEAST_DONE, passed) : 1;
  const rowsDone = Math.min(ROWS - 1, Math.floor(ROWS * done));
  const row = ROWS - 1 - rowsDone;
  const { top, bottom } = FURROW_ROWS[row]!;
  const y = (top + bottom) / 2;
  const way = fieldRight(y) - fieldLeft(y) - BEHIND - AHEAD;
  const x = fieldLeft(y) + BEHIND + (ROWS * done - rowsDone) * way;
  return { row, x, y, isDone: done === 1 };
}
