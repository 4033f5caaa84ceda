import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { logError } from '@main/basics/errorLog';
import { setAside } from '@main/basics/jsonFile';
import { NewestWriting } from '@main/basics/newestWriting';
import { unseenJob } from '@main/jobs/job';
import { writeLibrary } from './libraryFile';
import { prepareBook } from './merged';
import { receivePack } from './packTexts';
import type { RuleBook } from './ruleBook';

/** The rule books that all campaigns on this computer share. They are held here, and saved as a whole. */
export class RuleBookLibrary {
  readonly #file: string;
  readonly #writing: NewestWriting;
  #books: readonly RuleBook[] = [];
  #imported: readonly RuleBook[] = [];

  /** Ends when the books are there. No campaign is open before. */
  readonly ready: Promise<void>;

  constructor(userData: string) {
    this.#file = join(userData, 'rule-books.json');
    this.#writing = new NewestWriting(() => writeLibrary(this.#file, this.#books));
    this.ready = this.#read().catch((failure) => setAside(this.#file, failure));
  }

  /** In the order in which they were added; another list after every change. */
  all(): readonly RuleBook[] {
    return this.#imported;
  }

  /**
   * Adds a book here and, with `join`, to the campaign that imports it: to both or to neither. Should
   * the program be killed between the two, the book is here with a mark, and `settle` asks the campaign.
   */
  async add(book: RuleBook, join: () => void): Promise<void> {
    const { id } = book;
    await prepareBook(book);
    this.#set([...this.#without(id), { ...book, importing: true }]);
    try {
      await this.#writing.start();
      join();
    } catch (cause) {
      this.#set(this.#without(id));
      this.#saveInTime();
      throw cause;
    }
    this.#set(this.#books.map((one) => (one.id === id ? book : one)));
    this.#saveInTime();
  }

  /** Decides what an import left behind that was never finished. */
  settle(folder: string, packs: readonly { id: string }[]): void {
    const isOpen = ({ importing }: RuleBook) => importing;
    if (!this.#books.some(isOpen)) return;
    const ids = new Set(packs.map(({ id }) => id));
    this.#set(
      this.#books.flatMap((book) => {
        if (!isOpen(book)) return [book];
        const { importing: _, ...whole } = book;
        if (ids.has(book.id)) return [whole];
        return book.from === folder ? [] : [book];
      }),
    );
    this.#saveInTime();
  }

  async patch(id: string, fields: Partial<Pick<RuleBook, 'name' | 'status'>>): Promise<void> {
    if (!this.#books.some((book) => book.id === id)) return;
    this.#set(this.#books.map((book) => (book.id === id ? { ...book, ...fields } : book)));
    await this.#writing.start();
  }

  /** The folder of a campaign has another name: what it imported still came from it. */
  moved(from: string, to: string): void {
    if (!this.#books.some((book) => book.from === from)) return;
    this.#set(this.#books.map((book) => (book.from === from ? { ...book, from: to } : book)));
    this.#saveInTime();
  }

  /** Ends when every change so far is on the disk, or could not be written. */
  written(): Promise<void> {
    return this.#writing.over();
  }

  #without(id: string): RuleBook[] {
    return this.#books.filter((book) => book.id !== id);
  }

  #set(books: readonly RuleBook[]): void {
    this.#books = books;
    this.#imported = books.filter(({ importing }) => !importing);
  }

  /** Nothing is lost when this fails: the next start finds out, or the next change is saved with it. */
  #saveInTime(): void {
    this.#writing.start().catch((failure) => logError('saving the rule books', failure));
  }

  async #read(): Promise<void> {
    if (!existsSync(this.#file)) return;
    const { books, damage } = await unseenJob().worker('rulebooks:library', this.#file);
    const whole: RuleBook[] = [];
    for (const book of books) whole.push({ ...book, hb: await receivePack(book.hb) });
    for (const book of whole) await prepareBook(book);
    this.#set(whole);
    if (damage === null) return;
    setAside(this.#file, damage);
    if (whole.length > 0) this.#saveInTime();
  }
}
