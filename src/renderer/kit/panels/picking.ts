/** Which rows of a list are selected, by their keys. */
interface Picked {
  keys: ReadonlySet<string>;
  /** Where a range begins. */
  anchor: string | null;
}

export const NOTHING_PICKED: Picked = { keys: new Set(), anchor: null };

interface ClickKeys {
  shiftKey: boolean;
  ctrlKey: boolean;
  metaKey: boolean;
}

/** What is selected after a click on a row. `rows` are the keys of all rows, as they are shown. */
export function pickRow(
  { keys, anchor }: Picked,
  row: string,
  rows: readonly string[],
  { shiftKey, ctrlKey, metaKey }: ClickKeys,
): Picked {
  const isAdding = ctrlKey || metaKey;
  const start = anchor === null ? -1 : rows.indexOf(anchor);
  if (shiftKey && start >= 0) {
    const end = rows.indexOf(row);
    const range = rows.slice(Math.min(start, end), Math.max(start, end) + 1);
    return { keys: new Set(isAdding ? [...keys, ...range] : range), anchor };
  }
  if (isAdding) return toggleRow({ keys, anchor }, row);
  const isOnly = keys.size === 1 && keys.has(row);
  return { keys: new Set(isOnly ? [] : [row]), anchor: row };
}

/** Adds a row to the selection, or takes it out. */
export function toggleRow({ keys }: Picked, row: string): Picked {
  const next = new Set(keys);
  if (!next.delete(row)) next.add(row);
  return { keys: next, anchor: row };
}
