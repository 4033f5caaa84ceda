import type { Rows } from './rows';
import { reversedEdits, withEdits } from './textEdits';
import type { RowChange } from './writer';

/**
 * One change a row, from what it was before the step to what it is after it. Rows that
 * ended as they began are left out.
 */
export function netChanges(changes: RowChange[]): RowChange[] {
  const net = new Map<string, RowChange | null>();
  for (const change of changes) {
    const key = `${change.table} ${change.id}`;
    const earlier = net.get(key);
    net.set(key, earlier ? joined(earlier, change) : change);
  }
  return [...net.values()].filter((change) => change !== null).filter(isReal);
}

function joined({ table, id, before, after }: RowChange, later: RowChange): RowChange | null {
  const newest = later.after && { ...after, ...later.after };
  // Inserted in this step, and perhaps gone again.
  if (!before) return newest ? { table, id, after: newest } : null;
  return { table, id, before: { ...later.before, ...before }, after: newest };
}

function isReal({ before, after }: RowChange): boolean {
  return !before || !after || Object.keys(after).some((column) => after[column] !== before[column]);
}

export function reversed({ table, id, before, after, edits }: RowChange): RowChange {
  const back = Object.entries(edits ?? {}).map(([column, made]) => [column, reversedEdits(made)]);
  return { table, id, before: after, after: before, edits: Object.fromEntries(back) };
}

/** Rows come first and go last, so that none is taken along by a row it points at. */
export function restore(rows: Rows, changes: RowChange[]): void {
  for (const { table, before, after } of changes) {
    if (!before && after) rows.putBack(table, after);
  }
  for (const change of changes) {
    if (change.before && change.after) restoreColumns(rows, change);
  }
  for (const { table, id, after } of changes) {
    if (!after) rows.delete(table, id);
  }
}

function restoreColumns(rows: Rows, { table, id, after, edits = {} }: RowChange): void {
  const patch = { ...after };
  const edited = Object.entries(edits);
  const stored = edited.length > 0 ? rows.stored(table, id) : undefined;
  for (const [column, made] of edited) {
    // A text that was rewritten outside the undo steps since then stays as it is.
    const text = withEdits(String(stored?.[column]), made);
    if (text !== null) patch[column] = text;
  }
  if (Object.keys(patch).length > 0) rows.update(table, id, patch);
}

const PLACE = new Set(['x', 'y', 'w', 'h']);

/** "move": something on a board was moved or resized, and nothing else. */
export function kindOf({ table, before, after }: RowChange) {
  if (!before) return 'insert';
  if (!after) return 'delete';
  const isMove = table === 'board_item' && Object.keys(after).every((column) => PLACE.has(column));
  return isMove ? 'move' : 'update';
}
