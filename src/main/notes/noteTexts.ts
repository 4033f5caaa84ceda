import { fileState } from '@main/basics/fileState';
import { type Job, unseenJob } from '@main/jobs/job';
import { OutOfMemory } from '@main/jobs/runTask';
import type { Block } from '@shared/notes/blocks';
import type { NoteHeading } from '@shared/notes/noteLines';
import type { FileToRead, ReadNote } from './files/readNotes';

/** So many blocks are kept of the notes read last: a few long books, or every note of a campaign. */
const MOST_KEPT = 60_000;
/** A note that takes longer keeps the others from being found. Whoever opens it waits for it as long as they like. */
const LONGEST_MS = 30_000;

interface Failure {
  why: string;
  /** What the file was like then. */
  state: string | null;
  /** It wasn't waited for. */
  isSlow: boolean;
}

/**
 * What stored notes say. They are read in threads beside everything else, once: a stored file never
 * changes. Of many, one is read after the other. What is kept goes with its campaign.
 */
export class NoteTexts {
  /** The one read last stands last. */
  readonly #texts = new Map<string, Block[]>();
  readonly #headings = new Map<string, NoteHeading[]>();
  readonly #hiddenPictures = new Map<string, number>();
  readonly #failures = new Map<string, Failure>();
  readonly #opening = new Map<string, Promise<Block[]>>();
  #reading: Promise<void> = Promise.resolve();

  has = (path: string): boolean => this.#texts.has(path);

  /** How many pictures of a file its text doesn't show, once that was read. */
  hiddenPictures = (path: string): number => this.#hiddenPictures.get(path) ?? 0;

  /** Why a file can't be read, as far as that was tried; null once it has changed. */
  failureOf(path: string): string | null {
    return this.#failure(path)?.why ?? null;
  }

  /** Of one that somebody opens: it doesn't wait until all the others are read. */
  async text(file: FileToRead, job: Job): Promise<Block[]> {
    const kept = this.#texts.get(file.path);
    if (kept) {
      this.#keep(file.path, kept);
      return kept;
    }
    const failure = this.#failure(file.path);
    if (failure && !failure.isSlow) throw new Error(failure.why);
    const opening = this.#opening.get(file.path) ?? this.#open(file, job);
    this.#opening.set(file.path, opening);
    return opening.finally(() => this.#opening.delete(file.path));
  }

  /** Null for those that can't be read. */
  async texts(files: readonly FileToRead[]): Promise<(Block[] | null)[]> {
    const said = new Map<string, Block[]>();
    const isUnread = ({ path }: FileToRead) => {
      const kept = this.#texts.get(path);
      if (kept) said.set(path, kept);
      return !kept;
    };
    await this.#readAll(files, isUnread, true, ({ path, blocks }) => {
      if (blocks) said.set(path, blocks);
    });
    return files.map(({ path }) => said.get(path) ?? null);
  }

  /** Those that can't be read have none. */
  async headings(files: readonly FileToRead[]): Promise<NoteHeading[][]> {
    await this.#readAll(files, ({ path }) => !this.#headings.has(path), false);
    return files.map(({ path }) => this.#headings.get(path) ?? []);
  }

  async #open(file: FileToRead, job: Job): Promise<Block[]> {
    let read: ReadNote | undefined;
    try {
      await job.worker('notes:read', { files: [file], withText: true }, (note) => {
        read = note;
        this.#take(note);
      });
    } catch (failure) {
      if (!(failure instanceof OutOfMemory)) throw failure;
      this.#fail(file.path, NO_MEMORY);
    }
    if (!read?.blocks) throw new Error(read?.failure ?? NO_MEMORY);
    return read.blocks;
  }

  /** Several windows ask for the same at once: the first has it read, and the others find it there. */
  async #readAll(
    files: readonly FileToRead[],
    isUnread: (file: FileToRead) => boolean,
    withText: boolean,
    hear?: (note: ReadNote) => void,
  ): Promise<void> {
    const unread = () => files.filter((file) => isUnread(file) && !this.#failure(file.path));
    if (unread().length === 0) return;
    const reading = this.#reading.then(async () => {
      let left = unread();
      while (left.length > 0) left = await this.#readOn(left, withText, hear);
    });
    this.#reading = reading.catch(() => {});
    await reading;
  }

  /** Reads these in one thread. One that is too much ends it: answers those that are left then. */
  async #readOn(
    files: FileToRead[],
    withText: boolean,
    hear: (note: ReadNote) => void = () => {},
  ): Promise<FileToRead[]> {
    const job = unseenJob();
    const slow = setTimeout(() => job.stop(), LONGEST_MS);
    let read = 0;
    try {
      await job.worker('notes:read', { files, withText }, (note) => {
        read++;
        slow.refresh();
        this.#take(note);
        hear(note);
      });
      return [];
    } catch (failure) {
      const isSlow = job.signal.aborted;
      if (!isSlow && !(failure instanceof OutOfMemory)) throw failure;
      this.#fail(files[read]!.path, isSlow ? TOO_SLOW : NO_MEMORY, isSlow);
      return files.slice(read + 1);
    } finally {
      clearTimeout(slow);
    }
  }

  #take({ path, headings, blocks, hiddenPictures, failure }: ReadNote): void {
    if (failure === null) {
      this.#failures.delete(path);
      this.#headings.set(path, headings);
    } else this.#fail(path, failure);
    if (!blocks) return;
    this.#keep(path, blocks);
    this.#hiddenPictures.set(path, hiddenPictures);
  }

  #fail(path: string, why: string, isSlow = false): void {
    this.#failures.set(path, { why, state: fileState(path), isSlow });
  }

  #failure(path: string): Failure | undefined {
    const failure = this.#failures.get(path);
    return failure?.state === fileState(path) ? failure : undefined;
  }

  #keep(path: string, blocks: Block[]): void {
    this.#texts.delete(path);
    this.#texts.set(path, blocks);
    let kept = 0;
    for (const [old, { length }] of [...this.#texts].reverse()) {
      kept += length;
      if (kept > MOST_KEPT && old !== path) this.#texts.delete(old);
    }
  }
}

const NO_MEMORY = 'There is more in this file than fits into memory. Split it into several.';
const TOO_SLOW = 'Reading this file takes long. Open it to have it read.';
