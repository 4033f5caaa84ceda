import { groupBy } from '@shared/basics/groupBy';
import { isBeside, type Line } from './lines';

/** On so many pages the same words are a running head; in a shorter file, when they count its pages. */
const FEWEST_PAGES = 4;
/** A gap of so many lines sets a head apart from the text. */
const APART = 1.6;
/** Heads stand in this part of a page's height, at its top or its foot. */
const MARGIN = 0.15;
/** What is so much larger than the text is a title. */
const TITLE = 1.2;

export interface PageLines {
  lines: Line[];
  width: number;
  height: number;
}

/** Says of a line that it never is a running head; `row` is all that stands beside it. */
export type IsText = (text: string, row: readonly string[]) => boolean;

interface Outer {
  line: Line;
  /** The same for all heads that stand at one height in one size. */
  place: string;
  words: string;
  isApart: boolean;
}

/**
 * Takes running heads and page numbers away. They are known by their place: by their words alone, "Perception
 * 26" at the top of four pages would be one, too.
 */
export function withoutRunningHeads(
  pages: readonly PageLines[],
  isText: IsText = () => false,
): PageLines[] {
  const largest = TITLE * sizeOfText(pages);
  // A book may have two of them, one above the other.
  return withoutOuterRows(withoutOuterRows(pages, largest, isText), largest, isText);
}

function withoutOuterRows(
  pages: readonly PageLines[],
  largest: number,
  isText: IsText,
): PageLines[] {
  const outer = pages
    .flatMap((page) => outerRows(page, isText))
    .filter(({ line }) => line.size <= largest);
  const heads = new Set<Line>();
  const isShort = pages.length > 1 && pages.length < FEWEST_PAGES;
  const isRepeated = (same: readonly Outer[]) =>
    same.length >= FEWEST_PAGES || (isShort && same.length === pages.length && countsPages(same));
  for (const here of groupBy(outer, ({ place }) => place).values()) {
    const alike = groupBy(here, ({ words }) => words);
    const repeated = [...alike.values()].filter(isRepeated).flat();
    if (repeated.length === 0) continue;
    const apart = here.filter(({ isApart }) => isApart);
    // Some books leave no gap below their heads. Then hardly anything else stands there.
    if (apart.length <= here.length / 2 && repeated.length < 0.75 * here.length) continue;
    for (const { line, words, isApart } of here) {
      if (isApart || alike.get(words)!.length > 1) heads.add(line);
    }
  }
  return pages.map((page) => ({ ...page, lines: page.lines.filter((line) => !heads.has(line)) }));
}

const countsPages = (rows: readonly Outer[]): boolean => {
  const numbers = rows.map(({ line }) => Number(/\d+/.exec(line.text)?.[0]));
  return numbers.every((number, at) => number === numbers[0]! + at);
};

function outerRows({ lines, height }: PageLines, isText: IsText): Outer[] {
  const downwards = [...lines].sort((a, b) => a.y - b.y);
  return [
    outerRow(downwards, 'top').filter(({ line }) => line.y < MARGIN * height),
    outerRow(downwards.reverse(), 'foot').filter(({ line }) => line.y > (1 - MARGIN) * height),
  ].flatMap((row) => {
    const texts = row.map(({ line }) => line.text.trim());
    return row.filter((_, at) => !isText(texts[at]!, texts));
  });
}

/** What stands beside the first of these lines, with it. */
function outerRow(lines: readonly Line[], edge: string): Outer[] {
  const first = lines[0];
  if (!first) return [];
  const next = lines.find((line) => !isBeside(first, line));
  const isApart = !next || Math.abs(next.y - first.y) > APART * Math.max(first.size, next.size);
  return lines
    .filter((line) => isBeside(first, line))
    .map((line) => ({
      line,
      place: `${edge} ${Math.round(line.y)} ${line.face}`,
      words: wordsOf(line),
      isApart,
    }));
}

/** Figures aside, whichever way they are written. */
const wordsOf = ({ text }: Line): string =>
  text
    .toLowerCase()
    .replace(/\d+|\b[ivxlc]+\b/g, '#')
    .replace(/\s+/g, ' ')
    .trim();

/** The size that most letters have. */
const sizeOfText = (pages: readonly PageLines[]): number =>
  [...lettersBySize(pages)].sort(([, a], [, b]) => b - a)[0]?.[0] ?? 0;

/** How many letters there are of each size, in half points. */
export function lettersBySize(pages: readonly PageLines[]): Map<number, number> {
  const letters = new Map<number, number>();
  for (const { size, text } of pages.flatMap(({ lines }) => lines)) {
    const rounded = Math.round(size * 2) / 2;
    letters.set(rounded, (letters.get(rounded) ?? 0) + text.length);
  }
  return letters;
}
