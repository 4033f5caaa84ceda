import { randomUUID } from 'node:crypto';
import { storeFailure } from '@main/basics/failures';
import { counted } from '@shared/basics/counted';
import type { DatabaseFile } from './databaseFile';
import { kindOf, netChanges } from './rowChanges';
import type { Rows } from './rows';
import {
  changesBy,
  changesOf,
  decodeRecord,
  encodeRecord,
  recordOf,
  restore,
  rowsOf,
  type StepRecord,
} from './stepRecord';
import {
  forgetTogether,
  noteReversed,
  noteTogether,
  type Reversed,
  readSteps,
  type Step,
  touchedSince,
  undoneTogether,
} from './steps';
import type { TableCopies } from './tableCopies';
import type { TableName } from './tables';
import { type RowChange, Writer } from './writer';

/** After so long without a word, what is typed is a new step. */
const TYPING_PAUSE_MS = 60_000;

/**
 * The campaign's undo steps. Every change of its rows goes through `run`; what must not be
 * undone goes through `unrecorded`.
 */
export class CommandLog {
  readonly #rows: Rows;
  readonly #file: DatabaseFile;
  readonly #copies: TableCopies;
  /** Writes what follows from a step as part of it. */
  follow: (write: Writer) => void = () => {};
  /** The writer of the step that is open. */
  #open: Writer | null = null;
  #writes = 0;

  constructor(rows: Rows, file: DatabaseFile, copies: TableCopies) {
    this.#rows = rows;
    this.#file = file;
    this.#copies = copies;
  }

  /** Moves whenever a row may have changed. */
  get writes(): number {
    return this.#writes;
  }

  /** Whether a step is being written. */
  get isOpen(): boolean {
    return this.#open !== null;
  }

  /**
   * Runs a change as one undo step: all of it is stored, or nothing. Inside another step it
   * joins that one. A change that changed no row leaves no step.
   */
  run<T>(label: string, change: (write: Writer) => T): T {
    return this.#open ? this.#join(this.#open, change) : this.#record(label, change);
  }

  /**
   * As `run`, for a text that is stored while it is typed: what follows without a long pause is still
   * the same step.
   */
  typed<T>(label: string, change: (write: Writer) => T): T {
    return this.#open
      ? this.#join(this.#open, change)
      : this.#record(label, change, this.#stillTyped(label));
  }

  /** Makes every step that `change` runs part of one. */
  many<T>(label: string, change: () => T): T {
    return this.run(label, change);
  }

  /**
   * Changes rows without an undo step: all of it is stored, or nothing. `written` names the rows; any
   * may have changed where they aren't known.
   */
  unrecorded<T>(change: () => T, written?: { table: TableName; id: string }[]): T {
    const result = this.#transaction(change);
    if (!written) this.changedElsewhere();
    else {
      this.#writes++;
      this.#copies.written(written);
    }
    return result;
  }

  /** Any row may be another by now, without an edit. */
  changedElsewhere(): void {
    this.#writes++;
    this.#copies.writtenAnywhere();
  }

  /** Undoes the latest step; answers its label, or null when there is none. */
  undo(): string | null {
    return this.#move('done', 'undone');
  }

  /**
   * Redoes the step undone last, with all that were undone in the same press; answers its label or how many
   * they were, or null when there is none.
   */
  redo(): string | null {
    const first = this.#next('undone');
    if (!first) return null;
    const label = this.#redoLabel(first);
    const { length } = undoneTogether(this.#rows, first.seq);
    this.#move('undone', 'done', () => forgetTogether(this.#rows, first.seq));
    for (let more = length - 1; more > 0; more--) this.#move('undone', 'done');
    return label;
  }

  #redoLabel({ seq, label }: { seq: number; label: string }): string {
    const { length } = undoneTogether(this.#rows, seq);
    return length > 1 ? counted(length, 'change') : label;
  }

  /** What the next undo and the next redo would take. */
  state(): { undoLabel: string | null; redoLabel: string | null } {
    const undone = this.#next('undone');
    return {
      undoLabel: this.#next('done')?.label ?? null,
      redoLabel: undone ? this.#redoLabel(undone) : null,
    };
  }

  /** The newest steps first, done and undone. */
  recent(limit: number): Step[] {
    return readSteps(this.#rows, { limit });
  }

  /** The same, from this one on. */
  since(seq: number): Step[] {
    return readSteps(this.#rows, { from: seq });
  }

  /**
   * Undoes every done step from the newest down to this one; answers how many. One redo brings all of them
   * back. Who asks names the newest step they know of: what they haven't seen isn't undone with the rest.
   */
  undoTo(id: string, newestId: string): number {
    this.refuseNewer(newestId);
    const { seq } = this.step(id);
    const done = this.since(seq).filter(({ undone }) => !undone);
    const newest = this.#next('done');
    for (let next = newest; next && next.seq >= seq; next = this.#next('done')) {
      const isLast = next.seq === seq && newest!.seq !== seq;
      this.#move('done', 'undone', () => {
        if (isLast) noteTogether(this.#rows, seq, newest!.seq);
      });
    }
    return done.length;
  }

  /** The step with this id, which has to be there. */
  step(id: string): { seq: number; label: string } {
    const step = this.#rows
      .sql<{ seq: number; label: string }>(
        "SELECT seq, label FROM command WHERE id = ? AND state != 'discarded'",
      )
      .get(id);
    if (!step) throw new Error('That change is no longer in the log');
    return step;
  }

  refuseNewer(newestId: string): void {
    if (this.recent(1)[0]?.id === newestId) return;
    throw new Error('There has been a newer change: look at the list again');
  }

  /**
   * Makes everything what it was before a step, as one new step. So it comes back by one undo, and also after
   * other changes: what `undoTo` leaves to redo is forgotten with the next one.
   */
  reverse(label: string, reversed: Reversed): void {
    this.#record(label, (write) => {
      const seqs = this.#rows
        .sql<{ seq: number; label: string }>(
          "SELECT seq, label FROM command WHERE seq >= ? AND state = 'done' ORDER BY seq DESC",
        )
        .all(reversed.from);
      const touched = touchedSince(this.#rows, reversed.from);
      write.reversed = reversed;
      write.changes.push(
        ...changesBy(this.#rows, touched, () => {
          for (const step of seqs) restore(this.#rows, this.#readable(step), 'before');
        }),
      );
    });
  }

  #stillTyped(label: string): { seq: number } | undefined {
    const last = this.#next('done');
    if (last?.label !== label || this.#next('undone')) return;
    const since = new Date(Date.now() - TYPING_PAUSE_MS).toISOString();
    return this.#rows
      .sql<{ seq: number }>('SELECT seq FROM command WHERE seq = ? AND at > ?')
      .get(last.seq, since);
  }

  /** `goesOn`: the latest step, which becomes part of this one. */
  #record<T>(label: string, change: (write: Writer) => T, goesOn?: { seq: number }): T {
    const write = new Writer(this.#rows);
    const { result, changes } = this.#transaction(() => {
      if (goesOn) write.changes.push(...this.#takeOut(goesOn.seq));
      this.#open = write;
      try {
        const result = finished(change(write));
        // What is brought back has all that followed from it.
        if (!write.reversed) this.follow(write);
        const changes = netChanges(write.changes);
        if (changes.length > 0) this.#store(label, changes, write.reversed);
        return { result, changes };
      } finally {
        this.#open = null;
      }
    });
    if (changes.length > 0) this.#writes++;
    this.#copies.written(changes);
    return result;
  }

  /** A joined part that fails takes back only what it wrote itself. */
  #join<T>(write: Writer, change: (write: Writer) => T): T {
    const { db } = this.#rows;
    const mark = write.changes.length;
    this.#rows.sql('SAVEPOINT part').run();
    try {
      const result = finished(change(write));
      this.#rows.sql('RELEASE part').run();
      return result;
    } catch (cause) {
      if (db.inTransaction) db.exec('ROLLBACK TO part; RELEASE part');
      write.changes.length = mark;
      throw cause;
    }
  }

  /** Removes the latest step from the log; what it did stays done. */
  #takeOut(seq: number): RowChange[] {
    const record = this.#recordOf(seq);
    if (!record) return [];
    const changes = changesOf(this.#rows, record);
    this.#rows.sql('DELETE FROM command_row WHERE seq = ?').run(seq);
    this.#rows.sql('DELETE FROM command WHERE seq = ?').run(seq);
    return changes;
  }

  #recordOf(seq: number): StepRecord | null {
    const { payload } = this.#rows
      .sql<{ payload: string | Buffer }>('SELECT payload FROM command WHERE seq = ?')
      .get(seq)!;
    return decodeRecord(payload);
  }

  #readable({ seq, label }: { seq: number; label: string }): StepRecord {
    const record = this.#recordOf(seq);
    if (record) return record;
    throw new Error(
      `What “${label}” changed is damaged in the campaign’s file. Change it back by hand.`,
    );
  }

  #store(label: string, changes: RowChange[], reversed: Reversed | null): void {
    this.#discardUndone();
    const { lastInsertRowid: seq } = this.#rows
      .sql('INSERT INTO command (id, at, label, payload) VALUES (?, ?, ?, ?)')
      .run(randomUUID(), new Date().toISOString(), label, encodeRecord(recordOf(changes)));
    const touch = this.#rows.sql(
      'INSERT INTO command_row (seq, table_name, row_id, change) VALUES (?, ?, ?, ?)',
    );
    for (const change of changes) touch.run(seq, change.table, change.id, kindOf(change));
    if (reversed) noteReversed(this.#rows, seq, reversed);
  }

  /** A new change closes the way forward: what was undone before it can't be redone. */
  #discardUndone(): void {
    if (!this.#next('undone')) return;
    this.#rows
      .sql(`DELETE FROM command_row WHERE seq IN (SELECT seq FROM command WHERE state = 'undone')`)
      .run();
    this.#rows
      .sql(`UPDATE command SET state = 'discarded', payload = '' WHERE state = 'undone'`)
      .run();
  }

  #next(state: 'done' | 'undone'): { seq: number; label: string } | undefined {
    const order = state === 'done' ? 'DESC' : 'ASC';
    return this.#rows
      .sql<{ seq: number; label: string }>(
        `SELECT seq, label FROM command WHERE state = ? ORDER BY seq ${order} LIMIT 1`,
      )
      .get(state);
  }

  /** `alongside` is stored with it, or not at all. */
  #move(from: 'done' | 'undone', to: 'done' | 'undone', alongside = () => {}): string | null {
    const step = this.#next(from);
    if (!step) return null;
    const record = this.#transaction(() => {
      const record = this.#readable(step);
      restore(this.#rows, record, to === 'undone' ? 'before' : 'after');
      this.#rows.sql('UPDATE command SET state = ? WHERE seq = ?').run(to, step.seq);
      alongside();
      return record;
    });
    this.#writes++;
    this.#copies.written(rowsOf(record));
    return step.label;
  }

  #transaction<T>(work: () => T): T {
    if (this.#rows.db.inTransaction) throw new Error('An undo step is still open');
    this.#file.keep();
    const { db } = this.#rows;
    let isDone = false;
    try {
      // Rows may be written in any order: what they point at has to be there at the end.
      db.exec('BEGIN IMMEDIATE; PRAGMA defer_foreign_keys = ON');
      this.#file.begun();
      const result = work();
      db.exec('COMMIT');
      isDone = true;
      return result;
    } catch (cause) {
      if (db.inTransaction) db.exec('ROLLBACK');
      throw storeFailure(cause);
    } finally {
      this.#file.edited(isDone);
    }
  }
}

/** A step is over when its function returns; whatever takes time is done before it. */
function finished<T>(result: T): T {
  if (result instanceof Promise) throw new Error('An undo step cannot wait');
  return result;
}
