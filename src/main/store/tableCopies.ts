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
      copy = copy ? this.#readAgain(table, copy) : copyOf(this.#rows.placedRows(table));
      this.#copies.set(table, copy);
    }
    return copy.rows as TableRows[T][];
  }

  #readAgain(table: TableName, { placed, rows, written }: Copy): Copy {
    const again = this.#rows.placedRows(table, [...written]);
    const places = again.map(({ rowid }) => placeOf(rowid, placed));
    const isAllThere =
      again.length === written.size && again.every(({ id }, at) => placed[places[at]!]?.id === id);
    if (!isAllThere) {
      const same = placed.filter(({ id }) => !written.has(id));
      return copyOf([...same, ...again].sort((a, b) => a.rowid - b.rowid));
    }
    const next = { placed: placed.slice(), rows: rows.slice(), written: new Set<string>() };
    for (const [at, row] of again.entries()) {
      next.placed[places[at]!] = row;
      next.rows[places[at]!] = row.row;
    }
    return next;
  }
}

/** Where the row of that number is, or would be. */
function placeOf(rowid: number, placed: readonly PlacedRow[]): number {
  let [from, to] = [0, placed.length];
  while (from < to) {
    const middle = (from + to) >> 1;
    if (placed[middle]!.rowid < rowid) from = middle + 1;
    else to = middle;
  }
  return from;
}

function copyOf(placed: PlacedRow[]): Copy {
  return { placed, rows: placed.map(({ row }) => row), written: new Set() };
}
