import { statSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import { basename, extname } from 'node:path';
import { codeOf } from '@main/basics/replaceFile';
import { MB } from '@shared/basics/bytes';
import { counted } from '@shared/basics/counted';
import { NOTE_EXTENSIONS, type NoteKind, noteKind } from '@shared/notes/noteFiles';
import { SKILLS } from '@shared/store/statBlock';
import { docxParagraphs, docxPictures } from './docxReader';
import { decodeText } from './noteText';
import { lostPagesOf, lostPagesText, withoutLostPages } from './pdf/lostPages';
import { pdfPages } from './pdf/pdfPages';
import { refuseTooLarge } from './tooMuch';

/** A piece of a notes file that is read at once. `locator` says where it stands: "pages 3–5". */
interface FilePart {
  locator: string;
  text: string;
}

export interface NotesFileParts {
  name: string;
  kind: NoteKind;
  chunks: FilePart[];
  image: { bytes: Uint8Array; mime: string } | null;
  /** What could not be read. */
  warnings: string[];
}

const MOST_PICTURE_BYTES = 15 * MB;
const MIMES: Record<string, string> = { '.png': 'image/png', '.webp': 'image/webp' };
/** A page with less on it was photographed. */
const FEWEST_LETTERS = 20;

/**
 * Reads a file that the game master chose, in parts for an AI. It also tells whether a file can be kept as
 * a note at all: one that can't be read fails with the reason. Run it in a worker.
 */
export async function readNotesFile(path: string): Promise<NotesFileParts> {
  const name = basename(path);
  const extension = extname(path).toLowerCase();
  if (!NOTE_EXTENSIONS.includes(extension)) {
    throw new Error(
      `${name}: notes must be text, Markdown, Word (.docx), PDF or a picture (PNG, JPEG, WebP)`,
    );
  }
  const kind = noteKind(extension);
  const read = { name, kind, chunks: [], image: null, warnings: [] };
  if (kind === 'text') named(name, () => refuseTooLarge(sizeOf(path)));
  const bytes = await readFile(path).catch((cause) => {
    const why = codeOf(cause) === 'ENOENT' ? 'is not there any more' : 'could not be read';
    throw new Error(`${name} ${why}`, { cause });
  });
  switch (kind) {
    case 'picture':
      if (bytes.length > MOST_PICTURE_BYTES) {
        throw new Error(`${name}: the picture is over 15 MB; save a smaller copy`);
      }
      return {
        ...read,
        chunks: [{ locator: 'the picture', text: '' }],
        image: { bytes, mime: MIMES[extension] ?? 'image/jpeg' },
      };
    case 'word':
      return {
        ...read,
        chunks: chunkBlocks(
          named(name, () => docxParagraphs(bytes)),
          'paragraph',
        ),
        warnings: leftOut(docxPictures(bytes)),
      };
    case 'pdf':
      return { ...read, ...readPages(name, await named(name, () => pdfPages(bytes))) };
    case 'text': {
      const text = decodeText(bytes).replace(/\r\n?/g, '\n');
      const paragraphs = text.split(/\n\s*\n/).filter((paragraph) => paragraph.trim());
      return { ...read, chunks: chunkBlocks(paragraphs, 'paragraph') };
    }
  }
}

const sizeOf = (path: string): number => statSync(path, { throwIfNoEntry: false })?.size ?? 0;

const leftOut = (pictures: number): string[] =>
  pictures > 0
    ? [
        `${counted(pictures, 'picture')} in it can’t be shown here; Word still shows the whole file.`,
      ]
    : [];

/** A failure says which of the chosen files it is about. */
function named<T>(name: string, read: () => T): T {
  const fail = (cause: unknown): never => {
    throw new Error(`${name}: ${(cause as Error).message}`, { cause });
  };
  try {
    const result = read();
    return result instanceof Promise ? (result.catch(fail) as T) : result;
  } catch (cause) {
    return fail(cause);
  }
}

function readPages(name: string, pages: string[]): Pick<NotesFileParts, 'chunks' | 'warnings'> {
  const lost = lostPagesOf(pages);
  const empty = pages.filter((text) => text.length < FEWEST_LETTERS).length;
  if (empty > 0 && empty + lost.length === pages.length) {
    throw new Error(
      `${name}: this PDF has no text (it looks scanned). Save its pages as pictures and import those.`,
    );
  }
  return {
    chunks: chunkBlocks(withoutLostPages(pages), 'page').filter(({ text }) =>
      text.replace(/\[p\d+\]/g, '').trim(),
    ),
    warnings: [
      lost.length > 0 && lostPagesText(lost),
      empty > 0 && `${empty} of ${pages.length} pages have no text (scanned?) and were skipped.`,
    ].filter((warning) => warning !== false),
  };
}

/** So many letters are read at once. */
const CHUNK_CHARS = 9000;
const MARKS = { page: 'p', paragraph: '¶' };

/** Puts pages or paragraphs together into parts, each marked with its number. */
export function chunkBlocks(texts: readonly string[], unit: 'page' | 'paragraph'): FilePart[] {
  const parts: FilePart[] = [];
  let held: string[] = [];
  let size = 0;
  let first = 1;
  /** `last`: the number of what the part ends with. */
  const close = (last: number) => {
    const locator = first === last ? `${unit} ${first}` : `${unit}s ${first}–${last}`;
    if (held.length > 0) parts.push({ locator, text: held.join('\n\n') });
    held = [];
    size = 0;
  };
  texts.forEach((untrimmed, at) => {
    const number = at + 1;
    const text = untrimmed.trim();
    if (size > 0 && size + text.length > CHUNK_CHARS) close(at);
    if (held.length === 0) first = number;
    if (text.length > CHUNK_CHARS) {
      for (let from = 0; from < text.length; ) {
        const end = endOfPart(text, from);
        held.push((from === 0 ? `[${MARKS[unit]}${number}] ` : '') + text.slice(from, end));
        close(number);
        first = number;
        from = end;
      }
    } else {
      held.push(`[${MARKS[unit]}${number}] ${text}`);
      size += text.length;
    }
  });
  close(texts.length);
  return parts;
}

/** At the end of a line, if there is one. */
function endOfPart(text: string, from: number): number {
  const end = from + CHUNK_CHARS;
  const line = text.lastIndexOf('\n', end - 1) + 1;
  return end < text.length && line > from + CHUNK_CHARS / 2 ? line : end;
}

const ABILITIES = ['strength', 'dexterity', 'constitution', 'intelligence', 'wisdom', 'charisma'];
const SHEET_WORDS =
  /proficiency bonus|prof\.? bonus|level \d|hit dice|inspiration|death saves|spell save dc|armor class/;

/** Whether a text is a character sheet rather than notes. */
export function looksLikeCharSheet(text: string): boolean {
  const lower = text.toLowerCase();
  const found = (words: readonly string[]) => words.filter((word) => lower.includes(word)).length;
  const short = ABILITIES.filter((name) => new RegExp(`\\b${name.slice(0, 3)}\\b`).test(lower));
  const skills = SKILLS.map(({ name }) => name.toLowerCase());
  return (
    Math.max(found(ABILITIES), short.length) >= 5 && found(skills) >= 10 && SHEET_WORDS.test(lower)
  );
}
