import { differences, twinFinder } from '@shared/basics/differences';
import { isRecord } from '@shared/basics/isRecord';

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

/** A row is compared with the row of the same id, so one that is added does not renew all below it. */
function keepList(previous: unknown[], next: unknown[]): unknown[] {
  if (previous.length === 0 && next.length > 0) return next;
  const found = differences(previous, next);
  const twinOf = twinFinder(found);
  let isSame = previous.length === next.length;
  for (const { at, come } of found) {
    for (const [index, row] of come.entries()) {
      const twin = twinOf(row, at + index);
      if (twin !== undefined) next[at + index] = keepIfEqual(previous[twin], row);
      isSame &&= Object.is(next[at + index], previous[at + index]);
    }
  }
  return isSame ? previous : next;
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
