import { randomInt } from 'node:crypto';
import {
  type BigIntStats,
  closeSync,
  openSync,
  readSync,
  rmSync,
  statSync,
  truncateSync,
  writeFileSync,
} from 'node:fs';
import { join } from 'node:path';
import { logError } from '@main/shell/errorLog';
import SqliteDatabase, { type Database } from 'better-sqlite3';
import { backupName } from './backupAges';
import { DATABASE_FILE } from './campaignFiles';
import { openDatabase, readAll } from './database';
import { storeFailure } from './failures';
import { flushFolder, renameAtOnce } from './flush';

/** So long after an edit all of it stands in the file itself, for whoever copies that. */
const SAVE_AFTER_MS = 1000;
/** So many bytes of edits are put into the file before that. */
const MUCH = 16_000_000;

/**
 * The open database and the file it lies in. Others can replace that file meanwhile: a program that
 * syncs, or somebody who puts a copy back. What is open wins then, for its edits were answered: it
 * moves into a new file, and the other one stays beside it.
 */
export class DatabaseFile {
  readonly #folder: string;
  readonly #file: string;
  readonly #wal: string;
  readonly #tell: (sentence: string) => void;
  #db!: Database;
  /**
   * Stays open to look at the first bytes of the file. Opening it for each look wouldn't do: a
   * process that closes a file gives up all its locks on it.
   */
  #handle = -1;
  #known!: { file: BigIntStats; wal: BigIntStats | undefined; header: Buffer };
  #isEdited = false;
  /** A step that failed took pages out of memory. */
  #isPartInMemory = false;
  #timer: NodeJS.Timeout | undefined;

  /** `tell` says what the game master has to know without having asked. */
  constructor(folder: string, tell: (sentence: string) => void) {
    this.#folder = folder;
    this.#file = join(folder, DATABASE_FILE);
    this.#wal = `${this.#file}-wal`;
    this.#tell = tell;
    this.#open();
  }

  get db(): Database {
    return this.#db;
  }

  /** Makes sure that the open database has its file; to be called before every edit. */
  keep(): void {
    const file = look(this.#file);
    if (!file && !look(this.#folder)) {
      throw new Error(`The campaign folder is gone: ${this.#folder}. Put it back, then go on.`);
    }
    const wal = look(this.#wal);
    if (!file || !this.#isOurs(file)) this.#replace(file, wal);
    else if (!isSame(wal, this.#known.wal)) this.#openAgain();
    else if (wal && wal.size > MUCH) this.#write();
  }

  /**
   * Does as `keep` does, before something is read. Where nothing was edited here, the file that was put
   * in the place of this one is opened instead; answers whether it was.
   */
  follow(): boolean {
    const file = look(this.#file);
    if (!file || this.#isEdited || (this.#db.open && this.#isOurs(file))) {
      this.keep();
      return false;
    }
    const whole = this.#db.open ? wholeIfReadable(this.#db) : null;
    this.#close();
    try {
      this.#open();
    } catch (cause) {
      // It may still be being written: until it opens, what was open is shown.
      if (!whole) throw cause;
      this.#db = inMemory(whole);
      this.keep();
      return false;
    }
    this.#tell(THEIRS_IS_OPEN);
    return true;
  }

  /** To be called after every edit, also after one that failed. */
  edited(isDone: boolean): void {
    this.#isEdited = true;
    this.#isPartInMemory ||= !isDone;
    this.#timer ??= setTimeout(() => {
      this.#timer = undefined;
      try {
        this.save();
      } catch (failure) {
        logError('saving the campaign', failure); // the next edit says it
      }
    }, SAVE_AFTER_MS).unref();
  }

  /** Writes every edit into the file itself. */
  save(): void {
    this.keep();
    this.#write();
  }

  close(): void {
    clearTimeout(this.#timer);
    if (!this.#db.open) return;
    // Where nothing was edited, another file is as good as this one, or newer.
    if (this.#isEdited && look(this.#folder)) this.keep();
    this.#close();
  }

  #open(): void {
    this.#db = openDatabase(this.#folder, this.#tell);
    this.#handle = openSync(this.#file, 'r');
    this.#known = this.#look();
  }

  #look() {
    return { file: look(this.#file)!, wal: look(this.#wal), header: headerOf(this.#handle) };
  }

  /** Only here the file changes while it is open. */
  #write(): void {
    try {
      if (look(this.#wal)?.size) {
        // Stands in the first bytes of the file, which are then unlike those of any copy.
        this.#db.pragma(`application_id = ${randomInt(2 ** 31)}`);
        this.#db.pragma('wal_checkpoint(TRUNCATE)');
      }
      if (this.#isPartInMemory) readAll(this.#db);
      this.#isPartInMemory = false;
    } catch (cause) {
      throw storeFailure(cause);
    } finally {
      // A file that was put there only just now is found at the next look.
      const now = this.#look();
      if (isSame(now.file, this.#known.file)) this.#known = now;
    }
  }

  #isOurs(file: BigIntStats): boolean {
    const known = this.#known;
    if (!isSame(file, known.file) || file.size !== known.file.size) return false;
    if (file.mtimeNs === known.file.mtimeNs) return true;
    // A disk elsewhere may tell late when it was written to.
    if (!this.#isEdited || !headerOf(this.#handle).equals(known.header)) return false;
    known.file = file;
    return true;
  }

  #replace(file: BigIntStats | undefined, wal: BigIntStats | undefined): void {
    const half = `${this.#file}.tmp`;
    const other = file ? this.#freeName() : null;
    try {
      writeWhole(half, wholeOf(this.#db));
      // What is left in the -wal would go into the other file, where that was written over ours.
      if (wal && isSame(wal, this.#known.wal)) truncateSync(this.#wal);
      else if (wal && other) renameAtOnce(this.#wal, join(this.#folder, `${other}-wal`));
      this.#close();
      if (other) renameAtOnce(this.#file, join(this.#folder, other));
      rmSync(this.#wal, { force: true });
      renameAtOnce(half, this.#file);
      flushFolder(this.#folder);
    } catch (cause) {
      throw storeFailure(cause);
    }
    this.#open();
    if (other) this.#tell(oursStays(other));
  }

  #freeName(): string {
    const at = new Date();
    const name = () => `${DATABASE_FILE} replaced ${backupName(at)}`;
    while (look(join(this.#folder, name()))) at.setSeconds(at.getSeconds() + 1);
    return name();
  }

  /** Closes as if the -wal that lies there now were not: SQLite would delete it. */
  #close(): void {
    const wal = look(this.#wal);
    const aside = wal && !isSame(wal, this.#known.wal) ? `${this.#wal}.tmp` : null;
    if (aside) renameAtOnce(this.#wal, aside);
    this.#db.close();
    if (this.#handle >= 0) closeSync(this.#handle);
    this.#handle = -1;
    if (aside) renameAtOnce(aside, this.#wal);
  }

  /** The edits of the last second stand in a -wal that is gone from the folder. */
  #openAgain(): void {
    this.#close();
    rmSync(this.#wal, { force: true });
    this.#open();
  }
}

function writeWhole(file: string, whole: Buffer): void {
  try {
    writeFileSync(file, whole, { flush: true });
  } catch (cause) {
    rmSync(file, { force: true });
    throw cause;
  }
}

const THEIRS_IS_OPEN =
  'Another program replaced campaign.db while it was open. Nothing had been changed here since it was opened, so you now see what the new file holds.';

function oursStays(other: string): string {
  const kept = `The other file is now called “${other}”`;
  const way = 'to open it, put it into a folder of its own as campaign.db';
  return `Another program replaced campaign.db while it was open. Nothing is lost: your campaign is as you see it here. ${kept}; ${way}.`;
}

const look = (path: string) => statSync(path, { bigint: true, throwIfNoEntry: false });

function isSame(a: BigIntStats | undefined, b: BigIntStats | undefined): boolean {
  return a?.dev === b?.dev && a?.ino === b?.ino;
}

function headerOf(handle: number): Buffer {
  const header = Buffer.alloc(100);
  readSync(handle, header, 0, header.length, 0);
  return header;
}

/** The database as a file, from memory: it was read into it whole when it was opened. */
function wholeOf(db: Database): Buffer {
  const whole = wholeIfReadable(db);
  if (whole) return whole;
  const way = 'Close the campaign, then open its newest backup.';
  throw new Error(`Another program wrote over campaign.db, so nothing was changed. ${way}`);
}

function wholeIfReadable(db: Database): Buffer | null {
  let copy: Database | undefined;
  try {
    const whole = db.serialize();
    copy = inMemory(whole);
    return readAll(copy) === 'ok' ? whole : null;
  } catch {
    return null; // SQLite gives up where a file got shorter before anything was edited
  } finally {
    copy?.close();
  }
}

function inMemory(whole: Buffer): Database {
  return new SqliteDatabase(Buffer.from(whole).fill(1, 18, 20)); // as a file without a -wal
}
