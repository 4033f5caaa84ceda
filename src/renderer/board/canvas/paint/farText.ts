/** Sizes of a text seen from afar, in units of the board. */
const SIZES = [44, 38, 32, 27, 23, 19, 16];
/** How large a text is on the screen at most, and at least: smaller ones can't be read. */
const LARGEST_PX = 11;
const SMALLEST_PX = 6.4;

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
  const widest = Math.max(...wordsOf(text).map(widthOf));
  for (const size of sizes) {
    if (widest * size > room.w) continue;
    const lines = wrap(text, room.w / size, widthOf);
    if (lines.length * size <= room.h) return { size, lines };
  }
  const lines = wrap(text, room.w / smallest, widthOf);
  const count = Math.max(1, Math.floor(room.h / smallest));
  if (lines.length <= count) return { size: smallest, lines };
  const rest = lines.slice(count - 1).join(' ');
  const share = room.w / smallest / widthOf(rest);
  const cut = `${rest.slice(0, Math.floor(rest.length * share) - 1).trimEnd()}…`;
  return { size: smallest, lines: [...lines.slice(0, count - 1), cut] };
}

const wordsOf = (text: string): string[] => text.split(/\s+/);

/** Only words are measured: there are far fewer of them than lines. */
function wrap(text: string, width: number, widthOf: WidthOf): string[] {
  const space = widthOf(' ');
  const lines: string[] = [];
  let line = '';
  let lineW = 0;
  for (const word of wordsOf(text)) {
    const wordW = widthOf(word);
    if (line && lineW + space + wordW > width) {
      lines.push(line);
      line = word;
      lineW = wordW;
    } else {
      line = line ? `${line} ${word}` : word;
      lineW += lineW ? space + wordW : wordW;
    }
  }
  return [...lines, line];
}
