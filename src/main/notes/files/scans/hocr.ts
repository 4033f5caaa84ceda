/** Words that were recognised beside each other. Lengths are points, from the page's top left. */
export interface ScannedLine {
  text: string;
  left: number;
  right: number;
  /** Where its letters stand. */
  y: number;
  size: number;
  /** How sure the recogniser is of each of its words, from 0 to 100; unknown in what older versions read. */
  sure?: number[];
}

export interface Recognised {
  lines: ScannedLine[];
  /** How sure the recogniser is of its words, from 0 to 100. */
  confidence: number;
}

export interface Word {
  text: string;
  left: number;
  right: number;
  sure: number;
}

/** From here on, words of one line are cells of a table, or of two columns. */
const CELL_GAP = 1.5;
/** So unsure of every word of a line is the recogniser only where there is none: on a stain, in a drawing. */
const DIRT = 40;

const LINE =
  /<span class='ocr_(?:line|header|caption|textfloat)'[^>]*title="([^"]*)">([\s\S]*?)<\/span>\s*<\/span>/g;
const WORD =
  /<span class='ocrx_word'[^>]*title='bbox (\d+) \d+ (\d+) \d+; x_wconf (\d+)'[^>]*>([\s\S]*?)<\/span>/g;

/** Reads what the recogniser says of a page so many points wide; each takes `scale` pixels of its picture. */
export function linesOfHocr(hocr: string, pageWidth: number, scale: number): Recognised {
  const lines: (ScannedLine & { slope: number })[] = [];
  const sure: number[] = [];
  for (const [, title, inner] of hocr.matchAll(LINE)) {
    const words = wordsOfHocr(`${inner}</span>`);
    if (isDirt(words)) continue;
    sure.push(...words.map((word) => word.sure));
    const [left, , , bottom] = numbers(title!, 'bbox');
    const [slope = 0, above = 0] = numbers(title!, 'baseline');
    const [size = 0] = numbers(title!, 'x_size');
    for (const cell of cellsOf(words, size)) {
      const [from, to] = [cell[0]!.left, cell.at(-1)!.right];
      lines.push({
        text: cell.map(({ text }) => text).join(' '),
        left: from / scale,
        right: to / scale,
        y: (bottom! + above + slope * (from - left!)) / scale,
        size: size / scale,
        sure: cell.map(({ sure }) => sure),
        slope,
      });
    }
  }
  return {
    lines: straight(lines, pageWidth / 2),
    confidence: sure.reduce((a, b) => a + b, 0) / (sure.length || 1),
  };
}

export const wordsOfHocr = (hocr: string): Word[] =>
  [...hocr.matchAll(WORD)].map(([, left, right, sure, text]) => ({
    text: plain(text!),
    left: Number(left),
    right: Number(right),
    sure: Number(sure),
  }));

function isDirt(words: readonly Word[]): boolean {
  const text = words.map(({ text }) => text).join('');
  if (!/[\p{L}\p{N}]/u.test(text)) return true;
  // Figures are no words, so it's never sure of them.
  return !/^[-+\d().,—=]{2,}$/.test(text) && words.every(({ sure }) => sure < DIRT);
}

function cellsOf(words: readonly Word[], size: number): Word[][] {
  const cells: Word[][] = [];
  for (const word of words) {
    const last = cells.at(-1);
    if (last && word.left - last.at(-1)!.right < CELL_GAP * size) last.push(word);
    else cells.push([word]);
  }
  return cells;
}

/** A page that lay askew on the glass: its lines are turned back, so that columns stand side by side. */
function straight(
  lines: readonly (ScannedLine & { slope: number })[],
  center: number,
): ScannedLine[] {
  const slope = middle(lines.filter(({ text }) => text.length > 20).map(({ slope }) => slope)) ?? 0;
  return lines.map(({ slope: _, ...line }) => ({
    ...line,
    y: line.y - slope * (line.left - center),
  }));
}

/** The one in the middle, of all in their order. */
export const middle = (values: readonly number[]): number | undefined =>
  [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)];

const numbers = (title: string, name: string): number[] =>
  (new RegExp(`\\b${name} ([-\\d. ]+)`).exec(title)?.[1] ?? '').trim().split(' ').map(Number);

const SIGNS: Record<string, string> = { amp: '&', lt: '<', gt: '>', quot: '"', '#39': "'" };

const plain = (text: string): string =>
  text
    .replace(/<[^>]*>/g, '')
    .replace(',,', ',')
    .replace(/&(amp|lt|gt|quot|#39);/g, (_, name: string) => SIGNS[name]!)
    .trim();
