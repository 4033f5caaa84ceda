import type { Line } from '@main/notes/files/pdf/lines';
import { labelled, sectionOf } from './words';

/** What stands around a line is at most so many times its size away. */
const NEAR = 4;
/** So many lines below another in one size make it a size of the text. */
const FEWEST_LINES = 5;

/** Words of a stat block that may be set small, above their numbers. */
const STAT_WORD = /^(?:str|dex|con|int|wis|cha|mod|save|score|casting|range|comp|dur)/i;

/**
 * Takes away what is printed below pictures: a short line that stands alone between larger ones, in letters that no
 * text is set in. Where a picture stands within an entry, it would become a part of its text.
 */
export function withoutCaptions<Page extends { lines: Line[] }>(pages: readonly Page[]): Page[] {
  const ofText = sizesOfText(pages);
  // On a scan the size of each line is only guessed.
  const isCaption = (line: Line, lines: readonly Line[]): boolean =>
    line.fonts[0]?.font !== 'scan' &&
    !ofText.has(sizeOf(line)) &&
    isWords(line.text.trim()) &&
    isSmallAmong(line, lines);
  const isPicture = ({ lines: [line, ...others] }: Page): boolean =>
    others.length === 0 &&
    line !== undefined &&
    line.fonts[0]?.font !== 'scan' &&
    sizeOf(line) <= Math.max(...ofText) &&
    isWords(line.text.trim()) &&
    !/[.!?]['"’”]?$/.test(line.text.trim());
  return pages.map((page) => ({
    ...page,
    lines: isPicture(page) ? [] : page.lines.filter((line) => !isCaption(line, page.lines)),
  }));
}

const sizeOf = ({ size }: Line): number => Math.round(size * 4);

/** In which sizes there are paragraphs. */
function sizesOfText(pages: readonly { lines: Line[] }[]): Set<number> {
  const below = new Map<number, number>();
  for (const { lines } of pages) {
    for (const [at, line] of lines.entries()) {
      const before = lines[at - 1];
      const step = before ? (line.y - before.y) / line.size : 0;
      if (step < 0.8 || step > 1.8 || sizeOf(line) !== sizeOf(before!)) continue;
      below.set(sizeOf(line), (below.get(sizeOf(line)) ?? 0) + 1);
    }
  }
  return new Set([...below].flatMap(([size, count]) => (count < FEWEST_LINES ? [] : size)));
}

const isWords = (text: string): boolean =>
  text.length > 3 &&
  text.length < 90 &&
  /\p{Ll}/u.test(text) &&
  !STAT_WORD.test(text) &&
  !labelled(text) &&
  !sectionOf(text);

function isSmallAmong(line: Line, lines: readonly Line[]): boolean {
  const around = lines.filter(
    (other) =>
      other !== line &&
      Math.abs(other.y - line.y) < NEAR * line.size &&
      Math.min(other.right, line.right) > Math.max(other.left, line.left) - line.size,
  );
  return around.length > 0 && around.every(({ size }) => size > 1.1 * line.size);
}
