import type { Database } from 'better-sqlite3';

export interface Migration {
  /** Its file: "002-pinned-notes". */
  name: string;
  migrate: (db: Database) => void;
}

const files = import.meta.glob<Migration['migrate']>(['./*-*.ts', '!./*.test.ts'], {
  eager: true,
  import: 'migrate',
});

/**
 * The steps from an empty database to the newest version, one file each, in the order of their
 * numbers. One that has shipped stays as it is: somebody's campaign has already run it. Undo steps
 * hold rows as they were, so a column that goes or gets another name needs a change of those too.
 */
export const migrations: Migration[] = Object.entries(files)
  .map(([path, migrate]) => ({ name: path.slice('./'.length, -'.ts'.length), migrate }))
  .sort((a, b) => (a.name < b.name ? -1 : 1));

for (const [index, { name }] of migrations.entries()) {
  const number = String(index + 1).padStart(3, '0');
  if (!name.startsWith(`${number}-`)) {
    throw new Error(
      `The migration ${name} should have the number ${number}. Where two have the same, the one that came later takes the next.`,
    );
  }
}

/** Brings a database up to date, or to an older version for a test. */
export function migrate(db: Database, version = migrations.length): void {
  for (const step of migrations.slice(versionOf(db), version)) step.migrate(db);
  db.pragma(`user_version = ${version}`);
}

export function versionOf(db: Database): number {
  return db.pragma('user_version', { simple: true }) as number;
}
