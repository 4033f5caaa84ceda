import { readFile, stat } from 'node:fs/promises';
import { basename, extname } from 'node:path';
import { readDocxBlocks } from '@main/notes/files/docxReader';
import { chunkBlocks } from '@main/notes/files/notesFile';
import { decodeText } from '@main/notes/files/noteText';
import { lostPagesOf, withoutLostPages } from '@main/notes/files/pdf/lostPages';
import type { PdfReading } from '@main/notes/files/pdf/pdfPages';
import { TooMuch } from '@main/notes/files/tooMuch';
import { type Block, type Run, runsText } from '@shared/notes/blocks';
import { noteKind } from '@shared/notes/noteFiles';
import type { BookPart } from './lines';
import { pdfBookText } from './pdfBookText';

export interface BookFileText {
  parts: BookPart[];
  /** Pictures of its pages can be made. */
  pdf: boolean;
  /** The pages that a PDF lacks, from 1. */
  lostPages: number[];
  /** Those that have no text. */
  emptyPages: number[];
  /** Those whose text was recognised, and much of it guessed. */
  unclearPages: number[];
  /** Pages, or paragraphs of what was never printed. */
  length: number;
}

/** A page with less on it is a picture. */
const FEWEST_LETTERS = 20;
/** What is shorter is no book. */
const FEWEST_IN_BOOK = 200;

/** What the game master chose is none, or has no text. */
export class NoBookText extends Error {}

const NO_BOOK = 'Choose a PDF, Word or text file (pictures are not read here).';
const NO_TEXT =
  'This file has almost no text that Corvane could read, even from its page pictures. A Word or text copy of the book works too.';

const noWords = (file: string) =>
  `${file} has no text to read: no words were found on its pages, even read as pictures.`;

const GB = 1024 ** 3;
const LARGEST_PDF = GB;
const tooLarge = (file: string, size: number) =>
  `${file} is ${(size / GB).toFixed(1)} GB; the largest PDF that can be read is 1 GB.`;

/** The text of a rule book in parts, with the marks that `toLines` understands. Run it in a worker. */
export async function readBookFile(path: string, reading: PdfReading = {}): Promise<BookFileText> {
  const kind = noteKind(extname(path));
  if (kind === 'picture') throw new NoBookText(NO_BOOK);
  if (kind === 'pdf') {
    const { size } = await stat(path);
    if (size > LARGEST_PDF) throw new NoBookText(tooLarge(basename(path), size));
    const unclearPages: number[] = [];
    const onUnclear = (page: number) => void unclearPages.push(page);
    const read = await pdfBookText(path, { ...reading, onUnclear });
    const lostPages = lostPagesOf(read);
    const pages = withoutLostPages(read);
    if (!pages.some((text) => text.trim())) throw new NoBookText(noWords(basename(path)));
    const emptyPages = pages.flatMap((text, at) => (text.length < FEWEST_LETTERS ? at + 1 : []));
    return {
      lostPages,
      parts: withText(chunkBlocks(pages, 'page')),
      pdf: true,
      emptyPages: emptyPages.filter((page) => !lostPages.includes(page)),
      unclearPages,
      length: pages.length,
    };
  }
  const bytes = await readFile(path);
  const paragraphs = kind === 'word' ? wordTexts(path, bytes) : textParagraphs(decodeText(bytes));
  const parts = withText(chunkBlocks(paragraphs, 'paragraph'));
  return {
    parts,
    pdf: isScanText(parts),
    lostPages: [],
    emptyPages: [],
    unclearPages: [],
    length: paragraphs.length,
  };
}

/** Whether a text was made from the pictures of a scanned book: each of its pages has a heading of its own. */
const isScanText = ([first]: readonly BookPart[]): boolean =>
  first !== undefined && /^(?:\[¶\d+\] )?## p\. \d/m.test(first.text);

function withText(parts: BookPart[]): BookPart[] {
  const letters = parts.reduce(
    (sum, { text }) => sum + text.replace(/\[[p¶fg]\d+\]/g, '').trim().length,
    0,
  );
  if (letters < FEWEST_IN_BOOK) throw new NoBookText(NO_TEXT);
  return parts;
}

const textParagraphs = (text: string): string[] =>
  text
    .replace(/\r\n?/g, '\n')
    .split(/\n\s*\n/)
    .filter((paragraph) => paragraph.trim());

function wordTexts(path: string, bytes: Buffer): string[] {
  try {
    return readDocxBlocks(bytes)
      .map(blockText)
      .filter((text) => text.trim());
  } catch (cause) {
    if (cause instanceof TooMuch) throw new Error(`${basename(path)}: ${cause.message}`, { cause });
    throw new Error(`${basename(path)} can’t be read: it is damaged, or no Word file`, { cause });
  }
}

function blockText(block: Block): string {
  switch (block.kind) {
    case 'pic':
    case 'stat':
      return '';
    case 'table':
      return block.rows
        .map((row) => row.map(markedText).join(' '))
        .join('\n')
        .replace(/^(?=.)/gm, isBox(block) ? '[f2] ' : '');
    case 'h1':
    case 'h2':
    case 'h3':
      return `${'#'.repeat(Number(block.kind[1]))} ${runsText(block.runs).replace(/\s+/g, ' ').trim()}`;
    default:
      return markedText(block.runs).replace(/^(?=.)/, '[f1] ');
  }
}

/** A stat block may stand in a table of one cell, each of its lines a paragraph. */
const BOX_LINES = 5;
const isBox = ({ rows }: Extract<Block, { kind: 'table' }>): boolean =>
  rows.some((row) => row.some((cell) => runsText(cell).split('\n').length >= BOX_LINES));

/** The words of a paragraph, each of its lines with marks around what is set apart at its beginning. */
const markedText = (runs: readonly Run[]): string => linesOf(runs).map(markedLine).join('\n');

function linesOf(runs: readonly Run[]): Run[][] {
  const lines: Run[][] = [[]];
  for (const run of runs) {
    for (const [at, text] of run.text.split('\n').entries()) {
      if (at > 0) lines.push([]);
      lines.at(-1)!.push({ ...run, text });
    }
  }
  return lines;
}

function markedLine(runs: readonly Run[]): string {
  const first = runs.findIndex(({ text }) => text.trim());
  if (first < 0) return '';
  const { b, i } = runs[first]!;
  const isLike = (run: Run) => run.b === b && run.i === i;
  let end = first;
  while (end < runs.length && (isLike(runs[end]!) || !runs[end]!.text.trim())) end++;
  const lead = runsText(runs.slice(first, end));
  if (!(b || i) || lead.length > 120) return runsText(runs);
  return `**${lead.trim()}**${/\s$/.test(lead) ? ' ' : ''}${runsText(runs.slice(end))}`;
}
