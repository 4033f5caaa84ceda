import { sentenceOf } from '@main/basics/faults';
import type { Thread } from '@main/jobs/thread';
import { noteText } from '@main/notes/files/noteText';
import { openPdf } from '@main/notes/files/pdf/openPdf';
import { pdfPages } from '@main/notes/files/pdf/pdfPages';
import { scanBeside } from '@main/notes/files/scans/scanTexts';
import type { NoteKind } from '@shared/notes/noteFiles';
import { bookParts } from '@shared/rulebooks/bookParts';

export interface BookFile {
  path: string;
  kind: NoteKind;
}

export interface BookPage {
  /** Its first line, or what it is headed with. */
  heading: string;
  text: string;
}

export interface SeenBook {
  path: string;
  /** How many pages it has. */
  count: number;
  /** Null for a PDF: its text takes a while. */
  pages: BookPage[] | null;
  /** Why it can't be read. */
  failure: string | null;
}

/** Looks into books, and hands each over with what is known of it in a moment. */
export async function lookAtBooks(
  { files }: { files: BookFile[] },
  thread: Thread<SeenBook>,
): Promise<void> {
  for (const { path, kind } of files) {
    try {
      const seen = kind === 'pdf' ? await countPages(path) : await readParts({ path, kind });
      thread.give({ path, failure: null, ...seen });
    } catch (cause) {
      thread.give({ path, count: 0, pages: [], failure: sentenceOf(cause, 'Reading the book') });
    }
  }
}

async function countPages(path: string): Promise<Pick<SeenBook, 'count' | 'pages'>> {
  const { pdf, close } = await openPdf(path);
  const count = pdf.numPages;
  await close();
  return { count, pages: null };
}

async function readParts({ path, kind }: BookFile): Promise<Pick<SeenBook, 'count' | 'pages'>> {
  const parts = bookParts(await noteText(path, kind));
  const pages = parts.map(({ heading, texts }) => ({ heading, text: texts.join('\n') }));
  return { count: pages.length, pages };
}

const LONGEST_HEADING = 80;

/** The text of every page of a PDF that is kept in a campaign. */
export async function readPdfBook(
  { path, scans }: { path: string; scans?: string },
  thread: Thread,
): Promise<BookPage[]> {
  const onPage = (done: number, of: number, isScan: boolean) =>
    thread.progress(`${isScan ? 'Scanned pages:' : 'Page'} ${done} of ${of}`, done, of);
  const pages = await pdfPages(path, { onPage, scans, scanCopy: scanBeside(path) });
  return pages.map((text) => ({
    heading: (text.split('\n', 1)[0] ?? '').slice(0, LONGEST_HEADING),
    text,
  }));
}
