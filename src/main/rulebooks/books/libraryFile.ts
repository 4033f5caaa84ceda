import { readFile, writeFile } from 'node:fs/promises';
import { replaceFile } from '@main/basics/replaceFile';
import { z } from 'zod';
import { packTexts, type SentPack, sendPack } from './packTexts';
import type { RuleBook } from './ruleBook';

/** `rule-books.json`: every rule book of this computer, whole. */
export const writeLibrary = (file: string, books: readonly RuleBook[]): Promise<void> =>
  replaceFile(file, (temporary) => writeFile(temporary, libraryTexts(books)));

function* libraryTexts(books: readonly RuleBook[]): Generator<string> {
  yield '[';
  for (const [at, { hb, ...book }] of books.entries()) {
    yield `${at > 0 ? ',' : ''}${JSON.stringify(book).slice(0, -1)},"hb":`;
    yield* packTexts(hb);
    yield '}';
  }
  yield ']';
}

/** What was read in another thread. */
export interface SentLibrary {
  books: (Omit<RuleBook, 'hb'> & { hb: SentPack })[];
  /** Why not all of the file could be read. */
  damage: string | null;
}

const Entries = z.array(z.looseObject({}));

/** Only what a book can't do without. Each entry is looked at where it is used. */
const Book = z.looseObject({
  id: z.string().min(1),
  name: z.string(),
  file: z.string().default(''),
  from: z.string().default(''),
  status: z.enum(['active', 'defunct']),
  prefer: z.array(z.string()).default([]),
  hb: z.looseObject({
    name: z.string(),
    skipped: z.number().default(0),
    monsters: Entries,
    items: Entries,
    spells: Entries,
    rules: Entries,
  }),
});

/** Runs in a thread of its own: the file can be large. */
export async function readLibrary(file: string): Promise<SentLibrary> {
  const library: SentLibrary = { books: [], damage: null };
  try {
    const list = z.array(z.unknown()).parse(JSON.parse(await readFile(file, 'utf8')));
    for (const one of list) {
      const read = Book.safeParse(one);
      if (read.success) {
        const book = read.data as unknown as RuleBook;
        library.books.push({ ...book, hb: sendPack(book.hb) });
      } else library.damage = String(read.error);
    }
  } catch (failure) {
    library.damage = String(failure);
  }
  return library;
}
