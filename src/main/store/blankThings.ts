import type { Campaign } from '@main/campaign';
import { Rows, type StoredRow } from './rows';
import { decodeRecord, encodeRecord, withoutRows } from './stepRecord';
import { keyOf, type TableName, tableNamed, tables } from './tables';

/** A row that a step touched, as the log keeps it. */
interface Touch {
  seq: number;
  table_name: TableName;
  row_id: string;
  change: 'insert' | 'update' | 'move' | 'delete';
}

/** A discarded thing: its rows, and the steps that made and moved it. */
interface Discarded {
  rows: { table: TableName; row: StoredRow }[];
  steps: { step: StoredRow; touches: Touch[] }[];
}

/**
 * Things that a New or Add button made and nobody touched since go without a trace: no undo
 * step, nothing in History.
 */
export const blankThingOperations = {
  /** Answers false, and changes nothing, when it was touched or something refers to it. */
  discardIfBlank(this: Campaign, id: string): boolean {
    const rows = new Rows(this);
    const steps = stepsOfBlank(rows, id);
    if (!steps) return false;
    const made = steps[0]!.touches;
    const ids = new Set(made.map((touch) => touch.row_id));
    if (isReferredTo(rows, made, ids)) return false;
    const discarded = {
      rows: made.map(({ table_name: table, row_id }) => ({
        table,
        row: rows.placed(table, row_id)!,
      })),
      steps,
    };
    this.log.unrecorded(() => {
      for (const { table_name, row_id } of made) rows.delete(table_name, row_id);
      for (const { step } of steps) forgetRows(rows, step, ids);
    }, made.map(rowOf));
    discardedFrom(this).set(id, discarded);
    return true;
  },

  /** Brings back what `discardIfBlank` took away; false when there is nothing to bring back. */
  restoreDiscarded(this: Campaign, id: string): boolean {
    const discarded = discardedFrom(this).get(id);
    if (!discarded) return false;
    const rows = new Rows(this);
    this.log.unrecorded(
      () => {
        for (const { table, row } of discarded.rows) rows.putBack(table, row);
        for (const { step, touches } of discarded.steps) {
          write(rows, 'command', step);
          for (const touch of touches) write(rows, 'command_row', { ...touch });
        }
      },
      discarded.steps.flatMap(({ touches }) => touches.map(rowOf)),
    );
    discardedFrom(this).delete(id);
    return true;
  },
};

const rowOf = ({ table_name, row_id }: Touch) => ({ table: table_name, id: row_id });

/**
 * The step that made the thing, then those that moved it; null when anything else was done
 * with what that step made.
 */
function stepsOfBlank(rows: Rows, id: string): Discarded['steps'] | null {
  const making = rows
    .sql<{ seq: number }>(
      `SELECT seq FROM command_row JOIN command USING (seq)
       WHERE row_id = ? AND change = 'insert' AND state = 'done'`,
    )
    .get(id);
  if (!making) return null;
  const made = touchesOf(rows, making.seq);
  if (made.some(({ change }) => change !== 'insert')) return null;

  const later = new Set<number>();
  for (const { table_name, row_id } of made) {
    const touching = rows
      .sql<{ seq: number }>('SELECT seq FROM command_row WHERE row_id = ? AND table_name = ?')
      .all(row_id, table_name);
    for (const { seq } of touching) if (seq !== making.seq) later.add(seq);
  }
  const steps = [making.seq, ...later].map((seq) => ({
    step: rows.sql<StoredRow>('SELECT * FROM command WHERE seq = ?').get(seq)!,
    touches: touchesOf(rows, seq),
  }));
  const onlyMoved = steps.slice(1).every(({ touches }) => touches.every(isMove));
  return onlyMoved ? steps : null;
}

function touchesOf(rows: Rows, seq: number): Touch[] {
  return rows.sql<Touch>('SELECT * FROM command_row WHERE seq = ?').all(seq);
}

function isMove({ change }: Touch): boolean {
  return change === 'move';
}

/** Whether a row outside `ids` points at one of the made rows, or names one in its JSON. */
function isReferredTo(rows: Rows, made: Touch[], ids: Set<string>): boolean {
  const pointing = made.flatMap(({ table_name, row_id }) =>
    rows.referencesTo(table_name).flatMap((reference) => rows.idsPointingAt(reference, row_id)),
  );
  const naming = (Object.keys(tables) as TableName[]).flatMap((table) =>
    [...tableNamed(table).json].flatMap((column) => idsNaming(rows, table, column, ids)),
  );
  return [...pointing, ...naming].some((id) => !ids.has(id));
}

function idsNaming(rows: Rows, table: TableName, column: string, ids: Set<string>): string[] {
  return rows
    .sql<{ id: string }>(
      `SELECT ${keyOf(table)} AS id FROM ${table}
       WHERE EXISTS (SELECT 1 FROM json_each(?) named WHERE instr(${table}.${column}, named.value))`,
    )
    .all(JSON.stringify([...ids]))
    .map(({ id }) => id);
}

/** Takes rows out of a step, and the step out of the log when nothing else is in it. */
function forgetRows(rows: Rows, step: StoredRow, ids: Set<string>): void {
  const record = decodeRecord(step.payload as string);
  const left = record && withoutRows(record, ids);
  if (left) {
    rows.sql('UPDATE command SET payload = ? WHERE seq = ?').run(encodeRecord(left), step.seq);
  } else rows.sql('DELETE FROM command WHERE seq = ?').run(step.seq);
  for (const id of ids) {
    rows.sql('DELETE FROM command_row WHERE seq = ? AND row_id = ?').run(step.seq, id);
  }
}

function write(rows: Rows, table: 'command' | 'command_row', row: object): void {
  const columns = Object.keys(row);
  rows
    .sql(
      `INSERT OR REPLACE INTO ${table} (${columns.join(', ')})
       VALUES (${columns.map(() => '?').join(', ')})`,
    )
    .run(...Object.values(row));
}

/** Kept until the campaign closes. */
const kept = new WeakMap<Campaign, Map<string, Discarded>>();

function discardedFrom(campaign: Campaign): Map<string, Discarded> {
  let discarded = kept.get(campaign);
  if (!discarded) {
    discarded = new Map();
    kept.set(campaign, discarded);
  }
  return discarded;
}
