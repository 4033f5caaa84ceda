import { startOf } from '@shared/basics/shortened';

/** Sizes of a text seen from afar, in units of the board. */
const SIZES = [44, 38, 32, 27, 23, 19, 16];
/** How large a text is on the screen at most, and at least: smaller ones can't be read. */
const LARGEST_PX = 11;
const SMALLEST_PX = 6.4;
/** So much wider than its line a word may be: it is drawn with narrower letters there, in one piece. */
const SQUEEZABLE = 1.5;

export interface FarText {
  size: number;
  lines: string[];
}

/** How wide a text is, as a multiple of its size. */
export type WidthOf = (text: string) => number;

/**
 * Sets a text as large as its room allows. What has no room even in the smallest size that can be read
 * is cut; null where nothing can be read.
 */
export function fitText(
  text: string,
  room: { w: number; h: number },
  zoom: number,
  widthOf: WidthOf,
): FarText | null {
  const sizes = SIZES.filter((size) => size * zoom <= LARGEST_PX && size * zoom >= SMALLEST_PX);
  const smallest = sizes.at(-1);
  if (!smallest) return null;
  const pieces = piecesOf(text);
  const widest = Math.max(...pieces.map((piece) => widthOf(piece.trimStart())));
  for (const size of sizes) {
    if (widest * size > room.w) continue;
    const lines = wrap(pieces, room.w / size, widthOf);
    if (lines.length * size <= room.h) return { size, lines: lines.map(withoutGap) };
  }
  const lines = wrap(pieces, room.w / smallest, widthOf);
  const count = Math.max(1, Math.floor(room.h / smallest));
  const whole = lines.map(withoutGap);
  if (lines.length <= count) return { size: smallest, lines: whole };
  const rest = lines
    .slice(count - 1)
    .join('')
    .trimStart();
  const share = room.w / smallest / widthOf(rest);
  const cut = `${startOf(rest, Math.floor(rest.length * share) - 1).trimEnd()}…`;
  return { size: smallest, lines: [...whole.slice(0, count - 1), cut] };
}

/** A text as lines may break it: before each word, whose gap it keeps, and after a hyphen. */
const piecesOf = (text: string): string[] => text.match(/\s*(?:[^\s-]*-+|[^\s-]+)/g) ?? [text];

const withoutGap = (line: string): string => line.trimStart();

/**
 * Only words are measured: there are far fewer of them than lines. One that no line has room for,
 * even with narrow letters, goes on in the next. Lines keep the gap before them.
 */
function wrap(pieces: string[], width: number, widthOf: WidthOf): string[] {
  const space = widthOf(' ');
  const lines: string[] = [];
  let line = '';
  let lineW = 0;
  for (const piece of pieces) {
    const word = piece.trimStart();
    const wordW = widthOf(word);
    const besideW = lineW + (word === piece ? 0 : space) + wordW;
    if (line && besideW > width) {
      lines.push(line);
      line = piece;
      lineW = wordW;
    } else {
      line += piece;
      lineW = line === piece ? wordW : besideW;
    }
    while (lineW > width * SQUEEZABLE && line.length > 1) {
      const count = Math.max(1, Math.floor((line.length * width) / lineW));
      lines.push(line.slice(0, count));
      lineW *= 1 - count / line.length;
      line = line.slice(count);
    }
  }
  return [...lines, line];
}
