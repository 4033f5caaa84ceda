import { existsSync } from 'node:fs';
import { mkdir, readdir, readFile, rm } from 'node:fs/promises';
import { basename, join } from 'node:path';
import { replaceFile } from '@main/basics/replaceFile';
import type { Job } from '@main/jobs/job';
import { scansFolder } from '@main/notes/files/scans/scanTexts';
import type { OpenRead, ReadChoice, ReadPlan, UnfinishedRead } from '@shared/rulebooks/bookReads';
import { NO_TOKENS, sumOf } from '@shared/rulebooks/readCosts';
import { receivePack, type SentPack } from '../books/packTexts';
import {
  type BookRead,
  type BookReadInShort,
  entriesRead,
  type FreeRead,
  inShort,
  isWhole,
  partsRead,
} from './bookRead';
import { type ReadStep, textFile } from './planBook';
import { statusOf } from './statusOf';

const DAY_MS = 24 * 60 * 60 * 1000;
/** So long what was read waits for its import. */
const KEEP_DAYS = 30;

const IS_READ = 'This book is being read. Stop it first.';

/**
 * The rule books that are being read, or were, each with its state in a file. A book is planned, read and
 * then kept or discarded; what stays of it then only says what need not be read again.
 */
export class BookReads {
  readonly #folder: string;
  readonly #scans: string;
  readonly #working = new Set<string>();
  readonly #open = new Map<string, { read: BookRead; jobId: string }>();

  constructor(userData: string) {
    this.#folder = join(userData, 'book-reads');
    this.#scans = scansFolder(userData);
  }

  /**
   * Reads the text of a file, and says what is in it and what an earlier read has finished; or in a
   * sentence why it is no book.
   */
  async plan(path: string, job: Job): Promise<ReadPlan | string> {
    const folder = this.#folder;
    const planned = await job.worker('rulebooks:planBook', { path, scans: this.#scans, folder });
    if (typeof planned === 'string') return planned;
    const { plan, checks } = planned;
    const { id, name, pdf, length, parts } = plan;
    const known = await this.#load(id);
    const file = basename(path);
    if (!isWhole(known)) {
      const at = new Date().toISOString();
      await this.save({
        id,
        name,
        file,
        path,
        at,
        updated: at,
        status: 'new',
        pdf,
        length,
        parts,
        free: 0,
        checked: known?.checked ?? {},
        rules: known?.rules ?? {},
        gaveUp: {},
        steps: 0,
        answered: 0,
        now: null,
        unit: 'usd',
        spent: 0,
        estimate: [0, 0],
        budget: 0,
        question: null,
        isSampled: false,
      });
    } else if (known.path !== path && !this.#working.has(id)) {
      await this.save({ ...known, path, file });
    }
    const [paidParts, paidEntries] = known ? [partsRead(known), entriesRead(known)] : [[], []];
    const toCheck = Object.keys(checks).filter((key) => !paidEntries.includes(key));
    const hasBefore = paidParts.length + paidEntries.length > 0;
    return {
      ...plan,
      rules: plan.rules.map((rule) =>
        paidParts.includes(rule.part) ? { ...rule, size: NO_TOKENS } : rule,
      ),
      checkSize: sumOf(toCheck.map((key) => checks[key]!)),
      before: hasBefore
        ? { at: known!.updated, parts: paidParts, entries: paidEntries.length }
        : null,
    };
  }

  /**
   * Reads what costs nothing, and says which questions there are for an AI: none that was paid for
   * before. What was found stays until it is kept or discarded.
   */
  async readFree(choice: ReadChoice, job: Job): Promise<{ read: BookRead; steps: ReadStep[] }> {
    const known = await this.get(choice.id);
    const { name } = known;
    const file = textFile(this.#folder, choice.id);
    const found = await job.worker('rulebooks:readFree', { file, name, choice });
    const doubtful = found.doubtful.map(({ text: _, part: __, ...entry }) => entry);
    const { pack } = found;
    await replaceFile(this.#freeFile(choice.id), JSON.stringify({ pack, doubtful }));
    const steps = found.steps.filter((step) =>
      step.is === 'check' ? !(step.key in known.checked) : !(step.part in known.rules),
    );
    const free = pack.parts.reduce((sum, { count }) => sum + count, 0);
    const answered = partsRead(known).length + entriesRead(known).length;
    const counts = { free, answered, steps: answered + steps.length };
    const status = steps.length > 0 ? 'reading' : 'done';
    const read = await this.save({ ...known, choice, ...counts, status, question: null });
    return { read, steps };
  }

  /** What the program read itself. */
  async free(id: string): Promise<FreeRead> {
    try {
      const { pack, doubtful } = JSON.parse(await readFile(this.#freeFile(id), 'utf8'));
      return { pack: await receivePack(pack as SentPack), doubtful };
    } catch (cause) {
      throw new Error('Nothing is read yet.', { cause });
    }
  }

  /**
   * Holds books while they are read: meanwhile nobody else changes or ends them. One that is over, or waits
   * for an answer, can be let go of before the others.
   */
  async during<T>(
    ids: readonly string[],
    work: (letGo: (id: string) => void) => Promise<T>,
  ): Promise<T> {
    if (ids.some((id) => this.#working.has(id))) throw new Error(IS_READ);
    const held = new Set(ids);
    for (const id of ids) this.#working.add(id);
    const letGo = (id: string) => held.delete(id) && this.#working.delete(id);
    try {
      return await work(letGo);
    } finally {
      for (const id of held) this.#working.delete(id);
    }
  }

  /** The books that an AI reads now, and those with a question that nobody has answered yet. */
  open(): OpenRead[] {
    return [...this.#open.values()].map(({ read, jobId }) => ({
      ...statusOf(read),
      jobId: read.question ? null : jobId,
    }));
  }

  /** Windows show this book: that job reads it, or it asks something. */
  show(read: BookRead, jobId: string): void {
    this.#open.set(read.id, { read, jobId });
  }

  hide(id: string): void {
    this.#open.delete(id);
  }

  /** A book whose text is still here. */
  async get(id: string): Promise<BookRead> {
    const read = await this.#load(id);
    if (!isWhole(read)) throw new Error('Choose the book again.');
    return read;
  }

  async save(read: BookRead): Promise<BookRead> {
    const saved = { ...read, updated: new Date().toISOString() };
    await this.#write(saved);
    return saved;
  }

  /** Its entries were imported, or nobody wants them: then even what was paid for is gone. */
  async end(id: string, status: 'kept' | 'discarded'): Promise<void> {
    if (this.#working.has(id)) throw new Error(IS_READ);
    this.hide(id);
    const read = await this.#load(id);
    if (read) await this.#write({ ...inShort(read, status), updated: new Date().toISOString() });
    await rm(textFile(this.#folder, id), { force: true });
    await rm(this.#freeFile(id), { force: true });
  }

  /** What was read and never imported, the oldest first. Clears away what has waited too long. */
  async unfinished(): Promise<UnfinishedRead[]> {
    const files = await readdir(this.#folder).catch(() => []);
    const list: UnfinishedRead[] = [];
    for (const file of files.filter((name) => /^\w+\.json$/.test(name))) {
      const read = await this.#load(file.slice(0, -'.json'.length));
      if (!isWhole(read) || this.#working.has(read.id)) continue;
      const { id, name, updated, choice, answered, steps, spent, unit } = read;
      const clears = Date.parse(updated) + (choice ? KEEP_DAYS : 1) * DAY_MS;
      // Whoever only looked at the plan throws nothing away.
      if (clears < Date.now()) await this.end(id, choice ? 'discarded' : 'kept');
      else if (choice) {
        const waits = { at: updated, clears: new Date(clears).toISOString() };
        list.push({ id, name, ...waits, step: answered, steps, spent, unit });
      }
    }
    return list.sort((a, b) => a.at.localeCompare(b.at));
  }

  /** The file that a book was read from, while it is still there. */
  sourceOf = ({ path }: BookReadInShort): string | null => (path && existsSync(path) ? path : null);

  #fileOf = (id: string) => join(this.#folder, `${id.replace(/\W/g, '')}.json`);

  #freeFile = (id: string) => join(this.#folder, `${id.replace(/\W/g, '')}.free.json`);

  async #load(id: string): Promise<BookRead | BookReadInShort | null> {
    try {
      return JSON.parse(await readFile(this.#fileOf(id), 'utf8'));
    } catch {
      return null; // missing or damaged: the book is read again
    }
  }

  async #write(read: BookReadInShort): Promise<void> {
    await mkdir(this.#folder, { recursive: true });
    await replaceFile(this.#fileOf(read.id), JSON.stringify(read));
  }
}
