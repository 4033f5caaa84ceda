import { randomUUID } from 'node:crypto';
import type { Job } from '@main/jobs/job';
import type { Jobs } from '@main/jobs/jobs';
import { keptAnswers } from '@main/store/keptAnswers';
import type { HomebrewPack } from '@shared/rulebooks/homebrewPack';
import type {
  ChosenFile,
  Imported,
  ImportListEntry,
  TakenName,
  Ticked,
} from '@shared/rulebooks/importRequests';
import { receivePack } from '../books/packTexts';
import type { NewEntry } from './jsonFiles';

export interface ReadFile {
  pack: HomebrewPack;
  entry: ImportListEntry;
}

/** What is on its way from a file to a rule book, until the program ends. */
export class BookImport {
  /** The files that the game master picked last: nothing else is read. */
  chosen: readonly string[] = [];
  /** What is in them, until they are read. */
  planned: readonly ChosenFile[] = [];
  /** The names that are taken, and what waits for the game master's word on them. */
  names: { files: readonly Ticked[]; taken: readonly TakenName[] } | null = null;
  /** What came of the last import. */
  imported: Imported | null = null;
  #files: readonly ReadFile[] = [];
  #list: readonly ImportListEntry[] = [];
  readonly #busy = new Set<string>();

  choose(paths: readonly string[]): void {
    this.chosen = paths;
    this.putAway();
  }

  /** What was looked into when the program ended is still there to be read. */
  pickUp(waiting: ReturnType<Jobs['waiting']>): void {
    const files = waiting.findLast(({ view }) => view.kind === 'homebrew:choose')?.result;
    if (!files) return;
    this.chosen = (files as ChosenFile[]).map(({ path }) => path);
    this.plan(files as ChosenFile[]);
  }

  putAway(): void {
    this.planned = [];
    this.names = null;
    this.imported = null;
  }

  /** What is in chosen files, each in place of what was known of it. */
  plan(files: readonly ChosenFile[]): void {
    const isNew = ({ path }: ChosenFile) => !this.planned.some((one) => one.path === path);
    this.planned = [
      ...this.planned.map((one) => files.find(({ path }) => path === one.path) ?? one),
      ...files.filter(isNew),
    ];
  }

  /** In the order in which they were read; the same list while it has not changed. */
  list(): readonly ImportListEntry[] {
    return this.#list;
  }

  get(token: string): ReadFile {
    const file = this.#files.find(({ entry }) => entry.token === token);
    if (!file) throw new Error('Read the file again first');
    return file;
  }

  async read(file: string, job: Job): Promise<void> {
    const { pack, entry } = await job.worker('rulebooks:readJson', file);
    const read = await receivePack(pack);
    job.signal.throwIfAborted();
    this.add(read, entry);
  }

  /**
   * A book that was read again takes the place of what it was. `isSame`: windows know it by the same token,
   * because its entries are the same.
   */
  add(pack: HomebrewPack, entry: NewEntry, isSame = false): void {
    const isIt = ({ entry: { read } }: ReadFile) => read !== null && read === entry.read;
    const before = this.#files.find(isIt);
    const token = (isSame && before?.entry.token) || randomUUID();
    const file = { pack, entry: { ...entry, token } };
    if (isSame && before) this.#set(this.#files.map((one) => (isIt(one) ? file : one)));
    else this.#set([...this.#files.filter((one) => !isIt(one)), file]);
  }

  leaveOut(token: string): void {
    this.#set(this.#files.filter(({ entry }) => entry.token !== token));
  }

  /** A file leaves the list once it is imported: after a failure it can be tried again. */
  async import<T>(token: string, work: (file: ReadFile) => Promise<T>): Promise<T> {
    const file = this.get(token);
    if (this.#busy.has(token)) throw new Error(`${file.entry.file} is being imported already`);
    this.#busy.add(token);
    try {
      const result = await work(file);
      this.leaveOut(token);
      return result;
    } finally {
      this.#busy.delete(token);
    }
  }

  #set(files: readonly ReadFile[]): void {
    this.#files = files;
    this.#list = files.map(({ entry }) => entry);
    keptAnswers.add(this.#list);
  }
}
