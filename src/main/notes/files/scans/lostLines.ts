import type { Canvas } from '@napi-rs/canvas';
import type { Line } from '../pdf/lines';
import { guttersOf } from '../pdf/readingOrder';
import { middle, type ScannedLine } from './hocr';
import type { Recogniser } from './recogniser';
import { readRow, rowsOf } from './rows';

/** From line to line, measured by their letters: a line may stand in a larger gap. */
const STEP = 1.9;
/** In a still larger one is a drawing. */
const PICTURE = 9;
/** A name may be lost at the top of a column: so far above what was read. */
const ABOVE = 4;
/** No heading is higher, and what is narrower is a stain. */
const HIGHEST = 1.5;
const NARROWEST = 2.5;
/** Of so many letters, a drawing seldom has three beside each other that make a word. */
const WORD = /\p{L}{3}|^\d+$/u;

/** Reads lines that the recogniser passed over: where it found none, though there is ink in the column. */
export async function withLostLines(
  lines: readonly ScannedLine[],
  picture: Canvas,
  scale: number,
  recogniser: Recogniser,
): Promise<ScannedLine[]> {
  const gutters = guttersOf(lines as readonly Line[], picture.width / scale);
  const size = middle(lines.map((line) => line.size)) ?? 0;
  const all = [...lines];
  for (let at = 0; at <= gutters.length; at++) {
    const [from, to] = [gutters[at - 1] ?? 0, gutters[at] ?? picture.width / scale];
    const column = lines
      .filter(({ left, right }) => right > from && left < to)
      .sort((a, b) => a.y - b.y);
    const own = column.filter(({ left, right }) => left >= from && right <= to);
    const left = Math.min(...own.map((line) => line.left)) - 0.5 * size;
    const right = Math.max(...own.map((line) => line.right)) + 0.5 * size;
    for (const [place, next] of column.entries()) {
      const line = column[place - 1];
      const gap = line ? next.y - line.y : ABOVE * size;
      if (gap < STEP * size || gap > PICTURE * size) continue;
      const top = line ? line.y + 0.35 * line.size : next.y - gap;
      const bottom = next.y - 0.95 * next.size;
      for (const row of rowsOf(picture, { left, right, top, bottom, size }, scale)) {
        const [first, last] = [row.cells[0]!.left / scale, row.cells.at(-1)!.right / scale];
        const height = (row.bottom - row.top) / scale;
        if (height > HIGHEST * size || last - first < NARROWEST * size) continue;
        const { text, sure } = await readRow(picture, row, size * scale, recogniser);
        if (!WORD.test(text)) continue;
        all.push({ text, sure, left: first, right: last, y: row.bottom / scale, size });
      }
    }
  }
  return all;
}
