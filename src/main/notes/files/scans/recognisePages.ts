import type { Thread } from '@main/jobs/thread';
import { openPdf } from '../pdf/openPdf';
import { cleanPicture } from './cleanPicture';
import { drawPage, readableWidth } from './drawPage';
import { linesOfHocr, type Recognised } from './hocr';
import { withLostLines } from './lostLines';
import { openRecogniser } from './recogniser';
import type { ScannedPage } from './scanTexts';
import { withScoreTables } from './scoreTables';
import { withSurerNames } from './unsureNames';

/** Reads pages of a PDF from their pictures, and hands each over at once. */
export async function recognisePages(
  { path, pages }: { path: string; pages: readonly number[] },
  thread: Thread<ScannedPage>,
): Promise<void> {
  const recogniser = await openRecogniser();
  const { pdf, close } = await openPdf(path);
  try {
    for (const number of pages) {
      const page = await pdf.getPage(number);
      const { width } = page.getViewport({ scale: 1 });
      const drawn = await drawPage(page, readableWidth(page));
      page.cleanup();
      const scale = drawn.width / width;
      const asScanned = drawn.getContext('2d').getImageData(0, 0, drawn.width, drawn.height);
      const picture = await cleanPicture(drawn, scale);
      const dots = picture.getContext('2d').getImageData(0, 0, picture.width, picture.height);
      const read = linesOfHocr(recogniser.read(dots), width, scale);
      const found = await withLostLines(read.lines, picture, scale, recogniser);
      const named = await withSurerNames(found, picture, scale, recogniser);
      const lines = await withScoreTables(named, picture, scale, recogniser);
      // The faintest print goes with the shade of the paper: such a page is no picture without text.
      const isFaint = () => isUnclear(linesOfHocr(recogniser.read(asScanned), width, scale));
      const isHard = isUnclear(read) || (wordCount(read) < MANY_WORDS && isFaint());
      thread.give({ page: number, lines, isUnclear: isHard });
    }
  } finally {
    await close();
    recogniser.close();
  }
}

/** Of a page with little text, such as a cover, nobody misses much. */
const MANY_WORDS = 40;
const SURE = 60;

const wordCount = ({ lines }: Recognised): number =>
  lines.reduce((sum, { text }) => sum + (text.match(/[A-Za-z]{3,}/g)?.length ?? 0), 0);

export const isUnclear = (read: Recognised): boolean =>
  read.confidence < SURE && wordCount(read) >= MANY_WORDS;
