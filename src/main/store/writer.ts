import { isGone } from '@main/basics/failures';
import { checkAttributes } from '@shared/attributes';
import { encode, type Rows, type StoredRow } from './rows';
import type { Reversed } from './steps';
import { keyOf, type NewRows, type TableName, type TableRows } from './tables';

/**
 * What happened to one row: `before` is missing for an insert, `after` for a delete. An
 * update holds only the columns that changed.
 */
export interface RowChange {
  table: TableName;
  id: string;
  before?: StoredRow;
  after?: StoredRow;
}

/** Writes the rows of one undo step and keeps count of what it wrote. */
export class Writer {
  readonly #rows: Rows;
  /** In the order of writing; a row written twice is in it twice. */
  readonly changes: RowChange[] = [];
  /** The steps that this one reverses. */
  reversed: Reversed | null = null;

  constructor(rows: Rows) {
    this.#rows = rows;
  }

  /** The row as this step sees it, or null. */
  get<T extends TableName>(table: T, id: string): TableRows[T] | null {
    return this.#rows.one(table, id);
  }

  insert<T extends TableName>(table: T, row: NewRows[T]): void {
    if (table === 'entity') checkAttributes((row as NewRows['entity']).attributes ?? {});
    const after = this.#rows.insert(table, encode(table, row));
    this.changes.push({ table, id: after[keyOf(table)] as string, after });
  }

  /** Writes what the patch gives; false when the row holds all of it already. */
  update<T extends TableName>(table: T, id: string, patch: Partial<TableRows[T]>): boolean {
    const stored = this.#rows.stored(table, id);
    if (!stored) throw isGone('What this belongs to', table, id);
    if (table === 'entity') {
      const { attributes } = patch as Partial<TableRows['entity']>;
      if (attributes) checkAttributes(attributes, JSON.parse(stored.attributes as string));
    }
    const before: StoredRow = {};
    const after: StoredRow = {};
    for (const [column, value] of Object.entries(encode(table, patch))) {
      const old = stored[column];
      if (old === undefined) throw new Error(`${table} has no column ${column}`);
      if (old === value) continue;
      before[column] = old;
      after[column] = value as StoredRow[string];
    }
    if (Object.keys(after).length === 0) return false;
    this.#rows.update(table, id, after);
    this.changes.push({ table, id, before, after });
    return true;
  }

  /**
   * Deletes a row for good; false when there is none. Rows that need it go too, and rows
   * that only point at it lose the pointer: undo brings all of it back.
   */
  remove(table: TableName, id: string): boolean {
    if (!this.#rows.stored(table, id)) return false;
    for (const reference of this.#rows.referencesTo(table)) {
      for (const pointing of this.#rows.idsPointingAt(reference, id)) {
        if (reference.needed) this.remove(reference.table, pointing);
        else this.update(reference.table, pointing, { [reference.column]: null });
      }
    }
    const before = this.#rows.placed(table, id);
    this.#rows.delete(table, id);
    this.changes.push({ table, id, before });
    return true;
  }
}
