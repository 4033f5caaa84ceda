import { randomInt } from 'node:crypto';
import { existsSync, readdirSync, readFileSync, renameSync, rmSync, statSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { storeFailure } from '@main/basics/failures';
import { kindAt } from '@main/basics/plainFile';
import { codeOf } from '@main/basics/replaceFile';
import SqliteDatabase, { type Database } from 'better-sqlite3';
import { backupName } from './backupAges';
import { newestBackup } from './backupFolders';
import { DATABASE_FILE } from './campaignFiles';
import { Damaged, mendLooseEnds, problemOfRows, setDamagedTextsAside } from './damage';
import { flushFolder } from './flush';
import { HeldFile } from './heldFile';
import { linkOut } from './linksOut';
import { migrate, migrations, versionOf } from './migrations';
import { dropOtherParts, hasOwnPartsOnly, keepOwnParts } from './ownParts';
import { refuseReachingOut } from './reachingOut';
import { readWal } from './walFile';

/** Makes the database of a new campaign, with what every campaign begins with. */
export function createDatabase(folder: string, fill: (db: Database) => void): void {
  try {
    const db = new SqliteDatabase(join(folder, DATABASE_FILE));
    try {
      db.transaction(() => {
        migrate(db);
        fill(db);
        nameAnew(db);
      })();
    } finally {
      db.close();
    }
    flushFolder(folder);
  } catch (cause) {
    throw storeFailure(cause);
  }
}

export const noCampaign = (folder: string) => new Error(`There is no campaign in ${folder}`);

/** Keeps the file of a campaign's database open, so that it can be told from what takes its place. */
export function holdDatabase(folder: string): HeldFile {
  const file = join(folder, DATABASE_FILE);
  if (!existsSync(file)) throw noCampaign(folder);
  refuseReachingOut(folder);
  return new HeldFile(file);
}

/**
 * Opens a campaign's database and brings it up to date. `tell` says what the game master has to know
 * of it.
 */
export function openDatabase(folder: string, tell: (sentence: string) => void): Database {
  const file = join(folder, DATABASE_FILE);
  let db: Database | undefined;
  try {
    // After a crash the last changes are still in a file beside the database.
    if (sizeOf(`${file}-wal`) > 0) {
      const left = setOthersEditsAside(file);
      if (left) tell(left);
    }
    db = new SqliteDatabase(file, { timeout: LOCK_WAIT_MS });
    // Held until the campaign closes: two programs never write into one campaign.
    db.pragma('locking_mode = EXCLUSIVE');
    db.pragma(`cache_size = -${MEMORY_KB}`);
    refuseWhatCannotOpen(db);
    const isReadAgain = db.pragma('journal_mode', { simple: true }) !== 'wal';
    db.pragma('journal_mode = WAL');
    if (isReadAgain) readAll(db);
    // What was answered outlives a power cut, also on a Mac, whose disks are asked twice.
    db.pragma('synchronous = FULL');
    db.pragma('fullfsync = ON');
    db.pragma('checkpoint_fullfsync = ON');
    db.exec('BEGIN EXCLUSIVE; COMMIT');
    const taken = dropOtherParts(db, folder);
    if (taken) tell(taken);
    upgrade(db, folder);
    const damage = setDamagedTextsAside(db, folder);
    if (damage) tell(damage);
    mendLooseEnds(db);
    // From here on `DatabaseFile` says when the file is written to.
    db.pragma('wal_autocheckpoint = 0');
    if (sizeOf(`${file}-wal`) > 0) {
      nameAnew(db);
      writeEdits(db);
    }
    db.pragma('foreign_keys = ON');
    return db;
  } catch (cause) {
    db?.close();
    throw openingFailure(folder, cause);
  }
}

/**
 * Refuses a campaign that another Corvane has open: its folder must not be pulled away there. Until the
 * answer is called, no other Corvane opens it.
 */
export function keepOthersOut(folder: string): () => void {
  let db: Database | undefined;
  try {
    db = new SqliteDatabase(join(folder, DATABASE_FILE), READ_ONLY);
    // What has been read is locked for writing until this ends.
    db.exec('BEGIN; SELECT count(*) FROM sqlite_schema');
  } catch (problem) {
    db?.close();
    if (isBusy(problem)) throw openingFailure(folder, problem);
    return () => {}; // nobody can open it
  }
  // There a folder can't be moved while anybody has a file in it open.
  if (process.platform === 'win32') db.close();
  return () => void db.close();
}

/** Writes what is kept beside the file into it; to be named anew before. */
export function writeEdits(db: Database): void {
  db.pragma('wal_checkpoint(TRUNCATE)');
}

/** How long the file has to be. */
export function bytesOf(db: Database): number {
  const pages = db.pragma('page_count', { simple: true }) as number;
  return pages * (db.pragma('page_size', { simple: true }) as number);
}

/** Gives the file a number that no other version of it has; it stands in its first bytes. */
export function nameAnew(db: Database): void {
  db.pragma(`application_id = ${randomInt(1, 2 ** 31)}`);
}

/**
 * To be called first in an edit: it takes the number of its file along, so that after a crash nobody
 * writes it into another one.
 */
export function nameFile(db: Database): void {
  db.pragma(`application_id = ${db.pragma('application_id', { simple: true })}`);
}

const numberIn = (file: Buffer): number => file.readUInt32BE(68);

/** Whether these are one file, with more or fewer of its edits. */
export const isOneFile = (a: Buffer, b: Buffer): boolean =>
  a.length >= 100 && b.length >= 100 && numberIn(a) === numberIn(b);

/**
 * Left by a crash, the edits beside a database are still there when a backup or another computer's
 * file has taken its place. SQLite would write them into that, so they are set aside. Answers what to
 * tell of it. Nothing is written here: a campaign that can't be opened stays as it is.
 */
function setOthersEditsAside(file: string): string | null {
  const numbers = readWal(readFileSync(`${file}-wal`)).firstPages.map(numberIn);
  const bytes = readFileSync(file);
  const areOthers = numbers.length > 0 && bytes.length >= 100 && !numbers.includes(numberIn(bytes));
  const problem = problemOf(() => new SqliteDatabase(file, READ_ONLY));
  if (isBusy(problem) || (problem && !areOthers && !isDamage(problem))) throw problem;
  if (!problem && !areOthers) return null;
  const problemAlone = problemOf(() => inMemory(bytes));
  if (problemAlone && !problem) return null;
  if (problemAlone) throw isDamage(problemAlone) ? problem : problemAlone;

  const aside = `${DATABASE_FILE}-wal ${backupName(new Date())}`;
  renameSync(`${file}-wal`, join(dirname(file), aside));
  return `Another campaign.db took the place of the old one after Corvane had been ended by force. You see what the new file holds. The last edits of the old file are now called “${aside}”: they are of use only beside that file.`;
}

/** Why a database can't be opened as a campaign; null when it can. */
function problemOf(open: () => Database): unknown {
  let db: Database | undefined;
  try {
    db = open();
    refuseWhatCannotOpen(db);
    return null;
  } catch (cause) {
    return cause;
  } finally {
    db?.close();
  }
}

/** Whether the bytes of a file are a whole campaign. */
export const isReadable = (file: Buffer): boolean => problemOf(() => inMemory(file)) === null;

/** A database from the bytes of its file. */
export function inMemory(file: Buffer): Database {
  return new SqliteDatabase(Buffer.from(file).fill(1, 18, 20)); // as a file without edits beside it
}

const sizeOf = (file: string): number => statSync(file, { throwIfNoEntry: false })?.size ?? 0;

/** Another program may be just closing the campaign; a longer wait would freeze the windows. */
const LOCK_WAIT_MS = 500;
const READ_ONLY = { readonly: true, timeout: LOCK_WAIT_MS };
/** More than any campaign has: all of it stays in memory, whatever happens to its file. */
const MEMORY_KB = 2_000_000;

/** Reads the whole database into memory; answers "ok", or what is wrong with it. */
export function readAll(db: Database): string {
  return String(db.pragma('quick_check(1)', { simple: true }));
}

function refuseWhatCannotOpen(db: Database): void {
  if (!isCampaign(db)) throw new Damaged('It holds no campaign');
  if (versionOf(db) > migrations.length) {
    throw new Error(
      'This campaign was last opened by a newer version of Corvane. Update Corvane to open it.',
    );
  }
  // To look at other parts would have them run.
  const copy = hasOwnPartsOnly(db) ? null : inMemory(db.serialize());
  if (copy) keepOwnParts(copy);
  const pages = readAll(copy ?? db);
  const problem = pages === 'ok' ? problemOfRows(copy ?? db) : pages;
  copy?.close();
  if (problem) throw new Damaged(problem);
}

/** An empty file is a database too, and so are the files of many other programs. */
function isCampaign(db: Database): boolean {
  const tables =
    "SELECT count(*) FROM sqlite_schema WHERE name IN ('campaign_settings', 'command')";
  return db.prepare(tables).pluck().get() === 2 && versionOf(db) > 0 && versionOf(db) < 10_000;
}

function openingFailure(folder: string, cause: unknown): unknown {
  const code = codeOf(cause);
  if (isDamage(cause)) {
    const backup = newestBackup(folder);
    const beside = wholeBeside(folder, backup);
    const way = beside
      ? `“${beside}” beside campaign.db is whole and newer than any backup: let them swap names`
      : backup
        ? `Its newest backup is ${backup}`
        : 'There is no backup of it';
    return new Error(`The campaign in ${folder} is damaged and was left as it is. ${way}.`, {
      cause,
    });
  }
  if (isBusy(cause)) {
    return new Error('This campaign is open in another program. Close it there first.', { cause });
  }
  // Folders that know no locks, as on some servers, can't hold an open campaign either.
  if (/^SQLITE_(READONLY|CANTOPEN|PERM|IOERR_LOCK)/.test(code)) {
    const way = 'Copy the campaign to a folder of yours and open it there.';
    return new Error(`Corvane may not write in ${folder}. ${way}`, { cause });
  }
  return storeFailure(cause);
}

/** The newest whole database that was set aside in the campaign's folder, or left there by a crash. */
function wholeBeside(folder: string, backup: string | undefined): string | undefined {
  const changedAt = (path: string) => statSync(path).mtimeMs;
  const since = backup ? changedAt(join(backup, DATABASE_FILE)) : 0;
  return readdirSync(folder)
    .filter((name) => /^campaign\.db(\.tmp$| replaced (?!.*-wal$))/.test(name))
    .filter((name) => kindAt(join(folder, name)) === 'file' && !linkOut(folder, name))
    .filter((name) => changedAt(join(folder, name)) > since)
    .sort((a, b) => changedAt(join(folder, b)) - changedAt(join(folder, a)))
    .find((name) => isReadable(readFileSync(join(folder, name))));
}

export const isDamage = (cause: unknown): boolean =>
  cause instanceof Damaged || /^SQLITE_(CORRUPT|NOTADB)/.test(codeOf(cause));

const isBusy = (cause: unknown): boolean => codeOf(cause).startsWith('SQLITE_BUSY');

/** A copy of the database as it was stays beside it. */
function upgrade(db: Database, folder: string): void {
  const version = versionOf(db);
  if (version === migrations.length) return;
  const copy = join(folder, `campaign.before-upgrade-${version}.bak`);
  if (!existsSync(copy)) {
    const half = `${copy}.tmp`;
    rmSync(half, { force: true });
    db.prepare('VACUUM INTO ?').run(half);
    renameSync(half, copy);
  }
  // A table that is made anew takes no rows of others with it.
  db.pragma('foreign_keys = OFF');
  db.transaction(() => migrate(db))();
}
