import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { logError } from '@main/basics/errorLog';
import { setAside } from '@main/basics/jsonFile';
import { NewestWriting } from '@main/basics/newestWriting';
import type { Campaign } from '@main/campaign';
import { unseenJob } from '@main/jobs/job';
import { writeLibrary } from './libraryFile';
import { prepareBook } from './merged';
import { receivePack } from './packTexts';
import type { PackRecord, RuleBook } from './ruleBook';
import { isSameBook } from './sameBook';

/** The rule books that all campaigns on this computer share. They are held here, and saved as a whole. */
export class RuleBookLibrary {
  readonly #file: string;
  readonly #writing: NewestWriting;
  #books: readonly RuleBook[] = [];
  #imported: readonly RuleBook[] = [];
  /** The books of campaigns as `follow` saw them last. */
  readonly #followed = new WeakMap<Campaign, readonly PackRecord[]>();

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

  /** The book that this file was before, with the same in it. Another import is the same book. */
  sameAs(book: Pick<RuleBook, 'file' | 'hb'>): RuleBook | undefined {
    return this.#imported.find((one) => isSameBook(one, book));
  }

  /**
   * Adds a book here and, with `join`, to the campaign that imports it: to both or to neither. Should
   * the program be killed between the two, the book is here with a mark, and `settle` asks the campaign.
   */
  async add(book: RuleBook, join: () => void): Promise<void> {
    const { id } = book;
    const before = this.#books.find((one) => one.id === id);
    if (!before) {
      await prepareBook(book);
      this.#set([...this.#books, { ...book, importing: true }]);
    }
    try {
      await this.#writing.start();
      join();
    } catch (cause) {
      if (!before) {
        this.#set(this.#without(id));
        this.#saveInTime();
      }
      throw cause;
    }
    this.#set([...this.#without(id), before ? { ...book, hb: before.hb } : book]);
    this.#saveInTime();
  }

  /** Decides what an import left behind that was never finished. */
  settle(campaign: Campaign): void {
    const packs = campaign.homebrewPacks();
    this.#followed.set(campaign, packs);
    const own = campaign.ownId();
    const ids = new Set(packs.map(({ id }) => id));
    const books = this.#books.flatMap((book) => {
      const { importing, ...whole } = book;
      // Older versions knew a campaign by its folder.
      if (ids.has(book.id) && book.from === campaign.folder) return { ...whole, from: own };
      if (!importing) return book;
      if (ids.has(book.id)) return whole;
      return book.from === own ? [] : book;
    });
    this.#change(books);
  }

  /**
   * Does here what has been done to the books of a campaign since this was last asked: another name, into
   * History or back, by hand or by undo. An import that was undone is no book for others either.
   */
  follow(campaign: Campaign): void {
    const packs = campaign.homebrewPacks();
    const before = this.#followed.get(campaign) ?? packs;
    if (before === packs) return;
    this.#followed.set(campaign, packs);
    const [was, is] = [before, packs].map((list) => new Map(list.map((pack) => [pack.id, pack])));
    const books = this.#books.map((book) => {
      const [old, now] = [was!.get(book.id), is!.get(book.id)];
      if (old && !now && book.from === campaign.ownId())
        return patched(book, { status: 'defunct' });
      if (!now || (old?.name === now.name && old.status === now.status)) return book;
      return patched(book, { name: now.name, status: now.status });
    });
    this.#change(books);
  }

  /** Ends when every change so far is on the disk, or could not be written. */
  written(): Promise<void> {
    return this.#writing.over();
  }

  #without(id: string): RuleBook[] {
    return this.#books.filter((book) => book.id !== id);
  }

  #change(books: readonly RuleBook[]): void {
    const { length } = this.#books;
    if (books.length === length && books.every((book, at) => book === this.#books[at])) return;
    this.#set(books);
    this.#saveInTime();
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

const patched = (book: RuleBook, fields: Partial<Pick<RuleBook, 'name' | 'status'>>): RuleBook => {
  const next = { ...book, ...fields };
  return next.name === book.name && next.status === book.status ? book : next;
};
