import type { RowChange } from './writer';

/**
 * One change a row, from what it was before the step to what it was after it. Rows that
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

function joined(earlier: RowChange, later: RowChange): RowChange | null {
  const { table, id } = earlier;
  if (!earlier.before) {
    // Inserted in this step: gone again, or inserted with the newer values.
    return later.after ? { table, id, after: { ...earlier.after, ...later.after } } : null;
  }
  const before = { ...later.before, ...earlier.before };
  return later.after
    ? { table, id, before, after: { ...earlier.after, ...later.after } }
    : { table, id, before };
}

function isReal({ before, after }: RowChange): boolean {
  return !before || !after || Object.keys(after).some((column) => after[column] !== before[column]);
}
