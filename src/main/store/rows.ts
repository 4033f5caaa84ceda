import type { Database, Statement } from 'better-sqlite3';
import { keyOf, type TableName, type TableRows, tableNamed } from './tables';

/** A row as the database holds it: JSON as text, yes or no as 1 or 0. */
export type StoredRow = Record<string, StoredValue>;
export type StoredValue = string | number | null;

/** A column that points at rows of another table. */
interface Reference {
  table: TableName;
  column: string;
  /** The row makes no sense without the one it points at. */
  needed: boolean;
}

interface List {
  statement: Statement<unknown[], StoredValue[]>;
  /** A row without values. */
  blank: StoredRow;
}

/** Reads and writes single rows. */
export class Rows {
  readonly #statements = new Map<string, Statement<unknown[], unknown>>();
  readonly #lists = new Map<string, List>();
  readonly #references = new Map<TableName, Reference[]>();

  readonly #source: { readonly db: Database };
  #preparedFor: Database | undefined;

  /** The database of `source` may be opened anew: it's asked for at every use. */
  constructor(source: { readonly db: Database }) {
    this.#source = source;
  }

  get db(): Database {
    const { db } = this.#source;
    if (db !== this.#preparedFor) {
      this.#statements.clear();
      this.#lists.clear();
      this.#preparedFor = db;
    }
    return db;
  }

  /** A statement, kept for the next time. */
  sql<Row>(text: string): Statement<unknown[], Row> {
    const { db } = this;
    let statement = this.#statements.get(text);
    if (!statement) {
      statement = db.prepare(text);
      this.#statements.set(text, statement);
    }
    return statement as Statement<unknown[], Row>;
  }

  stored(table: TableName, id: string): StoredRow | undefined {
    return this.sql<StoredRow>(`SELECT * FROM ${table} WHERE ${keyOf(table)} = ?`).get(id);
  }

  /** The row with its place among the others, as lists without another order show them. */
  placed(table: TableName, id: string): StoredRow | undefined {
    return this.sql<StoredRow>(`SELECT rowid, * FROM ${table} WHERE ${keyOf(table)} = ?`).get(id);
  }

  one<T extends TableName>(table: T, id: string): TableRows[T] | null {
    const row = this.stored(table, id);
    return row ? decode(table, row) : null;
  }

  /** The rows for which `where` holds; it may end in ORDER BY or LIMIT. */
  many<T extends TableName>(table: T, where: string, values: unknown[]): TableRows[T][] {
    const { statement, blank } = this.#list(`SELECT * FROM ${table}${where && ` WHERE ${where}`}`);
    const read = rowReader(table, blank);
    return statement.all(...values.map(toStored)).map(read);
  }

  /** All rows of a table with their places in it, or those with these ids. */
  placedRows<T extends TableName>(
    table: T,
    ids?: string[],
  ): { rowid: number; id: string; row: TableRows[T] }[] {
    const key = keyOf(table);
    const which = ids ? ` WHERE ${key} IN (SELECT value FROM json_each(?))` : '';
    const { statement, blank } = this.#list(
      `SELECT *, ${key}, rowid FROM ${table}${which} ORDER BY rowid`,
    );
    const read = rowReader(table, blank);
    return statement.all(...(ids ? [JSON.stringify(ids)] : [])).map((cells) => {
      const [id, rowid] = cells.splice(-2) as [string, number];
      return { rowid, id, row: read(cells) };
    });
  }

  /** A statement that gives its rows as lists of cells: the driver is twice as fast at those. */
  #list(sql: string): List {
    const { db } = this;
    let list = this.#lists.get(sql);
    if (!list) {
      const statement = db.prepare<unknown[], StoredValue[]>(sql).raw();
      const columns = statement.columns().filter(({ name }) => name !== 'rowid');
      const blank = Object.fromEntries(columns.map(({ name }) => [name, null]));
      list = { statement, blank };
      this.#lists.set(sql, list);
    }
    return list;
  }

  /** Puts a row back in its place, or at the end when that was taken meanwhile. */
  putBack(table: TableName, { rowid, ...row }: StoredRow): void {
    const isTaken = this.sql(`SELECT 1 FROM ${table} WHERE rowid = ?`).get(rowid);
    this.insert(table, rowid === undefined || isTaken ? row : { rowid, ...row });
  }

  /** Answers the whole row, with the defaults of the columns left out. */
  insert(table: TableName, row: StoredRow): StoredRow {
    const columns = Object.keys(row);
    const places = columns.map(() => '?').join(', ');
    const sql = `INSERT INTO ${table} (${columns.join(', ')}) VALUES (${places}) RETURNING *`;
    return this.sql<StoredRow>(sql).get(...Object.values(row))!;
  }

  update(table: TableName, id: string, patch: StoredRow): void {
    this.updating(table, Object.keys(patch)).run(...Object.values(patch), id);
  }

  /** A statement that takes the columns' new values and then the row's id. */
  updating(table: TableName, columns: string[]): Statement<unknown[], unknown> {
    const places = columns.map((column) => `${column} = ?`).join(', ');
    return this.sql(`UPDATE ${table} SET ${places} WHERE ${keyOf(table)} = ?`);
  }

  delete(table: TableName, id: string): void {
    this.sql(`DELETE FROM ${table} WHERE ${keyOf(table)} = ?`).run(id);
  }

  /** The columns, in every table, that point at rows of this one. */
  referencesTo(table: TableName): Reference[] {
    let references = this.#references.get(table);
    if (!references) {
      references = this.db
        .prepare<[string], { name: TableName; column: string; needed: number }>(
          `SELECT t.name, f."from" AS column, f.on_delete = 'CASCADE' AS needed
           FROM sqlite_schema t, pragma_foreign_key_list(t.name) f
           WHERE t.type = 'table' AND f."table" = ?`,
        )
        .all(table)
        .map(({ name, column, needed }) => ({ table: name, column, needed: needed === 1 }));
      this.#references.set(table, references);
    }
    return references;
  }

  idsPointingAt({ table, column }: Reference, id: string): string[] {
    const sql = `SELECT ${keyOf(table)} AS id FROM ${table} WHERE ${column} = ?`;
    return this.sql<{ id: string }>(sql)
      .all(id)
      .map((row) => row.id);
  }
}

/** Makes rows of lists of cells. */
function rowReader<T extends TableName>(table: T, blank: StoredRow) {
  const columns = Object.keys(blank);
  return (cells: StoredValue[]): TableRows[T] => {
    const row = { ...blank };
    for (let index = 0; index < columns.length; index++) row[columns[index]!] = cells[index]!;
    return decode(table, row);
  };
}

export function decode<T extends TableName>(name: T, stored: StoredRow): TableRows[T] {
  const { json, boolean } = tableNamed(name);
  const row: Record<string, unknown> = stored;
  for (const column of json) {
    const text = stored[column];
    if (typeof text === 'string') row[column] = JSON.parse(text);
  }
  for (const column of boolean) row[column] = stored[column] === 1;
  return row as TableRows[T];
}

/** Columns without a value are left out: they keep what they have, or their default. */
export function encode(name: TableName, row: object): StoredRow {
  const { json } = tableNamed(name);
  const stored: StoredRow = {};
  for (const [column, value] of Object.entries(row)) {
    if (value === undefined) continue;
    // A setting can be null and still be set; elsewhere null is an empty column.
    const asJson = json.has(column) && (value !== null || name === 'campaign_settings');
    stored[column] = asJson ? JSON.stringify(value) : toStored(value);
  }
  return stored;
}

function toStored(value: unknown): StoredValue {
  return typeof value === 'boolean' ? Number(value) : (value as StoredValue);
}
