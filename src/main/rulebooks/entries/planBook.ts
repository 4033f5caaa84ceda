import { createHash } from 'node:crypto';
import { mkdir, readFile } from 'node:fs/promises';
import { basename, extname, join } from 'node:path';
import { looksLikeInstructions } from '@main/ai/instructions';
import { replaceFile } from '@main/basics/replaceFile';
import type { Thread } from '@main/jobs/thread';
import { counted } from '@shared/basics/counted';
import { withCommas } from '@shared/basics/withCommas';
import {
  BOOK_KINDS,
  type BookCount,
  type BookKind,
  PART_KINDS,
  type PartKind,
  type ReadChoice,
  type ReadPlan,
} from '@shared/rulebooks/bookReads';
import type { HomebrewPack, PackEntry } from '@shared/rulebooks/homebrewPack';
import { checkSize, rulesSize, type Tokens } from '@shared/rulebooks/readCosts';
import { type SentPack, sendPack } from '../books/packTexts';
import { type BookFileText, NoBookText, readBookFile } from '../bookText/bookFile';
import type { BookPart } from '../bookText/lines';
import { type BookTextRead, hasRules, readBookText } from '../bookText/readBookText';

/*
 * What a rule book takes of a processor, in a thread of its own.
 */

export interface PlannedBook {
  plan: Omit<ReadPlan, 'before' | 'checkSize'>;
  /** What it takes to have an entry read again, by its key. */
  checks: Record<string, Tokens>;
}

/** Where the text of a book waits until it is imported. */
export const textFile = (folder: string, id: string): string => join(folder, `${id}.text.json`);

/** The book's name: its file's, without the ending. */
const nameOfBook = (path: string): string => basename(path, extname(path));

/** Reads a file, and says what is in it; or in a sentence why it is no book. */
export async function planBook(
  { path, scans, folder }: { path: string; scans: string; folder: string },
  thread: Thread,
): Promise<PlannedBook | string> {
  try {
    const text = await readFileText(path, scans, thread);
    const planned = planOf(nameOfBook(path), text);
    await mkdir(folder, { recursive: true });
    await replaceFile(textFile(folder, planned.plan.id), JSON.stringify(text.parts));
    return planned;
  } catch (cause) {
    if (cause instanceof NoBookText) return cause.message;
    throw cause;
  }
}

async function readFileText(path: string, scans: string, thread: Thread): Promise<BookFileText> {
  const file = basename(path);
  thread.progress(`Reading the text of ${file}…`);
  const onPage = (done: number, of: number, isScan: boolean) => {
    const pages = `${withCommas(done)} of ${withCommas(of)}`;
    const text = isScan
      ? `Reading the scanned pages of ${file}: ${pages}`
      : `${file}: page ${pages}`;
    thread.progress(text, done, of);
  };
  return readBookFile(path, { onPage, scans });
}

export function planOf(
  name: string,
  { parts, pdf, lostPages, emptyPages, unclearPages, length }: BookFileText,
): PlannedBook {
  const read = readBookText(parts, name);
  const rules = read.rest.flatMap((text, part) => {
    if (!hasRules(text)) return [];
    const heading = text.split('\n').find((line) => line.trim().length > 3) ?? '';
    return {
      part,
      locator: parts[part]!.locator,
      heading: heading.replace(/^# /, '').slice(0, 80),
      size: rulesSize(text.length),
    };
  });
  const kinds = partKinds(parts.length, read, rules);
  const count = (isOk: boolean): BookCount => ({
    creatures: read.creatures.filter(({ problems }) => isOk === (problems.length === 0)).length,
    spells: read.spells.filter(({ problems }) => isOk === (problems.length === 0)).length,
    items: read.items.filter(({ problems }) => isOk === (problems.length === 0)).length,
  });
  const plan = {
    id: fingerprint(parts),
    name,
    parts: kinds,
    length: `${withCommas(length)} ${counted(length, pdf ? 'page' : 'paragraph').replace(/^\d+ /, '')}`,
    ok: count(true),
    check: count(false),
    rules,
    lostPages,
    emptyPages,
    unclearPages,
    pdf,
    aiLines: parts.flatMap(({ locator, text }) =>
      looksLikeInstructions(text).map((line) => ({
        line: line.replace(/^(?:\[[p¶fg]\d+\]\s?)+/, '').slice(0, 300),
        where: locator,
      })),
    ),
  };
  const checks = Object.fromEntries(
    failedEntries(read).map(({ key, text }) => [key, checkSize(text.length)]),
  );
  return { plan, checks };
}

/** An entry whose numbers don't add up. Its key is its own within the book. */
interface FailedEntry {
  key: string;
  kind: BookKind;
  name: string;
  part: number;
  page: number | null;
  text: string;
  problems: string[];
}

/** With the entry as it is printed. */
export interface DoubtfulEntry extends FailedEntry {
  value: PackEntry;
}

function failedEntries(read: BookTextRead): DoubtfulEntry[] {
  const values = {
    creatures: read.creatures.map(({ monster }) => monster),
    spells: read.spells.map(({ spell }) => spell),
    items: read.items.map(({ item }) => item),
  };
  const seen = new Map<string, number>();
  return BOOK_KINDS.flatMap((kind) =>
    read[kind].flatMap(({ part, page, text, problems }, at) => {
      if (problems.length === 0) return [];
      const value = values[kind][at]!;
      const { name } = value;
      const key = `${kind}:${name.toLowerCase()}:${part}`;
      const count = seen.get(key) ?? 0;
      seen.set(key, count + 1);
      const own = count > 0 ? `${key}:${count}` : key;
      return { key: own, kind, name, part, page, text, problems, value };
    }),
  );
}

function partKinds(
  count: number,
  read: BookTextRead,
  rules: readonly { part: number }[],
): PartKind[] {
  const kinds = Array.from({ length: count }, (): PartKind => 'story');
  const mark = (part: number, kind: PartKind) => {
    if (PART_KINDS.indexOf(kind) < PART_KINDS.indexOf(kinds[part]!)) kinds[part] = kind;
  };
  for (const kind of BOOK_KINDS) {
    for (const { part, problems } of read[kind]) mark(part, problems.length > 0 ? 'check' : 'free');
  }
  for (const { part } of rules) mark(part, 'rules');
  return kinds;
}

/** The same for the same text. */
const fingerprint = (parts: readonly BookPart[]): string =>
  createHash('sha256')
    .update(parts.map(({ text }) => text).join('\n'))
    .digest('hex')
    .slice(0, 24);

/** One question to an AI: an entry that it reads again, or the rules of a part. */
export type ReadStep =
  | (FailedEntry & { is: 'check'; locator: string })
  | {
      is: 'rules';
      key: string;
      part: number;
      locator: string;
      text: string;
      /** The end of the part before it. */
      earlier: string;
    };

export interface SentFreeRead {
  pack: SentPack;
  doubtful: DoubtfulEntry[];
  steps: ReadStep[];
}

/** So much of the part before is told with a part. */
const EARLIER = 1000;

/**
 * What can be read without an AI: the entries of the wanted kinds whose numbers add up. And the questions
 * that there are for one.
 */
export async function readFree({
  file,
  name,
  choice,
}: {
  file: string;
  name: string;
  choice: ReadChoice;
}): Promise<SentFreeRead> {
  const parts: BookPart[] = JSON.parse(await readFile(file, 'utf8'));
  const read = readBookText(parts, name);
  const free = <Entry extends { problems: string[] }>(
    entries: readonly Entry[],
    isWanted: boolean,
  ) => (isWanted ? entries.filter(({ problems }) => problems.length === 0) : []);
  const pack: HomebrewPack = {
    name,
    monsters: free(read.creatures, choice.creatures).map(({ monster }) => monster),
    items: free(read.items, choice.items).map(({ item }) => item),
    spells: free(read.spells, choice.spells).map(({ spell }) => spell),
    rules: [],
    skipped: 0,
  };
  const doubtful = failedEntries(read).filter(({ kind }) => choice[kind]);
  const steps: ReadStep[] = [];
  if (choice.checks) {
    for (const { value: _, ...entry } of doubtful) {
      steps.push({ ...entry, is: 'check', locator: parts[entry.part]!.locator });
    }
  }
  for (const part of choice.rules) {
    const text = read.rest[part];
    if (!text) continue;
    const earlier = (read.rest[part - 1] ?? '').slice(-EARLIER);
    const { locator } = parts[part]!;
    steps.push({ is: 'rules', key: `rules:${part}`, part, locator, text, earlier });
  }
  return { pack: sendPack(pack), doubtful, steps };
}
