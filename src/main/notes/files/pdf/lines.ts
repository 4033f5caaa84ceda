import type { PageViewport } from 'pdfjs-dist';
import type { TextContent } from 'pdfjs-dist/types/src/display/api';

/** Words that stand beside each other without a larger gap. Lengths are points, from the page's top left. */
export interface Line {
  text: string;
  left: number;
  right: number;
  /** Where its letters stand. */
  y: number;
  size: number;
  /** The same for the bold and the plain letters of one family, in one size. */
  face: string;
  /** Its parts, each in one font: bold, italic or plain. */
  fonts: { font: string; text: string }[];
  /** The colour of the box it stands in, where somebody asked for that. */
  box?: string;
  /** It runs up or down the page. */
  isTurned?: boolean;
  /** Of a scan: how sure each of its words was recognised, from 0 to 100. */
  sure?: readonly number[];
}

/** From here on, words of one line are cells of a table, or of two columns. */
const CELL_GAP = 1.5;

/** The lines of a page in the order in which they were drawn. */
export function linesOf({ items, styles }: TextContent, viewport: PageViewport): Line[] {
  const lines: Line[] = [];
  const lettersOf = new Map<Line, number>();
  let isApart = false;
  for (const item of items) {
    if (!('str' in item)) continue;
    const text = item.str;
    if (!text.trim()) {
      isApart ||= text !== '';
      continue;
    }
    const { x, y, size, isTurned } = placeOf(item.transform, viewport.transform);
    const style = styles[item.fontName];
    const face = `${style?.fontFamily} ${style?.ascent.toFixed(2)} ${Math.round(size * 2)}`;
    const right = x + item.width;
    const last = lines.at(-1);
    const gap = last ? (x - last.right) / Math.max(size, last.size) : 0;
    if (last && isBeside(last, { y, size }) && gap > -0.5 && gap < CELL_GAP) {
      const part = last.fonts.at(-1)!;
      const needsBlank = (isApart || gap > 0.2) && !/\s$/.test(last.text) && !/^\s/.test(text);
      // A hyphen that is only seen at the end of a line is a blank without any width.
      const isInWord =
        !isApart && Math.abs(gap) < 0.01 && part.font === item.fontName && isCut(last.text, text);
      const added = (needsBlank ? ' ' : '') + (isInWord ? text.slice(1) : text);
      last.text += added;
      if (part.font === item.fontName) part.text += added;
      else last.fonts.push({ font: item.fontName, text: added });
      last.right = Math.max(last.right, right);
      // A line has the face of its longest part: a bold beginning or a raised letter changes nothing.
      if (text.length > lettersOf.get(last)!) {
        Object.assign(last, { face, size, y });
        lettersOf.set(last, text.length);
      }
    } else {
      const fonts = [{ font: item.fontName, text }];
      const line: Line = { text, left: x, right, y, size, face, fonts };
      if (isTurned) line.isTurned = true;
      lines.push(line);
      lettersOf.set(line, text.length);
    }
    isApart = false;
  }
  return lines;
}

const isCut = (before: string, text: string): boolean =>
  /\p{Ll}$/u.test(before.slice(-2)) && /^ \p{Ll}/u.test(text.slice(0, 3));

/** Whether two texts stand on one line, raised letters and all. */
export const isBeside = (a: Pick<Line, 'y' | 'size'>, b: Pick<Line, 'y' | 'size'>): boolean =>
  Math.abs(a.y - b.y) < 0.45 * Math.max(a.size, b.size);

type Matrix = number[];

/** Where a text stands on the page as it is seen, which may have been turned. */
function placeOf([a, b, c, d, e, f]: Matrix, [A, B, C, D, E, F]: Matrix) {
  return {
    x: A! * e! + C! * f! + E!,
    y: B! * e! + D! * f! + F!,
    size: Math.hypot(c!, d!) || Math.hypot(a!, b!),
    isTurned: Math.abs(B! * a! + D! * b!) > Math.abs(A! * a! + C! * b!),
  };
}
