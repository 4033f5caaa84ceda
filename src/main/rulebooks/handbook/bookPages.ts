import { statSync } from 'node:fs';
import { basename } from 'node:path';
import { logError } from '@main/basics/errorLog';
import { sentenceOf } from '@main/basics/faults';
import type { Campaign } from '@main/campaign';
import { type Job, unseenJob } from '@main/jobs/job';
import { searchWords } from '@main/notes/library/searchedText';
import type { TableRows } from '@main/store/tables';
import { BOOKS_FOLDER } from '@shared/notes/noteDocs';
import { snippet } from '@shared/notes/paragraphLinks';
import { type BookHit, type BookListing, MOST_BOOK_HITS } from '@shared/rulebooks/handbookRequests';
import { ASSET_URL_PREFIX } from '@shared/store/assets';
import type { BookFile, BookPage, SeenBook } from './bookFiles';

type NoteRow = TableRows['note_doc'];

/** A page as a search goes through it. */
interface SearchedPage {
  heading: string;
  /** In one line: words that are looked for may stand on two. */
  text: string;
  lower: string;
  lowerHeading: string;
}

interface KnownBook {
  count: number;
  /** Null while nobody has read them. */
  pages: BookPage[] | null;
  /** Why they can't be read. */
  failure: string | null;
  searched?: SearchedPage[];
}

const STOPPED = 'Reading it was stopped';

/** What is known of a campaign's books, by their files, which never change. */
class KnownBooks {
  readonly #known = new Map<string, KnownBook>();
  #looking: Promise<void> = Promise.resolve();

  of = (path: string): KnownBook | undefined => this.#known.get(path);

  /** Several windows ask for the same at once: the first has them looked at. */
  async lookAt(files: readonly BookFile[]): Promise<void> {
    this.#looking = this.#looking
      .catch(() => {})
      .then(async () => {
        const unseen = files.filter(({ path }) => !this.#known.has(path));
        if (unseen.length === 0) return;
        const see = ({ path, ...seen }: SeenBook) => this.#known.set(path, seen);
        await unseenJob().worker('rulebooks:lookAt', { files: unseen }, see);
      });
    await this.#looking;
  }

  /** A book that can't be read keeps no other waiting: why not is known until it is read once more. */
  async read(file: BookFile, job: Job, scans?: string): Promise<void> {
    const { path } = file;
    if (this.#known.get(path)?.failure) this.#known.delete(path); // the file may be mended
    const fail = (failure: string) => {
      const known = this.#known.get(path);
      if (known && !known.pages) known.failure = failure;
    };
    // Whoever hears that the job is stopped asks at once which book is the next.
    job.signal.addEventListener('abort', () => fail(STOPPED));
    await this.lookAt([file]);
    const known = this.#known.get(path)!;
    if (known.pages) return;
    if (job.signal.aborted) fail(STOPPED); // while nobody knew the book
    try {
      known.pages = await job.worker('rulebooks:readPdf', { path, scans });
      known.count = known.pages.length;
    } catch (failure) {
      job.signal.throwIfAborted();
      logError('reading a book', failure);
      fail(sentenceOf(failure, 'Reading the book'));
    }
  }

  searched(path: string): SearchedPage[] {
    const book = this.#known.get(path);
    if (!book?.pages) return [];
    book.searched ??= book.pages.map(({ heading, text }) => {
      const line = text.replace(/\s+/g, ' ');
      return {
        heading,
        text: line,
        lower: searchWords(line),
        lowerHeading: searchWords(heading),
      };
    });
    return book.searched;
  }
}

const known = new WeakMap<Campaign, KnownBooks>();

function knownBooks(campaign: Campaign): KnownBooks {
  const books = known.get(campaign) ?? new KnownBooks();
  known.set(campaign, books);
  return books;
}

interface Book {
  note: NoteRow;
  file: BookFile | null;
}

/** The notes of the folder for rule books, to be read page by page. */
export const bookPageOperations = {
  async bookList(this: Campaign): Promise<BookListing[]> {
    const books = booksOf(this);
    await knownBooks(this).lookAt(books.flatMap(({ file }) => file ?? []));
    return books.map(({ note: { id, title, kind, file: asset }, file }) => {
      const seen = file && knownBooks(this).of(file.path);
      const url = ASSET_URL_PREFIX + asset;
      const isRead = seen?.pages !== null;
      const unreadable = seen?.failure ?? null;
      return { id, title, kind, url, pages: seen?.count ?? 0, isRead, unreadable };
    });
  },

  /** The book that a file was kept as, under whatever title. Two may have one name, but hardly one size. */
  bookOf(this: Campaign, path: string): string | undefined {
    const { size } = statSync(path);
    const isIt = ({ note, file }: Book) =>
      note.original_name === basename(path) &&
      file &&
      statSync(file.path, { throwIfNoEntry: false })?.size === size;
    return booksOf(this).find(isIt)?.note.id;
  },

  /**
   * Reads the words of a book for the search. A PDF of 400 pages takes seconds; one that was scanned takes
   * minutes, the first time. `scans` is where recognised texts are kept.
   */
  async readBook(this: Campaign, id: string, job = unseenJob(), scans?: string): Promise<void> {
    const book = booksOf(this).find(({ note }) => note.id === id);
    if (!book?.file) throw new Error('That book is gone');
    await knownBooks(this).read(book.file, job, scans);
  },

  /** Where the books that have been read have these words, in the order of books and pages. */
  searchBooks(this: Campaign, query: string, id?: string): BookHit[] {
    const words = searchWords(query.replace(/\s+/g, ' '));
    const hits: BookHit[] = [];
    for (const { note, file } of booksOf(this)) {
      if (!file || (id && note.id !== id)) continue;
      for (const [at, page] of knownBooks(this).searched(file.path).entries()) {
        const from = page.lower.indexOf(words);
        if (from < 0 && !page.lowerHeading.includes(words)) continue;
        const text = from < 0 ? '' : snippet(page.text, from, from + words.length);
        hits.push({ docId: note.id, title: note.title, page: at + 1, heading: page.heading, text });
        if (hits.length === MOST_BOOK_HITS) return hits;
      }
    }
    return hits;
  },
};

/** Also those whose file is gone: the Handbook says so. */
function booksOf(campaign: Campaign): Book[] {
  return campaign.allRows('note_doc').flatMap((note) => {
    const { kind, status, folder } = note;
    if (status !== 'active' || folder !== BOOKS_FOLDER || kind === 'picture') return [];
    const path = campaign.assetFile(note.file);
    return [{ note, file: path ? { path, kind } : null }];
  });
}
