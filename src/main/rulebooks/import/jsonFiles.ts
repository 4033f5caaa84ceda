import { readFile } from 'node:fs/promises';
import path from 'node:path';
import { promisify } from 'node:util';
import { gunzip } from 'node:zlib';
import { isRecord } from '@shared/basics/isRecord';
import { listed as inWords } from '@shared/basics/listed';
import { shortened } from '@shared/basics/shortened';
import { withCommas } from '@shared/basics/withCommas';
import type { HomebrewPack } from '@shared/rulebooks/homebrewPack';
import type { ChosenFile, ImportListEntry } from '@shared/rulebooks/importRequests';
import { type SentPack, sendPack } from '../books/packTexts';
import { readHomebrew } from '../homebrew/readHomebrew';
import { isRoll20, readRoll20 } from '../homebrew/roll20';
import { entriesInShort } from './entriesInShort';

/*
 * Homebrew as JSON, also packed as .json.gz. Such files can be large, so all of this runs in a thread
 * of its own.
 */

/** More than a text can hold. */
const MOST_BYTES = 500_000_000;

const NOT_WHOLE = 'This .json file couldn’t be read: it isn’t whole JSON.';
const NOT_HOMEBREW =
  'This .json file is neither a 5etools homebrew file nor a Roll20 compendium list, so there is nothing in it for Corvane to read.';

const LISTS = ['monster', 'spell', 'item', 'class', 'race', 'feat', 'background', 'species'];

/** The file's name without the ending of its packing. */
export const nameOfFile = (file: string): string => path.basename(file).replace(/\.gz$/i, '');

/** What there is to say of a file before it is read. */
export async function lookAtJson(file: string): Promise<Pick<ChosenFile, 'about' | 'error'>> {
  let data: unknown;
  try {
    data = await parsed(file);
  } catch {
    return { about: '', error: NOT_WHOLE };
  }
  if (isRoll20(data)) {
    const count = withCommas(data.length);
    return { about: `Roll20 compendium list, ${count} entries, read free`, error: null };
  }
  const isHomebrew = isRecord(data) && LISTS.some((list) => Object.hasOwn(data as object, list));
  return isHomebrew
    ? { about: '5etools homebrew, read free', error: null }
    : { about: '', error: NOT_HOMEBREW };
}

/** What is read from a file has no token yet. */
export type NewEntry = Omit<ImportListEntry, 'token'>;

export interface ReadJson {
  pack: SentPack;
  entry: NewEntry;
}

export async function readJson(file: string): Promise<ReadJson> {
  const data = await parsed(file);
  const name = nameOfFile(file);
  if (!isRoll20(data)) {
    const { unread, ...pack } = readHomebrew(data, name);
    const entry = listed(pack, name, '5etools homebrew');
    return { pack: sendPack(pack), entry: { ...entry, warnings: aboutUnread(unread) } };
  }
  const { full, groups, unread, ...pack } = readRoll20(data, name);
  const entry = listed(pack, name, 'Roll20 compendium list');
  entry.warnings.push(...aboutUnread(unread));
  for (const kind of ['monsters', 'items', 'spells'] as const) {
    for (const [at, one] of entry[kind].entries()) one.group = groups[kind][at]!;
  }
  for (const [at, one] of entry.monsters.entries()) if (!full[at]) one.about += ' · no stat block';
  const bare = full.filter((isFull) => !isFull).length;
  if (bare > 0) {
    entry.warnings.push(
      `${withCommas(bare)} of ${withCommas(full.length)} creatures have no stat block in this file (Roll20 lists only their name, type, CR and description for books bought there): they show in the lists, marked “no stat block”, but not in encounters.`,
    );
  }
  return { pack: sendPack(pack), entry };
}

const MOST_NAMED = 10;

function aboutUnread(unread: readonly string[]): string[] {
  if (unread.length === 0) return [];
  const names = unread
    .slice(0, MOST_NAMED)
    .map((name) => shortened(name, 60) || 'one without a name');
  const more = unread.length - names.length;
  if (more > 0) names.push(`${withCommas(more)} more`);
  return [`Left out, because something in them can’t be read: ${inWords(names)}.`];
}

export const listed = (pack: HomebrewPack, file: string, kind: string): ReadJson['entry'] => ({
  file,
  kind,
  name: pack.name,
  skipped: pack.skipped,
  warnings: [],
  read: null,
  readBy: null,
  ...entriesInShort(pack),
});

async function parsed(file: string): Promise<unknown> {
  const bytes = await readFile(file);
  const isPacked = /\.gz$/i.test(file);
  const text = isPacked ? await promisify(gunzip)(bytes, { maxOutputLength: MOST_BYTES }) : bytes;
  return JSON.parse(text.toString('utf8').replace(/^\uFEFF/, ''));
}
