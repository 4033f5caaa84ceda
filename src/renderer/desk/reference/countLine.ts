import type { Entry } from './entries';

/**
 * "42 of 339 spells (the rules and your rule books) · 12 more in other books"; without a search those of other
 * books are only counted. `ofBooks` stands where some come from the game master's own.
 */
export function countLine(
  things: string,
  ofBooks: string,
  shown: readonly Entry[],
  all: readonly Entry[],
): string {
  const isKnown = ({ kind }: Entry) => kind !== 'ref';
  const known = all.filter(isKnown);
  const own = `${shown.filter(isKnown).length} of ${known.length} ${things} (the rules${
    known.some(isFromBook) ? ofBooks : ''
  })`;
  if (all.length === known.length) return own;
  const isAll = shown.length === known.length && shown.every(isKnown);
  const others = isAll
    ? all.length - known.length
    : shown.filter((entry) => !isKnown(entry)).length;
  return `${own} · ${others} more in other books`;
}

function isFromBook(entry: Entry): boolean {
  if (entry.kind === 'spell') return entry.of.source !== undefined;
  return entry.kind === 'item' && entry.of.book !== undefined;
}
