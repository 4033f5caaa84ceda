import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { databaseBefore } from '@tests/migration';
import { expect, test } from 'vitest';
import { migrations } from './migrations';
import { tables } from './tables';

const here = import.meta.dirname;
const newestDatabase = () => databaseBefore(migrations.length + 1).db;

test('schema.sql shows a new campaign, and changes only with a migration', async () => {
  const version = `-- Version ${migrations.length}: ${migrations.at(-1)!.name}\n`;
  const statements = newestDatabase()
    .prepare<[], string>(
      'SELECT sql FROM sqlite_schema WHERE sql IS NOT NULL ORDER BY tbl_name, rowid',
    )
    .pluck()
    .all();
  const schema = version + statements.map(spaced).join('');
  const committed = readFileSync(join(here, 'schema.sql'), 'utf8');
  if (committed.startsWith(version)) {
    expect(
      schema,
      'The tables have changed, but only in new campaigns: write a migration. (One that nobody has run yet may change: "git restore --source=main src/main/store/schema.sql" first.)',
    ).toBe(committed);
  }
  await expect(
    schema,
    'The newest migration is not in schema.sql: "npm test -- schema -u" writes it',
  ).toMatchFileSnapshot('schema.sql');
});

/** Tables stand apart, each with its indexes. */
function spaced(sql: string): string {
  return `${sql.startsWith('CREATE TABLE') ? '\n' : ''}${sql.replace(/^ {4}/gm, '')};\n`;
}

test('a row has the columns of its table', () => {
  const db = newestDatabase();
  const code = readdirSync(join(here, 'tables'))
    .map((file) => readFileSync(join(here, 'tables', file), 'utf8'))
    .join('\n');
  const find = (pattern: string) => code.match(new RegExp(pattern, 'ms'))?.[1] ?? '';
  const differences = Object.keys(tables).flatMap((table) => {
    const row = find(`^ {2}${table}: table<\\s*(\\w+)`);
    const fields = find(`^export interface ${row} \\{(.*?)^\\}`);
    const declared = [...fields.matchAll(/^ {2}(\w+):/gm)].map(([, name]) => name!);
    const stored = (db.pragma(`table_info(${table})`) as { name: string }[]).map((c) => c.name);
    return [
      ...declared
        .filter((name) => !stored.includes(name))
        .map((name) => `${table}.${name} is in no migration: write one`),
      ...stored
        .filter((name) => !declared.includes(name))
        .map((name) => `${table}.${name} is missing in ${row || 'tables/'}`),
    ];
  });
  expect(differences).toEqual([]);
});

test('every migration is tried with rows', () => {
  const files = readdirSync(join(here, 'migrations'));
  const untried = migrations.slice(1).filter(({ name }) => !files.includes(`${name}.test.ts`));
  expect(untried.map(({ name }) => `migrations/${name}.test.ts is missing`)).toEqual([]);
});
