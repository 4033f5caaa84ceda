import type { Canvas } from '@napi-rs/canvas';
import { groupBy } from '@shared/basics/groupBy';
import { isBeside } from '../pdf/lines';
import { middle, type ScannedLine } from './hocr';
import { columnsOf } from './innerColumns';
import type { Recogniser } from './recogniser';
import { type Area, readRow, rowsOf } from './rows';

/*
 * The table of ability scores has the smallest numbers of a rule book, far apart and on grey ground. On a whole page
 * a recogniser takes its rows apart, and loses cells. So each row is cut out, and read again by itself.
 */

/** Words of the table: names, numbers, and what a recogniser makes of them. */
const NAME =
  /^\W*(?:str(?:ength)?|dex(?:terity)?|con(?:stitution)?|int(?:elligence)?|wis(?:dom)?|cha(?:risma)?)\W*$/i;
const isCell = (word: string): boolean =>
  NAME.test(word) || word.length < 6 || (word.length < 9 && /[^\p{L}]/u.test(word));
/** Short words of other lines. */
const OTHER =
  /^\W*(?:speed|ac|hp|cr|pb|armou?r|hit|xp|saves?:|saving|skills|senses|gear)\b|\p{L}{2}[,.;] |\bDC\b|\bft\b/iu;

const isOfTable = ({ text }: ScannedLine): boolean =>
  !OTHER.test(text) && text.split(/\s+/).every(isCell);
const namesIn = (lines: readonly ScannedLine[]): number =>
  new Set(
    lines
      .flatMap(({ text }) => text.split(/\s+/))
      .filter((word) => NAME.test(word))
      .map((word) => word.replace(/\W/g, '').slice(0, 3).toLowerCase()),
  ).size;

interface Table extends Area {
  lines: Set<ScannedLine>;
}

/** A table has at most its names, scores, modifiers and saves below each other. */
const MOST_ROWS = 4;
/** So many rows above and below it are set in letters of the same size. */
const AROUND = 6;
const STEP = 2.2;

const SPEED = /^\W*[Ss]peed\b|\bft\b/;
const NEXT_FIGURES =
  /^\W*(?:saving|saves?|skills|damage|vulnerabilities|resistances|immunities|condition|gear|senses|languages)\b/i;
const SENTENCE = /(?:\b\p{Ll}{3,} ){2}/u;

/** How many rows stand between a creature's speed and its next figures: the table, however badly it was read. */
function rowsBelowSpeed(rows: readonly (readonly ScannedLine[])[], from: number): number {
  if (!rows[from - 1]?.some(({ text }) => SPEED.test(text))) return 0;
  const next = rows.slice(from, from + MOST_ROWS + 1);
  const count = next.findIndex((row) => NEXT_FIGURES.test(row[0]!.text));
  const isTable = next
    .slice(0, count)
    .every((row) => row.every(({ text }) => !SPEED.test(text) && !SENTENCE.test(text)));
  return isTable ? Math.max(0, count) : 0;
}

/** From cell to cell. */
const stepsIn = (row: readonly ScannedLine[]): number[] => {
  const lefts = row.map(({ left }) => left).sort((a, b) => a - b);
  return lefts.slice(1).map((left, at) => left - lefts[at]!);
};

/** The tables of ability scores on a page so wide. */
export function findTables(lines: readonly ScannedLine[], width: number): Table[] {
  const { gutters, inner } = columnsOf(lines, width);
  const columnOf = ({ left, right, y }: ScannedLine) => {
    const middle = (left + right) / 2;
    const own = inner.find(
      (one) => left >= one.left && right <= one.right && y > one.top && y < one.bottom,
    );
    const [from, to] = [
      gutters.findLast((x) => x < middle) ?? 0,
      gutters.find((x) => x >= middle) ?? width,
    ];
    if (!own) return `${from} ${to}`;
    return left < own.at - 1 ? `${from} ${own.at}` : `${own.at} ${to}`;
  };
  const tables: Table[] = [];
  for (const [bounds, own] of groupBy(lines, columnOf)) {
    const [begin, end] = bounds.split(' ').map(Number) as [number, number];
    const column = own.sort((a, b) => a.y - b.y);
    const rows: ScannedLine[][] = [];
    for (const line of column) {
      if (rows.at(-1)?.some((one) => isBeside(one, line))) rows.at(-1)!.push(line);
      else rows.push([line]);
    }
    for (let from = 0; from < rows.length; from++) {
      const start = rows[from]!;
      let to = from + rowsBelowSpeed(rows, from) - 1;
      if (to < from) {
        if (!start.every(isOfTable)) continue;
        to = from;
        const isNext = (row: ScannedLine[] | undefined) =>
          row?.every(isOfTable) && row[0]!.y - rows[to]!.at(-1)!.y < STEP * row[0]!.size;
        while (to - from < MOST_ROWS && isNext(rows[to + 1])) to++;
        if (namesIn(rows.slice(from, to + 1).flat()) < 2) continue;
      }
      const own = rows.slice(from, to + 1).flat();
      const [first, last] = [start[0]!, rows[to]!.at(-1)!];
      const [above, below] = [rows[from - 1], rows[to + 1]];
      // The words above the scores are smaller, and rows of figures are measured badly.
      const around = rows.slice(Math.max(0, from - AROUND), to + 1 + AROUND).flat();
      const size = middle(around.flatMap((line) => Array(line.text.length).fill(line.size)))!;
      const near = column.filter(({ y }) => y > first.y - 15 * size && y < last.y + 15 * size);
      // Its last column may be lost as a whole.
      const steps = rows.slice(from, to + 1).flatMap((row) => stepsIn(row));
      const nextCell = Math.min(
        end,
        Math.max(...own.map(({ right }) => right)) + (middle(steps) ?? 0),
      );
      tables.push({
        lines: new Set(own),
        left: Math.max(begin, Math.min(...near.map(({ left }) => left)) - 0.5 * size),
        right: Math.min(end, Math.max(...near.map(({ right }) => right), nextCell) + 0.5 * size),
        // A whole row may be lost above the first, and below the last.
        top: Math.max(first.y - 3 * size, ...(above ?? []).map(({ y }) => y + 0.2 * size)),
        bottom: Math.min(
          last.y + 3 * size,
          ...(below ?? []).map((line) => line.y - 0.85 * line.size),
        ),
        size,
      });
      from = to;
    }
  }
  return tables;
}

/** Reads the tables of ability scores once more, row by row. Each point takes `scale` dots of the picture. */
export async function withScoreTables(
  lines: readonly ScannedLine[],
  picture: Canvas,
  scale: number,
  recogniser: Recogniser,
): Promise<ScannedLine[]> {
  const tables = findTables(lines, picture.width / scale);
  const all = lines.filter((line) => !tables.some((table) => table.lines.has(line)));
  for (const table of tables) {
    const rows = rowsOf(picture, table, scale);
    // The head of its columns begins further right than the rest, and belongs to it all the same.
    const left = Math.min(...rows.map(({ cells }) => cells[0]!.left)) / scale;
    const right = Math.max(...rows.map(({ cells }) => cells.at(-1)!.right)) / scale;
    for (const row of rows) {
      const { text } = await readRow(picture, row, table.size * scale, recogniser);
      if (text) all.push({ text, left, right, y: row.bottom / scale, size: table.size });
    }
  }
  return all;
}
