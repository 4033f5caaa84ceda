import { isRecord } from '@shared/basics/isRecord';

/*
 * Somebody else wrote the file: any value may be missing, or of another kind than its neighbours.
 */

export type Entry = Record<string, unknown>;

/** A text as it is, a number in digits, and nothing for anything else. */
export function textOf(value: unknown): string {
  return typeof value === 'string' || typeof value === 'number' ? String(value) : '';
}

/** A single value is a list of one. */
export function listOf(value: unknown): unknown[] {
  if (value === undefined || value === null) return [];
  return Array.isArray(value) ? value : [value];
}

export const entriesOf = (value: unknown): Entry[] => listOf(value).filter(isRecord);

/** One with a value that nobody would expect there costs itself alone: its name goes to `unread`. */
export function readEach<Read>(
  entries: readonly Entry[],
  read: (entry: Entry) => Read,
  unread: string[],
): Read[] {
  return entries.flatMap((entry) => {
    try {
      return [read(entry)];
    } catch {
      unread.push(textOf(entry.name));
      return [];
    }
  });
}

/** The value of a record, and an empty one for anything else. */
export const recordOf = (value: unknown): Entry => (isRecord(value) ? value : {});

/** What a table says of a word; a word that it doesn't know stays as it is. */
export const wordIn = (table: ReadonlyMap<string, string>, word: string): string =>
  table.get(word) ?? word;

/** The first dice of a text: "8d6", "2d4 + 2". */
export const firstDice = (text: string): string =>
  /\b\d+d\d+(?:\s*[+-]\s*\d+)?/.exec(text)?.[0] ?? '';

/** An ability score within what a stat block can hold. */
export const scoreWithin = (score: number): number => Math.min(30, Math.max(1, Math.round(score)));

export const withoutExtension = (fileName: string): string => fileName.replace(/\.json$/i, '');
