import { randomUUID } from 'node:crypto';
import type { Database } from 'better-sqlite3';
import { decodePayload, encodePayload } from './payload';
import { netChanges } from './rowChanges';
import type { Rows } from './rows';
import { type RowChange, Writer } from './writer';

/** One undo step as lists show it. */
export interface Step {
  id: string;
  /** Rising: a later step has a higher number. */
  seq: number;
  at: string;
  label: string;
  undone: boolean;
}

/** The campaign's undo steps: every change of its rows goes through `run`. */
export class CommandLog {
  readonly #db: Database;
  readonly #rows: Rows;
  /** The writer of the step that is open. */
  #open: Writer | null = null;
  #writes = 0;

  constructor(rows: Rows) {
    this.#rows = rows;
    this.#db = rows.db;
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

  /** Makes every step that `change` runs part of one. */
  many<T>(label: string, change: () => T): T {
    return this.run(label, change);
  }

  /** Undoes the latest step; answers its label, or null when there is none. */
  undo(): string | null {
    const step = this.#next('done');
    if (step) this.#move(step, 'undone', true);
    return step?.label ?? null;
  }

  /** Redoes the step undone last; answers its label, or null when there is none. */
  redo(): string | null {
    const step = this.#next('undone');
    if (step) this.#move(step, 'done', false);
    return step?.label ?? null;
  }

  /** What the next undo and the next redo would take. */
  state(): { undoLabel: string | null; redoLabel: string | null } {
    return {
      undoLabel: this.#next('done')?.label ?? null,
      redoLabel: this.#next('undone')?.label ?? null,
    };
  }

  /** The newest steps first, done and undone. */
  recent(limit: number): Step[] {
    return this.#db
      .prepare<[number], Omit<Step, 'undone'> & { state: string }>(
        `SELECT id, seq, at, label, state FROM command
         WHERE state != 'discarded' ORDER BY seq DESC LIMIT ?`,
      )
      .all(limit)
      .map(({ state, ...step }) => ({ ...step, undone: state === 'undone' }));
  }

  /** Undoes every done step from the newest down to this one; answers how many. */
  undoTo(id: string): number {
    const steps = this.recent(1000);
    const last = steps.findIndex((step) => step.id === id);
    if (last < 0) throw new Error('That change is no longer in the log');
    const done = steps.slice(0, last + 1).filter((step) => !step.undone);
    for (const _ of done) this.undo();
    return done.length;
  }

  #join<T>(write: Writer, change: (write: Writer) => T): T {
    const mark = write.changes.length;
    this.#db.exec('SAVEPOINT inner_step');
    try {
      const result = finished(change(write));
      this.#db.exec('RELEASE inner_step');
      return result;
    } catch (cause) {
      if (this.#db.inTransaction) {
        this.#db.exec('ROLLBACK TO inner_step; RELEASE inner_step');
      }
      write.changes.length = mark;
      throw cause;
    }
  }

  #record<T>(label: string, change: (write: Writer) => T): T {
    const write = new Writer(this.#rows);
    let recorded = false;
    const result = this.#transaction(() => {
      this.#open = write;
      try {
        const answer = finished(change(write));
        const changes = netChanges(write.changes);
        if (changes.length > 0) {
          this.#store(label, changes);
          recorded = true;
        }
        return answer;
      } finally {
        this.#open = null;
      }
    });
    if (recorded) this.#writes++;
    return result;
  }

  #store(label: string, changes: RowChange[]): void {
    this.#db.exec("UPDATE command SET state = 'discarded', payload = '' WHERE state = 'undone'");
    const { lastInsertRowid: seq } = this.#db
      .prepare('INSERT INTO command (id, at, label, payload) VALUES (?, ?, ?, ?)')
      .run(randomUUID(), new Date().toISOString(), label, encodePayload(changes));
    const touched = this.#db.prepare(
      'INSERT INTO command_row (seq, table_name, row_id, change) VALUES (?, ?, ?, ?)',
    );
    for (const change of changes) touched.run(seq, change.table, change.id, kindOf(change));
  }

  #next(state: 'done' | 'undone'): { seq: number; label: string } | undefined {
    return this.#db
      .prepare<[string], { seq: number; label: string }>(
        `SELECT seq, label FROM command WHERE state = ?
         ORDER BY seq ${state === 'done' ? 'DESC' : 'ASC'} LIMIT 1`,
      )
      .get(state);
  }

  #move({ seq }: { seq: number }, state: 'done' | 'undone', back: boolean): void {
    this.#transaction(() => {
      const payload = this.#db
        .prepare('SELECT payload FROM command WHERE seq = ?')
        .pluck()
        .get(seq);
      const changes = decodePayload(payload as string | Buffer);
      restore(this.#rows, back ? changes.map(reversed) : changes);
      this.#db.prepare('UPDATE command SET state = ? WHERE seq = ?').run(state, seq);
    });
    this.#writes++;
  }

  #transaction<T>(work: () => T): T {
    // Rows may be written in any order: what they point at has to be there at the end.
    this.#db.exec('BEGIN IMMEDIATE; PRAGMA defer_foreign_keys = ON');
    try {
      const result = work();
      this.#db.exec('COMMIT');
      return result;
    } catch (cause) {
      if (this.#db.inTransaction) this.#db.exec('ROLLBACK');
      throw cause;
    }
  }
}

/** A step is over when its function returns; anything slow has to be done before it. */
function finished<T>(result: T): T {
  if (result instanceof Promise) throw new Error('An undo step cannot wait');
  return result;
}

function reversed({ table, id, before, after }: RowChange): RowChange {
  return { table, id, before: after, after: before };
}

/** Rows come first and go last, so nothing is taken along by a row it points at. */
function restore(rows: Rows, changes: RowChange[]): void {
  for (const { table, before, after } of changes) if (!before && after) rows.insert(table, after);
  for (const { table, id, before, after } of changes) {
    if (before && after) rows.update(table, id, after);
  }
  for (const { table, id, after } of changes) if (!after) rows.delete(table, id);
}

/** "move" is an update that only moved or resized something on a board. */
function kindOf({ table, before, after }: RowChange): 'insert' | 'update' | 'move' | 'delete' {
  if (!before) return 'insert';
  if (!after) return 'delete';
  const moved = table === 'board_item' && Object.keys(after).every((column) => PLACE.has(column));
  return moved ? 'move' : 'update';
}
const PLACE = new Set(['x', 'y', 'w', 'h']);
