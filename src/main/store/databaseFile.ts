import { readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { logError } from '@main/basics/errorLog';
import { storeFailure } from '@main/basics/failures';
import { codeOf } from '@main/basics/replaceFile';
import type { Database } from 'better-sqlite3';
import { DATABASE_FILE } from './campaignFiles';
import {
  bytesOf,
  holdDatabase,
  inMemory,
  isDamage,
  isOneFile,
  isReadable,
  nameAnew,
  nameFile,
  noCampaign,
  openDatabase,
  readAll,
  writeEdits,
} from './database';
import { flushFolder, renameAtOnce } from './flush';
import { HeldFile, look } from './heldFile';
import {
  finishReplacing,
  HALF,
  keepAs,
  nameOfReplaced,
  oursStays,
  theirsIsDamaged,
} from './replaced';
import { readWal, surelyHolds, withEdits } from './walFile';

/**
 * So often an edited campaign looks after its files. Within that time every edit stands in the file
 * itself, for whoever copies it, and what others have done to it is mended.
 */
const LOOK_AFTER_MS = 1000;
/** So many bytes of edits are put into the file before that. */
const MUCH = 16_000_000;
/** A program that answers each writing by putting its own file back does so only a few times. */
const MOST_TRIES = 10;
const TRY_AGAIN_MS = 20;

/** The files on the disk that SQLite writes to. */
interface OnDisk {
  file: HeldFile;
  /** The edits of the last second. */
  wal: HeldFile;
}

/**
 * The open database and the files it lies in. Others can replace or change those meanwhile: a program
 * that syncs, or somebody who puts a copy back. What is open wins then, for its edits were answered:
 * all of it is in memory, and moves into a new file. The other one stays beside it.
 */
export class DatabaseFile {
  readonly #folder: string;
  readonly #file: string;
  readonly #wal: string;
  readonly #tell: (sentence: string) => void;
  #db!: Database;
  /** `null` while the database is in memory only. */
  #disk: OnDisk | null = null;
  #isEdited = false;
  /** A step that failed took pages out of memory. */
  #isPartInMemory = false;
  #isSaved = true;
  #timer: NodeJS.Timeout | undefined;
  #lastFailure = '';

  /** `tell` says what the game master has to know without having asked. */
  constructor(folder: string, tell: (sentence: string) => void) {
    this.#folder = folder;
    this.#file = join(folder, DATABASE_FILE);
    this.#wal = `${this.#file}-wal`;
    this.#tell = tell;
    try {
      finishReplacing(folder, tell);
      this.#open();
    } catch (cause) {
      // It may have been thrown away just now.
      throw look(this.#file) ? cause : noCampaign(folder);
    }
  }

  get db(): Database {
    return this.#db;
  }

  /** Makes sure that the open database has its file; to be called before every edit. */
  keep(): void {
    if (this.#disk?.file.isUntouched() && this.#disk.wal.isUntouched()) {
      if (this.#disk.wal.bytes > MUCH) this.#write();
      return;
    }
    if (!look(this.#folder)) {
      throw new Error(`The campaign folder is gone: ${this.#folder}. Put it back, then go on.`);
    }
    if (!this.#disk || !this.#isOnDisk(this.#disk)) this.#writeAnew();
  }

  /**
   * Does as `keep` does, before something is read. Where nothing was edited here, the file that was put
   * in the place of this one is opened instead; answers whether it was.
   */
  follow(): boolean {
    const isOthers = !this.#disk?.file.isUntouched() && look(this.#file) !== undefined;
    if (!isOthers || this.#isEdited || (this.#disk && this.#isOnDisk(this.#disk))) {
      this.keep();
      return false;
    }
    const whole = this.#db.open ? wholeIfReadable(this.#db) : null;
    const isNews = !whole?.equals(this.#there());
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
    if (isNews) this.#tell(THEIRS_IS_OPEN);
    return isNews;
  }

  /** To be called first in every edit. */
  begun(): void {
    if (this.#disk?.wal.bytes === 0) nameFile(this.#db);
  }

  /** To be called after every edit, also after one that failed. */
  edited(isDone: boolean): void {
    this.#isEdited = true;
    this.#isPartInMemory ||= !isDone;
    this.#disk?.wal.trust();
    // The edit went elsewhere: that file was replaced while it was opened.
    if (isDone && this.#disk?.wal.bytes === 0) this.#disk.wal.distrust();
    this.#isSaved = false;
    this.#timer ??= setInterval(() => this.#lookAfter(), LOOK_AFTER_MS).unref();
  }

  #lookAfter(): void {
    try {
      if (this.#isSaved) this.keep();
      else this.save();
      this.#lastFailure = '';
    } catch (failure) {
      const { message } = failure as Error;
      if (message !== this.#lastFailure) logError('saving the campaign', failure); // the next edit says it
      this.#lastFailure = message;
    }
  }

  /** Writes every edit into the file itself. */
  save(): void {
    this.keep();
    this.#write();
  }

  close(): void {
    clearInterval(this.#timer);
    this.#timer = undefined;
    if (!this.#db.open) return;
    if (look(this.#folder)) {
      // On a full disk the edits stay beside the file, and are read from there the next time.
      if (this.#isEdited) this.#lookAfter();
      if (!this.#isLeftGood()) this.#writeAnew();
    }
    this.#close();
  }

  /** Where nothing was edited, another file is as good as this one, or newer. */
  #isLeftGood(): boolean {
    if (this.#isEdited) return this.#disk !== null && this.#isOnDisk(this.#disk);
    return this.#disk?.file.isUntouched() || (look(this.#file) ? isReadable(this.#there()) : false);
  }

  /** Begins again where another file has taken the place of the one that was just opened. */
  #open(): void {
    for (let tries = 1; tries <= MOST_TRIES; tries++) {
      // Between two tries it can be missing for a moment.
      const isThere = tries === 1 || look(this.#file) !== undefined;
      if (isThere && this.#openHeld(holdDatabase(this.#folder))) return;
      sleep(TRY_AGAIN_MS);
    }
    throw new Error(keepsReplacing(this.#folder));
  }

  /** Answers whether this file still lies there once it is open, as it was put there. */
  #openHeld(file: HeldFile): boolean {
    let db: Database;
    try {
      db = openDatabase(this.#folder, this.#tell);
    } catch (cause) {
      const isAsItWas = file.isUntouched();
      file.close();
      if (isAsItWas) throw cause;
      return false;
    }
    const isStillThere = file.isInPlace() && look(this.#wal) !== undefined;
    if (!isStillThere) {
      db.close();
      file.close();
      return false;
    }
    this.#db = db;
    this.#disk = { file, wal: new HeldFile(this.#wal, 'r+') };
    this.#disk.file.trust();
    // Cut since it was read: the next look finds that it isn't what is open.
    if (file.bytes < bytesOf(db)) file.distrust();
    return true;
  }

  #write(): void {
    if (!this.#writeEdits(this.#disk!)) this.#writeAnew();
    if (this.#isPartInMemory) readAll(this.#db);
    this.#isPartInMemory = false;
    this.#isSaved = true;
  }

  /** Only here the file changes while it is open. Answers whether everybody else left it alone. */
  #writeEdits(disk: OnDisk): boolean {
    if (disk.wal.bytes === 0) return true;
    try {
      nameAnew(this.#db);
      const edits = readWal(disk.wal.read());
      // SQLite would write whatever has become of the edits there.
      if (!edits.isWhole) return false;
      writeEdits(this.#db);
      trust(disk);
      if (surelyHolds(disk.file, edits) || this.#isOnDisk(disk)) return true;
      disk.file.distrust();
      return false;
    } catch (cause) {
      if (isDamage(cause) || codeOf(cause).startsWith('SQLITE_IOERR')) return false;
      trust(disk);
      throw storeFailure(cause);
    }
  }

  /** Whether the files hold what is open; a date of theirs alone says little, on a disk elsewhere. */
  #isOnDisk({ file, wal }: OnDisk): boolean {
    if (!file.isInPlace() || !wal.isInPlace()) return false;
    // Whatever happens to them while they are read is seen the next time.
    const [fileNow, walNow] = [file.now(), wal.now()];
    const [whole, edits] = [this.#db.serialize(), readWal(wal.read())];
    const itself = file.read();
    const isSame =
      edits.isWhole && isOneFile(itself, whole) && withEdits(itself, edits).equals(whole);
    if (isSame) {
      file.trust(fileNow);
      wal.trust(walNow);
    }
    return isSame;
  }

  /** What lies where the database belongs. */
  #there(): Buffer {
    // Opened and closed once more, our own file would lose its locks.
    return this.#disk?.file.isInPlace() ? this.#disk.file.read() : readFileSync(this.#file);
  }

  #writeAnew(): void {
    const whole = wholeOf(this.#db);
    const half = join(this.#folder, HALF);
    let file: HeldFile | undefined;
    try {
      for (let tries = 1; tries <= MOST_TRIES; tries++) {
        writeWhole(half, whole);
        file = new HeldFile(half);
        this.#makeRoom(whole);
        file.rename(this.#file);
        flushFolder(this.#folder);
        if (this.#openHeld(file)) return;
        sleep(TRY_AGAIN_MS);
      }
      throw new Error(keepsReplacing(this.#folder));
    } catch (cause) {
      file?.close();
      // Nothing is lost as long as it is open: the next edit tries again.
      if (!this.#db.open) this.#db = inMemory(whole);
      throw storeFailure(cause);
    }
  }

  /** Closes the database, and sets aside what somebody else has put in its place. */
  #makeRoom(whole: Buffer): void {
    const there = look(this.#file) && !this.#disk?.file.isUntouched() ? this.#there() : whole;
    const other = there.equals(whole) ? null : nameOfReplaced(this.#folder);
    const isOthersWal = look(this.#wal) && !this.#disk?.wal.isInPlace();
    if (other && isOthersWal) renameAtOnce(this.#wal, join(this.#folder, `${other}-wal`));
    // Else closing would write the edits into the other file, where that was written over ours.
    this.#disk?.wal.empty();
    this.#close();
    rmSync(this.#wal, { force: true });
    if (!other) return;
    keepAs(this.#file, join(this.#folder, other));
    this.#tell(isReadable(there) ? oursStays(other) : theirsIsDamaged(other));
  }

  /** Closes as if another's -wal that lies there now were not: SQLite would delete it. */
  #close(): void {
    const isOthersWal = this.#disk && look(this.#wal) && !this.#disk.wal.isInPlace();
    const aside = isOthersWal ? `${this.#wal}.tmp` : null;
    if (aside) renameAtOnce(this.#wal, aside);
    this.#disk?.wal.close();
    this.#db.close();
    this.#disk?.file.close();
    this.#disk = null;
    if (aside) renameAtOnce(aside, this.#wal);
  }
}

function trust({ file, wal }: OnDisk): void {
  file.trust();
  wal.trust();
}

function sleep(ms: number): void {
  Atomics.wait(new Int32Array(new SharedArrayBuffer(4)), 0, 0, ms);
}

function writeWhole(file: string, whole: Buffer): void {
  try {
    writeFileSync(file, whole, { flush: true });
  } catch (cause) {
    rmSync(file, { force: true });
    throw cause;
  }
}

const keepsReplacing = (folder: string) =>
  `Another program keeps replacing campaign.db in ${folder}. Pause that program, then try again.`;

const THEIRS_IS_OPEN =
  'Another program replaced campaign.db while it was open. Nothing had been changed here since it was opened, so you now see what the new file holds.';

/** The database as a file, from memory: it was read into it whole when it was opened. */
function wholeOf(db: Database): Buffer {
  const whole = wholeIfReadable(db);
  if (whole) return whole;
  const way = 'Close the campaign, then open its newest backup.';
  throw new Error(`Another program wrote over campaign.db, so nothing was changed. ${way}`);
}

function wholeIfReadable(db: Database): Buffer | null {
  try {
    const whole = db.serialize();
    return isReadable(whole) ? whole : null;
  } catch {
    return null; // SQLite gives up where a file got shorter before anything was edited
  }
}
