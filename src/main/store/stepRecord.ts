import { brotliCompressSync, brotliDecompressSync, constants } from 'node:zlib';
import type { Rows, StoredRow, StoredValue } from './rows';
import type { TableName } from './tables';
import { editsBetween, reversedEdits, type TextEdit, withEdits } from './textEdits';
import type { RowChange } from './writer';

/** What the log keeps of an undo step: enough to go back before it, and after it again. */
export interface StepRecord {
  groups: RowGroup[];
  texts: EditedText[];
}

/**
 * Rows to which the same happened. A step can hold thousands, and their columns are read much
 * faster than as many rows.
 */
interface RowGroup {
  table: TableName;
  change: 'insert' | 'update' | 'delete';
  ids: string[];
  /** The cells of each column, in the order of `ids`; none before an insert, or after a delete. */
  before: Cells;
  after: Cells;
}
type Cells = Record<string, StoredValue[]>;

/** Of a long text only the places that changed: a fight's whole state is stored at every click. */
interface EditedText {
  table: TableName;
  id: string;
  column: string;
  edits: TextEdit[];
}

/** In characters. */
const LONG = 1000;

export function recordOf(changes: RowChange[]): StepRecord {
  const groups = new Map<string, RowGroup>();
  const texts: EditedText[] = [];
  for (const { table, id, before, after } of changes) {
    const change = before ? (after ? 'update' : 'delete') : 'insert';
    const columns = Object.keys(after ?? before ?? {}).filter((column) => {
      const [from, to] = [before?.[column], after?.[column]];
      if (!isLong(from) || !isLong(to)) return true;
      texts.push({ table, id, column, edits: editsBetween(from, to) });
      return false;
    });
    if (columns.length === 0) continue;
    const key = [table, change, ...columns].join();
    const group = groups.get(key) ?? { table, change, ids: [], before: {}, after: {} };
    groups.set(key, group);
    group.ids.push(id);
    if (before) addCells(group.before, columns, before);
    if (after) addCells(group.after, columns, after);
  }
  return { groups: [...groups.values()], texts };
}

function addCells(cells: Cells, columns: string[], row: StoredRow): void {
  for (const name of columns) {
    const column = cells[name];
    if (column) column.push(row[name]!);
    else cells[name] = [row[name]!];
  }
}

function isLong(value: StoredValue | undefined): value is string {
  return typeof value === 'string' && value.length >= LONG;
}

/** Rows with much text are compressed; short ones gain little, and thousands would slow undo. */
export function encodeRecord(record: StepRecord): string | Buffer {
  const text = JSON.stringify(record);
  const rows = record.groups.reduce((sum, { ids }) => sum + ids.length, record.texts.length);
  if (text.length < LONG * rows) return text;
  const quality = { [constants.BROTLI_PARAM_QUALITY]: 4 };
  return brotliCompressSync(text, { params: quality });
}

/** Null when a failing disk has spoilt it. */
export function decodeRecord(stored: string | Buffer): StepRecord | null {
  try {
    return JSON.parse(typeof stored === 'string' ? stored : String(brotliDecompressSync(stored)));
  } catch {
    return null;
  }
}

/**
 * Makes the rows what they were before the step, or after it. Rows come first and go last, so
 * that none is taken along by a row it points at.
 */
export function restore(rows: Rows, { groups, texts }: StepRecord, to: 'before' | 'after'): void {
  const [coming, going] = to === 'before' ? ['delete', 'insert'] : ['insert', 'delete'];
  for (const group of groups.filter(({ change }) => change === coming)) {
    for (const index of group.ids.keys()) rows.putBack(group.table, rowAt(group[to], index));
  }
  for (const group of groups.filter(({ change }) => change === 'update')) {
    const update = rows.updating(group.table, Object.keys(group[to]));
    const columns = [...Object.values(group[to]), group.ids];
    for (const index of group.ids.keys()) update.run(columns.map((column) => column[index]));
  }
  for (const { table, id, column, edits } of texts) {
    const text = rows.stored(table, id)?.[column];
    const made = to === 'before' ? reversedEdits(edits) : edits;
    const restored = typeof text === 'string' ? withEdits(text, made) : null;
    // A text that was rewritten outside the undo steps since then stays as it is.
    if (restored !== null) rows.update(table, id, { [column]: restored });
  }
  for (const { table, ids } of groups.filter(({ change }) => change === going)) {
    for (const id of ids) rows.delete(table, id);
  }
}

/** What the latest step did to each row. */
export function changesOf(rows: Rows, record: StepRecord): RowChange[] {
  restore(rows, record, 'before');
  return changesBy(rows, rowsOf(record), () => restore(rows, record, 'after'));
}

/** What some work does to these rows. */
export function changesBy(
  rows: Rows,
  touched: Iterable<{ table: TableName; id: string }>,
  work: () => void,
): RowChange[] {
  const each = [...new Map([...touched].map((row) => [`${row.table} ${row.id}`, row])).values()];
  const read = () => each.map(({ table, id }) => rows.placed(table, id));
  const before = read();
  work();
  const after = read();
  return each.flatMap(({ table, id }, at) =>
    before[at] || after[at] ? { table, id, ...differing(before[at], after[at]) } : [],
  );
}

/** Of a row that was there before and after, only the columns that changed. */
function differing(before?: StoredRow, after?: StoredRow): Pick<RowChange, 'before' | 'after'> {
  if (!before || !after) return { ...(before && { before }), ...(after && { after }) };
  const columns = Object.keys(after).filter((column) => after[column] !== before[column]);
  const cut = (row: StoredRow) =>
    Object.fromEntries(columns.map((column) => [column, row[column]!]));
  return { before: cut(before), after: cut(after) };
}

/** The rows that a step touched. */
export function* rowsOf({
  groups,
  texts,
}: StepRecord): Generator<{ table: TableName; id: string }> {
  for (const { table, ids } of groups) for (const id of ids) yield { table, id };
  yield* texts;
}

function rowAt(cells: Cells, index: number): StoredRow {
  return Object.fromEntries(Object.entries(cells).map(([name, column]) => [name, column[index]!]));
}

/** The record without some rows; null when nothing is left of it. */
export function withoutRows({ groups, texts }: StepRecord, ids: Set<string>): StepRecord | null {
  const left = groups.map((group) => {
    const stay = group.ids.map((id) => !ids.has(id));
    const cut = (cells: Cells): Cells =>
      Object.fromEntries(
        Object.entries(cells).map(([name, column]) => [name, column.filter((_, i) => stay[i])]),
      );
    return {
      ...group,
      ids: group.ids.filter((_, i) => stay[i]),
      before: cut(group.before),
      after: cut(group.after),
    };
  });
  const record = {
    groups: left.filter((group) => group.ids.length > 0),
    texts: texts.filter(({ id }) => !ids.has(id)),
  };
  return record.groups.length + record.texts.length > 0 ? record : null;
}

/** The record of a table that has lost a column since. */
export function withoutColumn(
  { groups, texts }: StepRecord,
  table: string,
  column: string,
): StepRecord {
  const cut = ({ [column]: _, ...cells }: Cells): Cells => cells;
  const left = groups.map((group) =>
    group.table === table
      ? { ...group, before: cut(group.before), after: cut(group.after) }
      : group,
  );
  return {
    groups: left.filter(
      ({ change, after }) => change !== 'update' || Object.keys(after).length > 0,
    ),
    texts: texts.filter((text) => text.table !== table || text.column !== column),
  };
}
