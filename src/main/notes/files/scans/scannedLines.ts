import { groupBy } from '@shared/basics/groupBy';
import { isBeside, type Line } from '../pdf/lines';
import { guttersOf } from '../pdf/readingOrder';
import type { PageLines } from '../pdf/runningHeads';
import { middle, type ScannedLine } from './hocr';
import { unfolded } from './innerColumns';
import type { ScannedPage } from './scanTexts';

/** Letters whose size differs by less are those of the text: a recogniser measures each line anew. */
const SAME_SIZE = 1.12;
/** Figures and brackets are higher than letters, so a line with them seems larger than it is. */
const SAME_WITH_FIGURES = 1.5;
/** So few letters are measured badly, such as the end of a sentence: "once." */
const LOW = /^.{1,12}\.$/;
const FIGURES = /[\d()[\]|/]/;
/** "Room Key 13" has large letters, too, which are measured well. */
const NUMBERED = /^(?:\p{Lu}\p{L}+ )+\d{1,3}$/u;
/** Other sizes, and heights of running heads, that are so close are one. */
const SAME_HEADING = 1.05;
const SAME_HEIGHT = 4;
/** Running heads are short, so their sizes are measured badly: at one height they are the same. */
const SAME_HEAD = 1.65;
/** A column may begin at that height, too, with the text of the one before it. */
const SENTENCE = /^\p{Ll}.*\s|[\p{Ll})]\. \p{Lu}.*\s|\p{Ll}[.,;]$|(?:\b\p{Ll}+ ){4}/u;

/**
 * Sets recognised lines as a printed page has them, in a few sizes and with its heads at one height. No two
 * pages lie on the glass alike.
 */
export function scannedLines(
  scans: readonly { scan: ScannedPage; width: number; height: number }[],
): PageLines[] {
  const lines = scans.flatMap(({ scan }) => scan.lines);
  const ofText = middle(lines.flatMap(({ size, text }) => Array(text.length).fill(size))) ?? 10;
  const isText = ({ size, text }: ScannedLine) =>
    size > ofText / (LOW.test(text) ? SAME_HEAD : SAME_SIZE) &&
    size <
      ofText *
        ((FIGURES.test(text) && !NUMBERED.test(text)) || LOW.test(text)
          ? SAME_WITH_FIGURES
          : SAME_SIZE);
  const others = lines.flatMap((line) => (isText(line) ? [] : Math.log(line.size)));
  const other = oneOfAlike(others, Math.log(SAME_HEADING));
  const sizeOf = (line: ScannedLine) =>
    isText(line) ? ofText : Math.exp(other(Math.log(line.size)));
  const ends = scans.map(({ scan }) => {
    const heights = scan.lines.map(({ y }) => y);
    return [Math.min(...heights), Math.max(...heights)];
  });
  const end = oneOfAlike(ends.flat(), SAME_HEIGHT);
  const heightOf = ({ y }: ScannedLine, at: number): number | undefined => {
    const outer = ends[at]!.find((one) => Math.abs(one - y) < SAME_HEIGHT);
    return outer === undefined ? undefined : end(outer);
  };
  const outer = groupBy(
    scans.flatMap(({ scan }, at) => scan.lines.map((line) => ({ line, y: heightOf(line, at) }))),
    ({ y }) => y,
  );
  const sizeAt = new Map(
    [...outer].map(([y, all]) => [y, middle(all.map(({ line }) => line.size))!] as const),
  );
  return scans.map(({ scan, width, height }, at) => {
    if (scan.byAi !== undefined) return asColumn(scan.byAi, ofText, width);
    const set = (line: ScannedLine): Line => {
      const own = heightOf(line, at);
      const usual = own === undefined ? line.size : sizeAt.get(own)!;
      const isHead =
        line.size < SAME_HEAD * usual && usual < SAME_HEAD * line.size && !SENTENCE.test(line.text);
      const size = sizeOf(isHead ? { ...line, size: usual } : line);
      const usualY = ends[at]!.includes(line.y) ? end(line.y) : line.y;
      // Texts begin at many heights: none may be moved into the next line.
      const y = Math.abs(usualY - line.y) < SAME_HEIGHT ? usualY : line.y;
      const face = `scan ${size > ofText ? Math.round(size * 2) : ''}`;
      return { ...line, y, size, face, fonts: [{ font: 'scan', text: line.text }] };
    };
    const lines = withinColumns(scan.lines.map(set), width).filter(isNoDirt);
    return { lines: inRows(lines, width), width, height };
  });
}

/** A table has cells so near each other, by the size of their letters. */
const NEAR = 8;

/** A dash that stands alone is dirt, and no cell. */
const isNoDirt = (line: Line, _: number, lines: readonly Line[]): boolean => {
  const isNear = ({ left, right }: Line) =>
    left < line.right + NEAR * line.size && right > line.left - NEAR * line.size;
  return (
    /[\p{L}\p{N}]/u.test(line.text) ||
    lines.some((other) => other !== line && isNear(other) && isBeside(other, line))
  );
};

/** Dirt beside a line makes it reach a little into the gap between two columns, which it doesn't bridge. */
function withinColumns(lines: readonly Line[], width: number): Line[] {
  const gutters = guttersOf(lines, width);
  return lines.map((line) => {
    const { left, right, size } = line;
    const before = gutters.find((x) => left < x && left > x - size && right > x + size);
    const behind = gutters.find((x) => right > x && right < x + size && left < x - size);
    return { ...line, left: before ?? left, right: behind ?? right };
  });
}

/**
 * The recogniser takes a table apart, column by column. Here each line comes as it would be drawn: row by row
 * within its column of the page, and what reaches over several columns between what is above and below it.
 */
function inRows(lines: readonly Line[], width: number): Line[] {
  const gutters = guttersOf(lines, width);
  const isAcross = ({ left, right }: Line) => gutters.some((x) => left < x && right > x);
  const across = lines.filter(isAcross).map(({ y }) => y);
  const placeOf = (line: Line) => ({
    line,
    band: across.filter((y) => y < line.y).length + (isAcross(line) ? 0.5 : 0),
    column: isAcross(line) ? 0 : gutters.filter((x) => x <= line.left).length,
  });
  const placed = lines.map(placeOf);
  placed.sort((a, b) => a.band - b.band || a.column - b.column || a.line.y - b.line.y);
  const rows: (typeof placed)[] = [];
  for (const one of placed) {
    const first = rows.at(-1)?.[0];
    const isSame = first?.band === one.band && first.column === one.column;
    if (isSame && isBeside(first.line, one.line)) rows.at(-1)!.push(one);
    else rows.push([one]);
  }
  return rows.flatMap((row) =>
    row.sort((a, b) => a.line.left - b.line.left).map(({ line }) => line),
  );
}

/** A scanned page whose stat blocks have two columns, each with the second one below the first. */
export function withColumnsBelow(page: PageLines): PageLines {
  const { lines, width } = page;
  if (lines[0]?.fonts[0]?.font !== 'scan') return page;
  const own = unfolded(lines, width);
  return own.some((line, at) => line !== lines[at]) ? { ...page, lines: inRows(own, width) } : page;
}

/** For values that stand close together, the one in their middle. */
function oneOfAlike(values: readonly number[], gap: number): (value: number) => number {
  const one = new Map<number, number>();
  let alike: number[] = [];
  const end = () => {
    for (const value of alike) one.set(value, middle(alike)!);
    alike = [];
  };
  for (const value of [...values].sort((a, b) => a - b)) {
    if (alike.length > 0 && value - alike.at(-1)! > gap) end();
    alike.push(value);
  }
  end();
  return (value) => one.get(value) ?? value;
}

/** A text without places, one line below the other, far from where running heads stand. */
function asColumn(text: string, size: number, width: number): PageLines {
  const rows = text.split('\n');
  const depth = rows.length * size * 1.2;
  const lines = rows.flatMap((row, at): Line[] => {
    const text = row.trim();
    if (!text) return [];
    const place = { left: 0.1 * width, right: 0.9 * width, y: depth + at * size * 1.2, size };
    return [{ text, ...place, face: 'scan ', fonts: [{ font: 'scan', text }] }];
  });
  return { lines, width, height: 3 * depth };
}
