import { isRecord } from '@shared/shell/isRecord';

/**
 * `next`, with everything that is the same as in `previous` replaced by the previous object. A view
 * that did not change stays the very object the screens already show, and of one that did change
 * only the changed parts are new: after a card's rename one card is drawn again.
 *
 * `next` has to be the caller's own, such as a fresh answer: its parts are replaced in place.
 */
export function keepIfEqual<T>(previous: unknown, next: T): T {
  if (Object.is(previous, next)) return next;
  if (Array.isArray(previous) && Array.isArray(next)) return keepList(previous, next) as T;
  if (isRecord(previous) && isRecord(next)) return keepRecord(previous, next) as T;
  return next;
}

function keepList(previous: unknown[], next: unknown[]): unknown[] {
  const twinOf = twinFinder(previous, next);
  let same = previous.length === next.length;
  for (let i = 0; i < next.length; i++) {
    next[i] = keepIfEqual(twinOf(i), next[i]);
    same &&= Object.is(next[i], previous[i]);
  }
  return same ? previous : next;
}

/** A row is compared with the row of the same id, so one that is added does not renew all below it. */
function twinFinder(previous: unknown[], next: unknown[]): (index: number) => unknown {
  const moved = next.some((row, i) => idOf(row) !== idOf(previous[i]));
  if (!moved) return (i) => previous[i];
  const byId = new Map(previous.map((row) => [idOf(row), row]));
  return (i) => {
    const id = idOf(next[i]);
    return id === undefined ? previous[i] : byId.get(id);
  };
}

function idOf(row: unknown): unknown {
  return isRecord(row) ? row.id : undefined;
}

function keepRecord(previous: Record<string, unknown>, next: Record<string, unknown>) {
  const keys = Object.keys(next);
  let same = keys.length === Object.keys(previous).length;
  for (const key of keys) {
    const kept = keepIfEqual(previous[key], next[key]);
    if (kept !== next[key]) next[key] = kept;
    same &&= key in previous && Object.is(kept, previous[key]);
  }
  return same ? previous : next;
}
