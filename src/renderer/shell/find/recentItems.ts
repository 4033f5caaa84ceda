import { readStored, writeStored } from '@renderer/store/preferences/storage';
import { TYPE_LABELS } from '@shared/cards/typeLooks';
import type { FindEntry } from '@shared/store/findEntry';

const KEY = 'cv.recent';
const MOST_KEPT = 5;

/** What was last chosen in Find on this computer, the newest first. */
export function readRecent(): FindEntry[] {
  const stored = readStored<unknown>(KEY, []);
  return Array.isArray(stored) ? stored.filter(isEntry).slice(0, MOST_KEPT) : [];
}

export function rememberRecent(entry: FindEntry): void {
  const others = readRecent().filter((other) => !isSame(other, entry));
  writeStored(KEY, [entry, ...others].slice(0, MOST_KEPT));
}

export const isSame = (a: FindEntry, b: FindEntry): boolean => a.kind === b.kind && a.id === b.id;

const NAMED = ['note', 'session', 'log', 'secret', 'clue', 'table'].concat([
  'storyline',
  'act',
  'event',
  'map',
  'line',
]);

function isEntry(value: unknown): value is FindEntry {
  if (typeof value !== 'object' || value === null) return false;
  const { kind, id, name, detail, type } = value as Record<string, unknown>;
  if (![id, name, detail].every((text) => typeof text === 'string')) return false;
  return kind === 'card'
    ? typeof type === 'string' && Object.hasOwn(TYPE_LABELS, type)
    : NAMED.includes(kind as string);
}
