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

const PLACE = new Set(['x', 'y', 'w', 'h']);

/** "move": something on a board was moved or resized, and nothing else. */
export function kindOf({ table, before, after }: RowChange) {
  if (!before) return 'insert';
  if (!after) return 'delete';
  const isMove = table === 'board_item' && Object.keys(after).every((column) => PLACE.has(column));
  return isMove ? 'move' : 'update';
}
