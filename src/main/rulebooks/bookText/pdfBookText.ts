import type { Line } from '@main/notes/files/pdf/lines';
import { stepsOf, textOfRuns } from '@main/notes/files/pdf/pageText';
import { type PdfReading, pdfLines } from '@main/notes/files/pdf/pdfPages';
import { runsOf } from '@main/notes/files/pdf/readingOrder';
import { type IsText, lettersBySize, type PageLines } from '@main/notes/files/pdf/runningHeads';
import { withoutCaptions } from './captions';
import { UNSURE_WORD } from './lines';
import { withMarginHeads, withRatedNames, withWideHeads } from './marginHeads';
import { PageOrder } from './pageOrder';
import { withHoles } from './scannedHoles';
import { SCAN_FRAME } from './scannedNames';
import { isName, labelled, sectionOf } from './words';

/** What is so much larger than the text is a heading. */
const HEADING = 1.12;
/** A size is one of the text's own when so many of all letters have it. */
const TEXT_SHARE = 0.08;

/**
 * The pages of a PDF with the marks by which `toLines` knows headings, what is set apart at the beginning of
 * a line, and which letters it is set in.
 */
export async function pdfBookText(path: string, reading: PdfReading): Promise<string[]> {
  let hasBlock = false;
  /** A block goes on on the next page, and a long one on the one after that. */
  const needsBoxes = (lines: readonly Line[]) => {
    const had = hasBlock;
    hasBlock = lines.some(
      ({ text }) => IS_FIGURE.test(text.trim()) || sectionOf(text.trim()) !== undefined,
    );
    return had || hasBlock;
  };
  const own = { ...reading, isText: isStatText, needsBoxes };
  const pages = withoutCaptions((await pdfLines(path, own)).map(withoutTurned).map(withInitials));
  const usual = stepInText(pages);
  const marked = marker(pages, usual);
  const order = new PageOrder();
  return pages.map(({ lines, width }) => {
    const own = withMarginHeads(withRatedNames(marked(lines)));
    const isScan = own[0]?.fonts[0]?.font === SCAN;
    const runs = isScan
      ? order.nextOfScan(withWideHeads(withHoles(own), width), width)
      : order.next(own, width);
    return withWholeMarks(textOfRuns(runs, (step) => gapMark(step / usual)));
  });
}

/** A chapter's name that runs up the margin would get into the text beside it. */
function withoutTurned<Page extends { lines: Line[] }>(page: Page): Page {
  const upright = page.lines.filter(({ isTurned }) => !isTurned);
  return upright.length > 0.5 * page.lines.length ? { ...page, lines: upright } : page;
}

/** The large first letter of a chapter may be drawn before everything else. It belongs to the first line beside it. */
function withInitials<Page extends { lines: Line[] }>(page: Page): Page {
  const firstLines = new Map<Line, Line>();
  for (const initial of page.lines) {
    if (!/^\p{Lu}$/u.test(initial.text.trim())) continue;
    const beside = page.lines
      .filter(
        ({ size, left, y }) =>
          initial.size > 1.8 * size &&
          left > initial.left &&
          left < initial.right + 2 * size &&
          y > initial.y - initial.size &&
          y <= initial.y,
      )
      .sort((a, b) => a.y - b.y)[0];
    if (beside) firstLines.set(beside, initial);
  }
  if (firstLines.size === 0) return page;
  const initials = new Set(firstLines.values());
  const lines = page.lines.flatMap((line) => {
    const initial = firstLines.get(line)?.text.trim();
    if (!initial) return initials.has(line) ? [] : line;
    const [first, ...others] = line.fonts;
    const fonts = [{ ...first!, text: initial + first!.text }, ...others];
    return { ...line, text: initial + line.text, fonts };
  });
  return { ...page, lines };
}

/** Only on pages with stat blocks is it worth the time to look for boxes. */
const IS_FIGURE = /^(?:AC|HP|Armou?r Class|Hit Points|ARMOU?R CLASS|HIT POINTS)(?=\W*(?:\d|$))/;

/** A stat block may go on at the top of a page: with "Actions", or with the scores in its table. */
const isStatText: IsText = (text, row) =>
  sectionOf(text) !== undefined ||
  /\D/.test(labelled(text)?.value ?? '') ||
  /^(?:AC|Armou?r Class) \d\d$/.test(text) ||
  /^(?:str|dex|con|int|wis|cha)\b.*\d|^(?:tiny|small|medium|large|huge|gargantuan)\b.*,/i.test(
    text,
  ) ||
  row.flatMap((one) => one.split(' ')).filter((one) => IS_SCORE.test(one)).length > 2;
const IS_SCORE = /^\(?[-+−]?\d{1,2}\)?$/;

/** Justified lines come in pieces, and a long heading takes two lines: each has its marks only once. */
const withWholeMarks = (text: string): string =>
  text
    .replace(/\*\* \[f\d+\] \*\*/g, ' ')
    .replace(/(?<=[^\s\]]) #{1,6} (?=\S)/g, ' ')
    .replace(/^((?:\[g\d+\] )?)(#+) (.+)\n\n?(?:\[g(?:\d|1[0-2])\] )?\2 (?=\S)/gm, '$1$2 $3 ');

/** From line to line within paragraphs: hardly anything stands closer together. */
function stepInText(pages: readonly PageLines[]): number {
  const steps = pages.flatMap(({ lines, width }) => stepsOf(runsOf(lines, width)));
  return steps.sort((a, b) => a - b)[Math.floor(steps.length * 0.07)] ?? 1.2;
}

/** "[g25] " for a line that stands two and a half lines below the one before. */
const gapMark = (steps: number): string => `[g${Math.min(99, Math.round(steps * 10))}] `;

function marker(pages: readonly PageLines[], usual: number): (lines: readonly Line[]) => Line[] {
  const sizes = [...lettersBySize(pages)];
  const letters = sizes.reduce((sum, [, count]) => sum + count, 0);
  const ofText = sizes.filter(([, count]) => count > TEXT_SHARE * letters).map(([size]) => size);
  const largest = Math.max(0, ...ofText);
  const headings = sizes
    .map(([size]) => size)
    .filter((size) => size > HEADING * largest)
    .sort((a, b) => b - a);
  const { isPlain, common } = plainFonts(pages, HEADING * largest);
  const frames = new Map([[SCAN, Number(SCAN_FRAME)]]);
  let frame = 0;
  const markedLine = (line: Line, paragraph: readonly Line[]): Line => {
    const isScan = line.fonts[0]?.font === SCAN;
    const size = Math.round(line.size * 2) / 2;
    const level = headings.indexOf(size) + 1;
    const text = isScan ? withDoubts(line, level > 0) : line.text.trim();
    if (text.length < 2) return line; // the large first letter of a chapter
    if (level > 0) {
      return {
        ...line,
        face: `heading ${level}`,
        text: `${'#'.repeat(Math.min(level, 6))} ${text}`,
      };
    }
    // What is all bold is set in whatever stands before it.
    const plain = mainPart(paragraph, common);
    const key = plain && (isScan ? SCAN : `${plain.font} ${size} ${line.box ?? ''}`);
    if (key && !frames.has(key)) frames.set(key, frames.size);
    if (key) frame = frames.get(key)!;
    const lead = leadOf(line, isPlain);
    const rest = text.slice(lead.length);
    return { ...line, face: `text ${frame}`, text: `[f${frame}] ${lead && `**${lead}**`}${rest}` };
  };
  return (lines) =>
    paragraphsOf(lines, usual, isPlain).flatMap((paragraph) =>
      paragraph.map((line) => markedLine(line, paragraph)),
    );
}

/** Lines that go on with each other: one of them can be all in italics, and another has none. */
function paragraphsOf(
  lines: readonly Line[],
  usual: number,
  isPlain: ReadonlySet<string>,
): Line[][] {
  const goesOn = (last: Line, line: Line) => {
    const step = (line.y - last.y) / line.size;
    const isBelow = step > 0.8 && step < 1.1 * usual && line.left < last.right;
    const [first] = line.fonts;
    const isMixed = last.fonts.length + line.fonts.length > 2;
    return isBelow && isPlain.has(first!.font) && (isMixed || last.fonts[0]!.font === first!.font);
  };
  const paragraphs: Line[][] = [];
  for (const line of lines) {
    const last = paragraphs.at(-1);
    if (last && goesOn(last.at(-1)!, line)) last.push(line);
    else paragraphs.push([line]);
  }
  return paragraphs;
}

/** The font of what was recognised: nobody knows its letters. */
const SCAN = 'scan';

/** So sure must a recogniser be of a name, which nothing else may tell. */
const SURE = 75;

/** A scanned line with marks before the words of a name that may be others. */
function withDoubts({ text, sure }: Line, isHeading: boolean): string {
  const own = withoutFrame(text.trim());
  if (!isHeading && !(sure && isName(own))) return own;
  const unsure = new Set(text.split(' ').filter((_, at) => (sure?.[at] ?? 0) < SURE));
  return own
    .split(' ')
    .map((word) => (unsure.has(word) ? UNSURE_WORD + word : word))
    .join(' ');
}

/** The lines around a box look like letters to a recogniser, and so do stains. */
const withoutFrame = (text: string): string =>
  text
    .replace(/^[|[\]_]+\s+|\s+(?:[|[\]_]+|[IlL!]_?)$/g, '')
    .replace(/^(?:[^\p{L}\p{N}\s"“'‘(+•—–-]{1,2}|[b-zB-HJ-Z])\s+(?=\p{Lu}\p{Ll})/u, '');

/** What a text is set in, although "Melee or Ranged Weapon Attack:" may take most of it in italics. */
function mainPart(lines: readonly Line[], common: ReadonlyMap<string, number>) {
  const fonts = lines.flatMap((line) => line.fonts);
  const text = lines.map((line) => line.text).join('');
  const parts = fonts.filter((part) => common.has(part.font));
  const long = parts.filter((part) => part.text.length > 0.2 * text.length);
  return (long.length > 0 ? long : parts).sort(
    (a, b) => common.get(b.font)! - common.get(a.font)! || b.text.length - a.text.length,
  )[0];
}

/** What a line begins with in other letters than those of the text, up to the end of a sentence. */
function leadOf({ fonts }: Line, isPlain: ReadonlySet<string>): string {
  const end = fonts.findIndex(({ font }) => isPlain.has(font));
  const lead = fonts
    .slice(0, end < 0 ? undefined : end)
    .map(({ text }) => text)
    .join('')
    .trim();
  return /^(?:[^.!(]|\([^)]*\))*[.!](?=\s)/.exec(lead)?.[0] ?? lead;
}

/** A plain font has so many of all letters when much of the text is set in it. */
const FONT_SHARE = 0.05;

/** A font is plain when whole lines are set in it: bold and italic letters only begin them. */
function plainFonts(pages: readonly PageLines[], largest: number) {
  const counts = new Map<string, { lines: number; whole: number; letters: number }>();
  let all = 0;
  for (const { fonts, size, text } of pages.flatMap(({ lines }) => lines)) {
    if (size > largest || text.length < 15) continue;
    const letters = new Map<string, number>();
    for (const { font, text } of fonts) letters.set(font, (letters.get(font) ?? 0) + text.length);
    for (const [font, count] of letters) {
      const known = counts.get(font) ?? { lines: 0, whole: 0, letters: 0 };
      counts.set(font, known);
      known.lines++;
      known.letters += count;
      all += count;
      if (count > 0.8 * text.length) known.whole++;
    }
  }
  const plain = [...counts].filter(([, { lines, whole }]) => whole > 0.35 * lines);
  const common = plain.flatMap(([font, { letters }]): [string, number][] =>
    letters > FONT_SHARE * all ? [[font, letters]] : [],
  );
  return {
    isPlain: new Set(plain.map(([font]) => font)),
    /** With the number of their letters. */
    common: new Map(common),
  };
}
