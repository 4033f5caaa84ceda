import type { Rows } from './rows';
import type { TableName } from './tables';

/** One undo step as lists show it. */
export interface Step {
  id: string;
  /** Rising: a later step has a higher number. */
  seq: number;
  at: string;
  label: string;
  /** By Undo, or by a later step that took it back. */
  undone: boolean;
  /** It took back others, and can bring them all back. */
  tookBack: boolean;
}

/** What a step did to others before it: it took them back, or brought back what such a step had taken. */
export interface Reversed {
  /** The first of them; all later ones went with it. */
  from: number;
  as: 'taken back' | 'brought back';
}

/** The log holds that as it holds which rows a step touched, under this name. */
const STEPS = 'command';

interface StoredStep {
  id: string;
  seq: number;
  at: string;
  label: string;
  state: 'done' | 'undone';
  /** The first of those that it reversed, and how. */
  reversedFrom: number | null;
  reversedAs: Reversed['as'] | null;
}

/** The newest first: so many of them, or all from one on. */
export function readSteps(rows: Rows, { limit = -1, from = 0 }): Step[] {
  const stored = rows
    .sql<StoredStep>(
      `SELECT id, command.seq, at, label, state, CAST(row_id AS INTEGER) AS reversedFrom,
         change AS reversedAs
       FROM command LEFT JOIN command_row
         ON command_row.seq = command.seq AND table_name = '${STEPS}'
       WHERE state != 'discarded' AND command.seq >= ? ORDER BY command.seq DESC LIMIT ?`,
    )
    .all(from, limit);
  // Read from the end, each step is known to hold before it says of others that they don't.
  let reversed = Number.POSITIVE_INFINITY;
  return stored.map(({ state, reversedFrom, reversedAs, ...step }) => {
    const undone = state === 'undone' || step.seq >= reversed;
    if (!undone && reversedFrom !== null) reversed = reversedFrom;
    return { ...step, undone, tookBack: reversedAs === 'taken back' };
  });
}

export function noteReversed(rows: Rows, seq: number | bigint, { from, as }: Reversed): void {
  rows
    .sql('INSERT INTO command_row (seq, table_name, row_id, change) VALUES (?, ?, ?, ?)')
    .run(seq, STEPS, String(from), as);
}

/** Steps that one press undid: the first of them says under this name which is the last. */
const TOGETHER = 'undone together';

export function noteTogether(rows: Rows, first: number, last: number): void {
  rows
    .sql('INSERT INTO command_row (seq, table_name, row_id, change) VALUES (?, ?, ?, ?)')
    .run(first, TOGETHER, String(last), TOGETHER);
}

/** The steps that were undone together with this one and come back with it; none for one undone alone. */
export const undoneTogether = (rows: Rows, first: number): number[] =>
  rows
    .sql<{ seq: number }>(
      `SELECT command.seq FROM command JOIN command_row ON table_name = '${TOGETHER}'
         AND command_row.seq = ? AND command.seq <= CAST(row_id AS INTEGER)
       WHERE state = 'undone'`,
    )
    .all(first)
    .map(({ seq }) => seq);

export function forgetTogether(rows: Rows, first: number): void {
  rows.sql(`DELETE FROM command_row WHERE seq = ? AND table_name = '${TOGETHER}'`).run(first);
}

/** The rows that steps from this one on have touched. */
export const touchedSince = (rows: Rows, from: number): { table: TableName; id: string }[] =>
  rows
    .sql<{ table: TableName; id: string }>(
      `SELECT DISTINCT table_name AS "table", row_id AS id FROM command_row JOIN command USING (seq)
       WHERE seq >= ? AND state = 'done' AND table_name != '${STEPS}'`,
    )
    .all(from);
