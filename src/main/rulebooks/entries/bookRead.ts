import type {
  BookKind,
  PartKind,
  ReadChoice,
  ReadHow,
  ReadQuestion,
} from '@shared/rulebooks/bookReads';
import type { HomebrewPack, PackEntry } from '@shared/rulebooks/homebrewPack';
import type { CostUnit } from '@shared/rulebooks/readCosts';
import type { DoubtfulEntry } from './planBook';

/** What is always known of a book that was read, also when its text has been cleared away. */
export interface BookReadInShort {
  id: string;
  /** The book's. */
  name: string;
  /** The file's. */
  file: string;
  path: string | null;
  /** ISO times: when it was first planned, and when it was last saved. */
  at: string;
  updated: string;
  status: 'new' | 'reading' | 'paused' | 'stopped' | 'done' | 'kept' | 'discarded';
  /**
   * What an AI read: entries by their keys, and all that a part with rules has. It was paid for, so it is
   * there again when the book is imported anew.
   */
  checked: Record<string, CheckedEntry>;
  rules: Record<number, HomebrewPack>;
}

/** An entry that an AI has read again. */
export interface CheckedEntry {
  kind: BookKind;
  name: string;
  part: number;
  page: number | null;
  how: Exclude<ReadHow, 'free'>;
  /** What still doesn't add up. */
  problems: string[];
  /** Null when the answers had none. */
  value: PackEntry | null;
  /** Its text in the book, as long as something doesn't add up. */
  text?: string;
}

/**
 * The state of reading one book. It is a file, saved after every answer, so nothing is paid for twice.
 * The book's text and what the program read itself lie in files beside it.
 */
export interface BookRead extends BookReadInShort {
  /** Pictures of its pages can be made. */
  pdf: boolean;
  /** "212 pages" */
  length: string;
  parts: PartKind[];
  /** Set when the reading begins. */
  choice?: ReadChoice;
  /** How many entries the program read itself. */
  free: number;
  /** Questions without an answer, by the keys of what they asked for. They are asked again. */
  gaveUp: Record<string, { where: string; why: string }>;

  /** So many questions there are for the choice, and so many of them are answered. */
  steps: number;
  answered: number;
  /** The part that is being read now. */
  now: number | null;
  unit: CostUnit;
  spent: number;
  /** What it will cost in all, as far as anybody knows. */
  estimate: readonly [number, number];
  /** What the game master has agreed to. */
  budget: number;
  question: ReadQuestion | null;
  /** The price was shown once on the example of the first answers. */
  isSampled: boolean;
}

/** What the program read of a book itself. */
export interface FreeRead {
  pack: HomebrewPack;
  /** The entries whose numbers don't add up, as they are printed. */
  doubtful: Omit<DoubtfulEntry, 'part' | 'text'>[];
}

export const isWhole = (read: BookRead | BookReadInShort | null): read is BookRead =>
  read !== null && 'parts' in read;

/** Once a book is imported, what an AI read of it stays; what nobody wanted is gone. */
export function inShort(
  { id, name, file, at, updated, checked, rules }: BookReadInShort,
  status: 'kept' | 'discarded',
): BookReadInShort {
  const paid = status === 'kept' ? { checked, rules } : { checked: {}, rules: {} };
  return { id, name, file, path: null, at, updated, status, ...paid };
}

export const partsRead = ({ rules }: BookReadInShort): number[] => Object.keys(rules).map(Number);

export const entriesRead = ({ checked }: BookReadInShort): string[] => Object.keys(checked);
