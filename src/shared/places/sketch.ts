import { isRecord } from '@shared/basics/isRecord';
import { z } from 'zod';

export const SKETCH_MIN = 4;
export const SKETCH_MAX = 60;

/** A plan in squares: a battle map, or a floor of a building. */
export interface Sketch {
  cols: number;
  rows: number;
  /** Row by row from the top left, a letter for each square of 5 feet: `PLAN_KEY` has their meanings. */
  cells: string;
  labels: { x: number; y: number; t: string }[];
}

const Size = z.int().min(SKETCH_MIN).max(SKETCH_MAX);
const Place = z.int().min(0).max(SKETCH_MAX);

export const SketchInput = z.object({
  cols: Size,
  rows: Size,
  cells: z.string().max(SKETCH_MAX * SKETCH_MAX),
  labels: z.array(z.object({ x: Place, y: Place, t: z.string().max(80) })).max(300),
});

export function emptySketch(cols = 20, rows = 12): Sketch {
  return { cols, rows, cells: ' '.repeat(cols * rows), labels: [] };
}

/** The stored sketch with a letter for every square; null where it doesn't read. */
export function readSketch(value: unknown): Sketch | null {
  if (!isRecord(value)) return null;
  const { cols, rows, cells, labels } = value;
  if (!isSize(cols) || !isSize(rows) || typeof cells !== 'string') return null;
  const size = cols * rows;
  return {
    cols,
    rows,
    cells: cells.padEnd(size).slice(0, size),
    labels: Array.isArray(labels) ? labels.filter(isLabel).map(({ x, y, t }) => ({ x, y, t })) : [],
  };
}

const isSize = (value: unknown): value is number => Size.safeParse(value).success;

function isLabel(label: unknown): label is Sketch['labels'][number] {
  if (!isRecord(label)) return false;
  return Number.isFinite(label.x) && Number.isFinite(label.y) && typeof label.t === 'string';
}

/** Column, row, letter. */
export type Mark = [x: number, y: number, cell: string];

/** A sketch with these squares changed; those outside of it are left out. */
export function paintSketch(sketch: Sketch, marks: readonly Mark[]): Sketch {
  const { cols, rows } = sketch;
  const cells = [...sketch.cells];
  for (const [x, y, cell] of marks) {
    if (x >= 0 && x < cols && y >= 0 && y < rows) cells[y * cols + x] = cell;
  }
  return { ...sketch, cells: cells.join('') };
}

/** A room with walls around it, between any two of its corners. */
export function roomCells(x0: number, y0: number, x1: number, y1: number): Mark[] {
  const [left, right] = x0 < x1 ? [x0, x1] : [x1, x0];
  const [top, bottom] = y0 < y1 ? [y0, y1] : [y1, y0];
  const marks: Mark[] = [];
  for (let y = top; y <= bottom; y++) {
    for (let x = left; x <= right; x++) {
      const isWall = x === left || x === right || y === top || y === bottom;
      marks.push([x, y, isWall ? '#' : '.']);
    }
  }
  return marks;
}

export type Square = readonly [x: number, y: number];

/** What a square is; empty outside of the sketch. */
export function sketchCell({ cols, rows, cells }: Sketch, x: number, y: number): string {
  return x >= 0 && x < cols && y >= 0 && y < rows ? cells[y * cols + x]! : ' ';
}

/** The nearest size that a sketch can have. */
export const sketchSize = (size: number): number =>
  Math.min(SKETCH_MAX, Math.max(SKETCH_MIN, Math.round(size)));

/** Keeps what lies inside of the new size. */
export function resizeSketch(sketch: Sketch, toCols: number, toRows: number): Sketch {
  const [cols, rows] = [sketchSize(toCols), sketchSize(toRows)];
  const lines = Array.from({ length: rows }, (_, y) =>
    Array.from({ length: cols }, (_, x) => sketchCell(sketch, x, y)).join(''),
  );
  const labels = sketch.labels.filter(({ x, y }) => x < cols && y < rows);
  return { cols, rows, cells: lines.join(''), labels };
}

export const isBlankSketch = (sketch: Sketch | null): boolean =>
  !sketch || (sketch.cells.trim() === '' && sketch.labels.length === 0);

/** The squares on a straight line, with both ends: a quick stroke leaves no gaps. */
export function cellsOnLine([x0, y0]: Square, [x1, y1]: Square): Square[] {
  const steps = Math.max(1, Math.abs(x1 - x0), Math.abs(y1 - y0));
  return Array.from({ length: steps + 1 }, (_, step) => [
    Math.round(x0 + ((x1 - x0) * step) / steps),
    Math.round(y0 + ((y1 - y0) * step) / steps),
  ]);
}

/** A label stands alone in its square; an empty one takes away what stands there. */
export function labelSketch(sketch: Sketch, squares: readonly Square[], text: string): Sketch {
  const others = sketch.labels.filter(
    (label) => !squares.some(([x, y]) => label.x === x && label.y === y),
  );
  const added = text ? squares.map(([x, y]) => ({ x, y, t: text })) : [];
  return { ...sketch, labels: [...others, ...added] };
}

const isSolid = (cell: string): boolean => '#DW'.includes(cell);

/** The squares around one that have walls, doors and windows on all sides; null in the open. */
export function roomAround(sketch: Sketch, x: number, y: number): ReadonlySet<number> | null {
  const { cols, rows } = sketch;
  if (isSolid(sketchCell(sketch, x, y))) return null;
  const room = new Set([y * cols + x]);
  for (const at of room) {
    const [x, y] = [at % cols, Math.floor(at / cols)];
    if (x === 0 || y === 0 || x === cols - 1 || y === rows - 1) return null;
    for (const next of [at - 1, at + 1, at - cols, at + cols]) {
      if (!isSolid(sketch.cells[next]!)) room.add(next);
    }
  }
  return room;
}

/** Whether a label names the room with that number: "2", "2 Attic bed", "2 · Attic bed". */
export function isRoomLabel(label: string, roomNo: string): boolean {
  const no = roomNo.trim().toLowerCase();
  const text = label.trim().toLowerCase();
  return no !== '' && (text === no || text.startsWith(`${no} `) || text.startsWith(`${no}·`));
}
