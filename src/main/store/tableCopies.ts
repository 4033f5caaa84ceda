import type { Rows } from './rows';
import type { TableName, TableRows } from './tables';

type Row = TableRows[TableName];
interface PlacedRow {
  /** Rises in the order in which rows were added. */
  rowid: number;
  id: string;
  row: Row;
}
interface Copy {
  placed: PlacedRow[];
  rows: Row[];
  /** The rows that were written since. */
  written: Set<string>;
}

/**
 * Whole tables in memory, for views that show thousands of rows and are asked for after every edit.
 * Only the rows that an edit wrote are read again. All others stay the same objects, so what is made
 * of a row can be kept with it.
 */
export class TableCopies {
  readonly #rows: Rows;
  readonly #copies = new Map<TableName, Copy>();
  readonly #writes = new Map<TableName, number>();
  #others = 0;

  constructor(rows: Rows) {
    this.#rows = rows;
  }

  /** Moves whenever a row of the table may have changed. */
  writesTo(table: TableName): number {
    return this.#others + (this.#writes.get(table) ?? 0);
  }

  written(rows: Iterable<{ table: TableName; id: string }>): void {
    for (const { table, id } of rows) {
      this.#writes.set(table, (this.#writes.get(table) ?? 0) + 1);
      this.#copies.get(table)?.written.add(id);
    }
  }

  /** Any row may have changed. */
  writtenAnywhere(): void {
    this.#others++;
    this.#copies.clear();
  }

  /** All rows of a table, in the order in which they were added. */
  all<T extends TableName>(table: T): readonly TableRows[T][] {
    let copy = this.#copies.get(table);
    if (!copy || copy.written.size > 0) {
      copy = copyOf(copy ? this.#readAgain(table, copy) : this.#rows.placedRows(table));
      this.#copies.set(table, copy);
    }
    return copy.rows as TableRows[T][];
  }

  #readAgain(table: TableName, { placed, written }: Copy): PlacedRow[] {
    const same = placed.filter(({ id }) => !written.has(id));
    const again = this.#rows.placedRows(table, [...written]);
    return [...same, ...again].sort((a, b) => a.rowid - b.rowid);
  }
}

function copyOf(placed: PlacedRow[]): Copy {
  return { placed, rows: placed.map(({ row }) => row), written: new Set() };
}
