import { isRecord } from './isRecord';

/** How one JSON value becomes another. `null`: it already is what it should be. */
export type Change = ListChange | RecordChange | { to: unknown } | null;

/** The new rows in order. A number stands for the row that was at that place, unchanged. */
interface ListChange {
  rows: (number | [row: unknown])[];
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
  if (isRecord(before) && isRecord(after)) return recordChange(before, after);
  return { to: after };
}

/** What `before` becomes. All that didn't change stays the very same objects. */
export function withChange(before: unknown, change: Change): unknown {
  if (!change) return before;
  if ('rows' in change) {
    const rows = before as unknown[];
    return change.rows.map((row) => (typeof row === 'number' ? rows[row] : row[0]));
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

/**
 * A row is compared with the row of the same id, or else with the one at its place. Of a long list
 * most rows are the very same at both ends: only those between are looked at.
 */
function listChange(before: unknown[], after: unknown[]): ListChange | null {
  const shorter = Math.min(before.length, after.length);
  const isSame = (a: unknown, b: unknown) => a === b || changeBetween(a, b) === null;
  let start = 0;
  while (start < shorter && isSame(before[start], after[start])) start++;
  if (start === before.length && start === after.length) return null;
  let end = 0;
  while (end < shorter - start && isSame(before.at(-1 - end), after.at(-1 - end))) end++;

  const placeOf = new Map<unknown, number>();
  for (let place = start; place < before.length - end; place++) {
    placeOf.set(idOf(before[place]) ?? place, place);
  }
  const shift = before.length - after.length;
  const rows = after.map((row, index): number | [unknown] => {
    if (index < start) return index;
    if (index >= after.length - end) return index + shift;
    const place = placeOf.get(idOf(row) ?? index);
    return place === undefined || changeBetween(before[place], row) ? [row] : place;
  });
  return { rows };
}

function idOf(row: unknown): unknown {
  return isRecord(row) ? row.id : undefined;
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
