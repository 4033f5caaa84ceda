import type { Database } from 'better-sqlite3';
import { tables } from './tables';
import { LOG_TABLES } from './tables/core';

/**
 * The steps from an empty database to the newest version. One that has shipped stays as it
 * is: somebody's campaign has already run it.
 */
export const migrations: ((db: Database) => void)[] = [
  (db) => {
    for (const { create } of Object.values(tables)) db.exec(create);
    db.exec(LOG_TABLES);
  },
];
