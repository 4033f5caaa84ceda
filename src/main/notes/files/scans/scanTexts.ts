import { createHash } from 'node:crypto';
import { appendFileSync, createReadStream, mkdirSync, readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { pipeline } from 'node:stream/promises';
import { kindAt } from '@main/basics/plainFile';
import { replaceFile } from '@main/basics/replaceFile';
import { z } from 'zod';

const Points = z.number();

/** What is known of a page that has no text of its own. */
const ScannedPage = z.object({
  /** From 1. */
  page: z.int().min(1),
  lines: z.array(
    z.object({
      text: z.string(),
      left: Points,
      right: Points,
      y: Points,
      size: Points,
      sure: z.array(z.number()).optional(),
    }),
  ),
  /** Faded, stained or dotted: much of it is guessed. */
  isUnclear: z.boolean(),
  /** What an AI has read there from its picture. It stands in place of the lines. */
  byAi: z.string().optional(),
});
export type ScannedPage = z.infer<typeof ScannedPage>;

/** The folder of recognised texts, in the program's own. */
export const scansFolder = (userData: string): string => join(userData, 'book-scans');

/**
 * A book in a campaign has a copy of its recognised text beside it. So the words, and what an AI was paid
 * for, come along when the campaign goes to another computer.
 */
export const scanBeside = (pdf: string): string => `${pdf}.scan`;

/**
 * The recognised text of a PDF. It's known by the content of the PDF, so the same book has it wherever it
 * lies and whatever it's called. Each page is a line of a file, added as soon as it's read; of two lines for
 * one page the later counts.
 */
export class ScanText {
  readonly #file: string;

  private constructor(file: string) {
    this.#file = file;
  }

  static async of(pdf: string, folder: string): Promise<ScanText> {
    const hash = createHash('sha256');
    await pipeline(createReadStream(pdf, { highWaterMark: 1 << 20 }), hash);
    return new ScanText(join(folder, `${hash.digest('hex').slice(0, 32)}.jsonl`));
  }

  pages(): Map<number, ScannedPage> {
    return pagesIn(this.#file);
  }

  /** Takes in the pages that only the copy has, or that an AI has read only there. */
  takeFrom(copy: string): void {
    const known = this.pages();
    for (const page of pagesIn(copy).values()) {
      const own = known.get(page.page);
      if (!own || (page.byAi !== undefined && own.byAi === undefined)) this.add(page);
    }
  }

  async copyTo(copy: string): Promise<void> {
    const text = readFileSync(this.#file);
    const isSame = kindAt(copy) === 'file' && readFileSync(copy).equals(text);
    if (!isSame) await replaceFile(copy, text);
  }

  add(page: ScannedPage): void {
    mkdirSync(dirname(this.#file), { recursive: true });
    appendFileSync(this.#file, `\n${JSON.stringify(page)}`);
  }
}

function pagesIn(file: string): Map<number, ScannedPage> {
  const pages = new Map<number, ScannedPage>();
  if (kindAt(file) !== 'file') return pages;
  for (const line of readFileSync(file, 'utf8').split('\n')) {
    try {
      const page = ScannedPage.parse(JSON.parse(line));
      pages.set(page.page, page);
    } catch {
      // Empty, or cut off when the power went: that page is read again.
    }
  }
  return pages;
}
