import { migrate } from '@main/store/migrations';
import SqliteDatabase from 'better-sqlite3';
import { expect, onTestFinished } from 'vitest';

/**
 * A database as it was before the migration with this number; put rows into it, and `migrate` takes
 * them along.
 */
export function databaseBefore(number: number) {
  const db = new SqliteDatabase(':memory:');
  onTestFinished(() => void db.close());
  migrate(db, number - 1);
  return {
    db,
    migrate: () => {
      db.pragma('foreign_keys = OFF');
      db.transaction(() => migrate(db, number))();
      expect(db.pragma('foreign_key_check'), 'Rows that point at nothing').toEqual([]);
    },
  };
}
