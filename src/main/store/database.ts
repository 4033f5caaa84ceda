import { existsSync } from 'node:fs';
import { basename, join } from 'node:path';
import SqliteDatabase, { type Database } from 'better-sqlite3';
import { migrations } from './migrations';

export const DATABASE_FILE = 'campaign.db';

/** Makes the database of a new campaign, with what every campaign begins with. */
export function createDatabase(folder: string, fill: (db: Database) => void): void {
  const db = new SqliteDatabase(join(folder, DATABASE_FILE));
  try {
    db.transaction(() => {
      migrate(db);
      fill(db);
    })();
  } finally {
    db.close();
  }
}

/** Opens a campaign's database and brings it up to date. */
export function openDatabase(folder: string): Database {
  const file = join(folder, DATABASE_FILE);
  if (!existsSync(file)) throw new Error(`There is no campaign in ${folder}`);
  const db = new SqliteDatabase(file);
  try {
    // Held until the campaign closes: two programs never write into one campaign.
    db.pragma('locking_mode = EXCLUSIVE');
    db.pragma('journal_mode = WAL');
    db.pragma('synchronous = NORMAL');
    upgrade(db, folder);
    db.pragma('foreign_keys = ON');
    return db;
  } catch (cause) {
    db.close();
    throw cause;
  }
}

function upgrade(db: Database, folder: string): void {
  const version = versionOf(db);
  if (version > migrations.length) {
    throw new Error(
      'This campaign was last opened by a newer version of Corvane. Update Corvane to open it.',
    );
  }
  if (version === migrations.length) return;
  const copy = join(folder, `${basename(folder)}.before-upgrade-${version}.bak`);
  if (!existsSync(copy)) db.prepare('VACUUM INTO ?').run(copy);
  db.transaction(migrate)(db);
}

function migrate(db: Database): void {
  for (const migration of migrations.slice(versionOf(db))) migration(db);
  db.pragma(`user_version = ${migrations.length}`);
}

function versionOf(db: Database): number {
  return db.pragma('user_version', { simple: true }) as number;
}
