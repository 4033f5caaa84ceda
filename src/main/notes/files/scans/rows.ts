import type { Canvas } from '@napi-rs/canvas';
import { type Word, wordsOfHocr } from './hocr';
import type { Recogniser } from './recogniser';

/*
 * A second look at a part of a page, row by row: what is small, or stands alone, is overlooked among all the rest.
 */

/** Points, from the page's top left; `size` is that of its letters. */
export interface Area {
  left: number;
  right: number;
  top: number;
  bottom: number;
  size: number;
}

/** What stands in the cells of a row, and how sure each word is. Some are overlooked in one size of letters, and read in another. */
export async function readRow(
  picture: Canvas,
  row: Row,
  size: number,
  recogniser: Recogniser,
): Promise<{ text: string; sure: number[] }> {
  const cells = row.cells.map((): Word[] => []);
  for (const letters of LETTERS) {
    if (cells.every(({ length }) => length > 0)) break;
    const { closed, places } = await closeTogether(picture, row, letters / size);
    const words = wordsOfHocr(recogniser.readLine(closed));
    for (const [at, { left, right }] of places.entries()) {
      const isInCell = (word: Word) =>
        word.left + word.right > 2 * left && word.left + word.right < 2 * right;
      if (cells[at]!.length === 0) cells[at] = words.filter(isInCell);
    }
  }
  const words = cells.flat();
  return { text: words.map(({ text }) => text).join(' '), sure: words.map(({ sure }) => sure) };
}

/** Dots of the picture. */
export interface Row {
  top: number;
  bottom: number;
  /** From where to where there is ink, with the blanks between words left out. */
  cells: { left: number; right: number }[];
}

const DARK = 150;
/** Parts of a letter's height. */
const BETWEEN_CELLS = 0.45;
const LOWEST_ROW = 0.35;
const TALLEST_ROW = 1.3;
const SMALLEST_CELL = 0.12;

/** Where ink stands between empty rows of the picture; the lines of a frame are no ink. */
export function rowsOf(picture: Canvas, area: Area, scale: number): Row[] {
  const size = area.size * scale;
  const x0 = Math.max(0, Math.round(area.left * scale));
  const y0 = Math.max(0, Math.round(area.top * scale));
  const width = Math.min(picture.width, Math.round(area.right * scale)) - x0;
  const height = Math.min(picture.height, Math.round(area.bottom * scale)) - y0;
  if (width < 1 || height < 1) return [];
  const { data } = picture.getContext('2d').getImageData(x0, y0, width, height);
  const darkIn = (left: number, top: number, right: number, bottom: number): number => {
    let count = 0;
    for (let y = top; y < bottom; y++) {
      for (let x = left; x < right; x++) if (data[(y * width + x) * 4]! < DARK) count++;
    }
    return count;
  };
  const isFrame = Array.from(
    { length: width },
    (_, x) => darkIn(x, 0, x + 1, height) > 0.7 * height,
  );
  const inkAt = (x: number, top: number, bottom: number) =>
    isFrame[x] ? 0 : darkIn(x, top, x + 1, bottom);
  const ink = Array.from({ length: height }, (_, y) => {
    let dark = 0;
    for (let x = 0; x < width; x++) dark += inkAt(x, y, y + 1);
    return dark < 0.5 * width ? dark : 0;
  });
  return rowsIn(ink, TALLEST_ROW * size)
    .filter(({ from, to }) => to - from > LOWEST_ROW * size)
    .map(({ from: top, to: bottom }) => ({
      top: y0 + top,
      bottom: y0 + bottom,
      cells: spans(width, BETWEEN_CELLS * size, (x) => inkAt(x, top, bottom) > 0)
        .filter(({ from, to }) => to - from > SMALLEST_CELL * size)
        .map(({ from, to }) => ({ left: x0 + from, right: x0 + to })),
    }))
    .filter(({ cells }) => cells.length > 0);
}

/** Where little ink lies between two rows, such as dust, they are taken apart. */
function rowsIn(
  ink: readonly number[],
  tallest: number,
  least = 1,
): { from: number; to: number }[] {
  return spans(ink.length, 0, (y) => ink[y]! > least).flatMap(({ from, to }) => {
    if (to - from <= tallest) return [{ from, to }];
    const parts = rowsIn(ink.slice(from, to), tallest, least * 2);
    return parts.map((part) => ({ from: from + part.from, to: from + part.to }));
  });
}

/** From where to where something is, in one where less than `gap` lies between. */
function spans(length: number, gap: number, isThere: (at: number) => boolean) {
  const found: { from: number; to: number }[] = [];
  for (let at = 0; at < length; at++) {
    if (!isThere(at)) continue;
    const last = found.at(-1);
    if (last && at - last.to <= gap) last.to = at + 1;
    else found.push({ from: at, to: at + 1 });
  }
  return found;
}

/** So many dots high are lines of text that a recogniser reads well. */
const LETTERS = [48, 36, 60];
const BLANK = 40;
const ROOM = 24;
/** Dots around a letter that are a little grey. */
const EDGE = 2;

/**
 * A row as a line of text has it, with small blanks, and where its cells stand there: single digits far from
 * everything else are overlooked.
 */
async function closeTogether(picture: Canvas, { top, bottom, cells }: Row, larger: number) {
  const { createCanvas } = await import('@napi-rs/canvas');
  const [blank, room] = [BLANK / larger, ROOM / larger];
  const width = cells.reduce((sum, { left, right }) => sum + right - left + blank, blank);
  const height = bottom - top + 2 * room;
  const row = createCanvas(Math.ceil(width * larger), Math.ceil(height * larger));
  const context = row.getContext('2d');
  context.fillStyle = '#fff';
  context.fillRect(0, 0, row.width, row.height);
  context.imageSmoothingQuality = 'high';
  context.scale(larger, larger);
  const places: { left: number; right: number }[] = [];
  let x = blank;
  for (const { left, right } of cells) {
    const own = [right - left + 2 * EDGE, bottom - top + 2 * EDGE] as const;
    context.drawImage(picture, left - EDGE, top - EDGE, ...own, x - EDGE, room - EDGE, ...own);
    const end = x + right - left;
    places.push({ left: (x - blank / 2) * larger, right: (end + blank / 2) * larger });
    x = end + blank;
  }
  return { closed: context.getImageData(0, 0, row.width, row.height), places };
}
