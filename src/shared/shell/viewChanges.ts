import { differences, twinFinder } from '@shared/basics/differences';
import { isRecord } from '@shared/basics/isRecord';

/** How one JSON value becomes another. `null`: it already is what it should be. */
export type Change = ListChange | RecordChange | { to: unknown } | null;

/** The list in pieces, from its start: rows as they were before, and new ones. */
interface ListChange {
  rows: (Run | unknown[])[];
}

/** So many rows from that place on, unchanged. */
interface Run {
  from: number;
  count: number;
}

interface RecordChange {
  fields: [name: string, change: Change][];
  /** All names in order, if they aren't what they were. */
  names?: string[];
}

/**
 * What a window that holds `before` has to be sent to hold `after`. After a card's rename that is a
 * line, while the view of its board takes megabytes.
 */
export function changeBetween(before: unknown, after: unknown): Change {
  if (Object.is(before, after)) return null;
  if (Array.isArray(before) && Array.isArray(after)) return listChange(before, after);
  if (ArrayBuffer.isView(after)) return { to: after };
  if (isRecord(before) && isRecord(after)) return recordChange(before, after);
  return { to: after };
}

/** What `before` becomes. All that didn't change stays the very same objects. */
export function withChange(before: unknown, change: Change): unknown {
  if (!change) return before;
  if ('rows' in change) {
    const rows = before as unknown[];
    return change.rows.flatMap((piece) =>
      Array.isArray(piece) ? piece : rows.slice(piece.from, piece.from + piece.count),
    );
  }
  if ('fields' in change) {
    const record = before as Record<string, unknown>;
    const { fields, names = Object.keys(record) } = change;
    const changes = new Map(fields);
    return Object.fromEntries(
      names.map((name) => [name, withChange(record[name], changes.get(name) ?? null)]),
    );
  }
  return change.to;
}

/** Of a long list most rows are the very same: only the others are looked at. */
function listChange(before: unknown[], after: unknown[]): ListChange | null {
  if (before.length === 0 && after.length > 0) return { rows: [after] };
  const found = differences(before, after);
  const twinOf = twinFinder(found);
  const rows = new Pieces();
  let next = 0;
  for (const { from, gone, at, come } of found) {
    rows.keep(next, from - next);
    for (const [index, row] of come.entries()) {
      const twin = twinOf(row, at + index);
      if (twin !== undefined && !changeBetween(before[twin], row)) rows.keep(twin, 1);
      else rows.add(row);
    }
    next = from + gone.length;
  }
  rows.keep(next, before.length - next);
  return rows.areAll(before) ? null : { rows: rows.pieces };
}

class Pieces {
  readonly pieces: (Run | unknown[])[] = [];

  keep(from: number, count: number): void {
    const last = this.pieces.at(-1);
    if (last && !Array.isArray(last) && last.from + last.count === from) last.count += count;
    else if (count > 0) this.pieces.push({ from, count });
  }

  add(row: unknown): void {
    const last = this.pieces.at(-1);
    if (Array.isArray(last)) last.push(row);
    else this.pieces.push([row]);
  }

  /** Whether they are all the rows there were, in the same order. */
  areAll(before: unknown[]): boolean {
    const [first, second] = this.pieces;
    if (!first) return before.length === 0;
    return !second && !Array.isArray(first) && first.from === 0 && first.count === before.length;
  }
}

function recordChange(
  before: Record<string, unknown>,
  after: Record<string, unknown>,
): RecordChange | null {
  const names = Object.keys(after);
  const namesBefore = Object.keys(before);
  let isSameNames = names.length === namesBefore.length;
  const fields: RecordChange['fields'] = [];
  names.forEach((name, index) => {
    isSameNames &&= name === namesBefore[index];
    const change = changeBetween(before[name], after[name]);
    if (change) fields.push([name, change]);
  });
  if (!isSameNames) return { fields, names };
  return fields.length > 0 ? { fields } : null;
}
