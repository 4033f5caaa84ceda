import { readScans } from '../scans/readScans';
import { scannedLines, withColumnsBelow } from '../scans/scannedLines';
import { type Box, boxesOf, withBoxes } from './boxes';
import { type Line, linesOf } from './lines';
import { LOST_PAGE } from './lostPages';
import { openPdf, type PdfSource } from './openPdf';
import { pageText } from './pageText';
import { type IsText, type PageLines, withoutRunningHeads } from './runningHeads';

/** What a form field of a page says of itself, as far as it matters here. */
interface FormField {
  fieldName?: string;
  fieldValue?: unknown;
  checkBox?: boolean;
}

export interface PdfReading {
  /** Hears of each page as it is read, and then of each that is recognised. */
  onPage?: (done: number, of: number, isScan: boolean) => void;
  /** Hears of pages that could hardly be recognised, in their order. */
  onUnclear?: (page: number) => void;
  /** Says what never is a running head. */
  isText?: IsText;
  /** Says on which pages it matters in which boxes their lines stand. */
  needsBoxes?: (lines: readonly Line[]) => boolean;
  /** Where recognised texts are kept: with it, pages without text are read from their pictures. */
  scans?: string;
  /** Where a copy of the recognised text lies, for a book that is kept in a campaign. */
  scanCopy?: string;
}

/**
 * The text of every page of a PDF as one reads it, without running heads, and with what was filled into its
 * forms. Run it in a worker: a long book takes a minute, and one that was scanned a few.
 */
export async function pdfPages(source: PdfSource, reading?: PdfReading): Promise<string[]> {
  const pages = await pdfLines(source, reading);
  return pages.map(({ lines, width, form }) => (pageText(lines, width) + form).trim());
}

interface PdfPage extends PageLines {
  /** What was filled into its fields. */
  form: string;
}

/** With fewer letters a page is a picture: its number may be printed on it. */
const FEWEST_LETTERS = 20;

/** With so many letters lost, a page is read from its picture, and so much of its text must be found there. */
const MANY_LOST = 3;
const NEARLY_ALL = 0.9;

/**
 * Browsers print some small capitals and joined letters as shapes that stand for no letter: of "Second attack" only
 * "S a", "ack" is left. Alone, such a shape is a bullet or an ornament.
 */
const LOST = /(?<=\p{L})[\ue000-\uefff]+|[\ue000-\uefff]+(?=\p{L})/gu;
const hasLostLetters = ({ lines }: PageLines): boolean =>
  lines.reduce((sum, { text }) => sum + (text.match(LOST)?.length ?? 0), 0) >= MANY_LOST;

const lettersOn = ({ lines }: PageLines): number =>
  lines.reduce((sum, { text }) => sum + text.trim().length, 0);

/** The lines of every page, without running heads. */
export async function pdfLines(
  source: PdfSource,
  {
    onPage = () => {},
    onUnclear,
    isText,
    needsBoxes = () => false,
    scans,
    scanCopy,
  }: PdfReading = {},
): Promise<PdfPage[]> {
  const pages: PageLines[] = [];
  const forms: string[] = [];
  const boxes = new Map<number, Box[]>();
  const { pdf, close } = await openPdf(source, { hasPictures: false });
  try {
    for (let number = 1; number <= pdf.numPages; number++) {
      const page = await pdf.getPage(number).catch(() => null);
      if (!page) {
        pages.push(DAMAGED);
        forms.push('');
        continue;
      }
      const viewport = page.getViewport({ scale: 1 });
      const { width, height } = viewport;
      const lines = linesOf(await page.getTextContent(), viewport);
      if (needsBoxes(lines)) boxes.set(number - 1, await boxesOf(page, viewport));
      pages.push({ lines, width, height });
      const fields = (await page.getAnnotations().catch(() => [])).flatMap(fieldLine);
      forms.push(fields.length > 0 ? ['\n\nForm fields:', ...fields].join('\n') : '');
      page.cleanup();
      onPage(number, pdf.numPages, false);
    }
  } finally {
    await close();
  }
  if (pages.every(({ lines }) => lines.length === 1 && lines[0]!.text === LOST_PAGE)) {
    throw new Error('This PDF is damaged: none of its pages is in the file');
  }
  const pictures = pages.flatMap((page, at) =>
    lettersOn(page) < FEWEST_LETTERS || hasLostLetters(page) ? at + 1 : [],
  );
  if (scans && typeof source === 'string' && pictures.length > 0) {
    const onScan = (done: number, of: number) => onPage(done, of, true);
    const read = await readScans(source, scans, pictures, onScan, scanCopy);
    const found = pictures.map((number) => ({ ...pages[number - 1]!, scan: read.get(number)! }));
    for (const [at, page] of scannedLines(found).entries()) {
      const { scan } = found[at]!;
      const printed = pages[scan.page - 1]!;
      const isWhole = hasLostLetters(printed) && !scan.isUnclear;
      const least = (isWhole ? NEARLY_ALL : 1) * lettersOn(printed);
      if (lettersOn(page) > least) pages[scan.page - 1] = page;
      if (scan.isUnclear) onUnclear?.(scan.page);
    }
  }
  return withoutRunningHeads(withBoxes(pages, boxes), isText).map((page, at) => ({
    ...withColumnsBelow(page),
    form: forms[at]!,
  }));
}

/** For a page that is in the file, but can't be read. */
const DAMAGED: PageLines = {
  lines: [
    {
      text: LOST_PAGE,
      left: 195,
      right: 417,
      y: 372,
      size: 14,
      face: '',
      fonts: [{ font: '', text: LOST_PAGE }],
    },
  ],
  width: 612,
  height: 792,
};

function fieldLine({ fieldName, fieldValue, checkBox }: FormField): string[] {
  const value = Array.isArray(fieldValue)
    ? fieldValue.join(', ')
    : typeof fieldValue === 'string'
      ? fieldValue.trim()
      : '';
  if (!value) return [];
  if (checkBox) return value === 'Off' ? [] : [`${fieldName || 'Box'}: ticked`];
  return [`${fieldName || 'Field'}: ${value}`];
}
