import { type RequestTable, request } from '@shared/basics/contract';
import type { Started } from '@shared/jobs/job';
import { z } from 'zod';
import type { CostUnit, Tokens } from './readCosts';

/*
 * A rule book that is read: first its plan, which says what the program could read itself and how much
 * there is for an AI, then the read.
 */

export const BOOK_KINDS = ['creatures', 'spells', 'items'] as const;
export type BookKind = (typeof BOOK_KINDS)[number];
export type BookCount = Record<BookKind, number>;

/** What a part of a book has in it; where there are several, the first of these. */
export const PART_KINDS = ['rules', 'check', 'free', 'story'] as const;
export type PartKind = (typeof PART_KINDS)[number];

/** A part with rules, such as a class or a feat. */
export interface RulesPart {
  /** Its place among all parts. */
  part: number;
  /** "pages 3–5" */
  locator: string;
  heading: string;
  /** What it takes to have it read; nothing where an AI has done so before. */
  size: Tokens;
}

export interface ReadPlan {
  /** The same for the same text, whatever its file is called and wherever it lies. */
  id: string;
  /** The book's. */
  name: string;
  /** What each part has in it, in their order. */
  parts: PartKind[];
  /** "212 pages" */
  length: string;
  /** Entries that were read, and whose numbers add up. */
  ok: BookCount;
  /** Those that failed a check. */
  check: BookCount;
  /** What it takes to have these read again, without those that an earlier read has paid for. */
  checkSize: Tokens;
  rules: RulesPart[];
  /** The pages that a PDF lacks, from 1. */
  lostPages: number[];
  /** Those that have no text. */
  emptyPages: number[];
  /** Scanned pages that this computer could hardly read. */
  unclearPages: number[];
  /** Pictures of its pages can be made. */
  pdf: boolean;
  /** Lines that speak to an AI instead of to a reader: no service gets them. */
  aiLines: { line: string; where: string }[];
  /** What an AI has read of the same text before, and need not be paid for again. */
  before: { at: string; parts: number[]; entries: number } | null;
}

/** Of the read of a book. */
export const BookId = z.string().regex(/^\w{1,64}$/);

/** What the game master wants of a planned book. */
export const ReadChoice = z.object({
  id: BookId,
  creatures: z.boolean(),
  spells: z.boolean(),
  items: z.boolean(),
  /** An AI reads the entries again whose numbers don't add up. */
  checks: z.boolean(),
  /** The parts whose rules an AI reads. */
  rules: z.array(z.int().min(0)).max(20_000),
});
export type ReadChoice = z.infer<typeof ReadChoice>;

export const defaultChoice = ({ id, rules, before }: ReadPlan): ReadChoice => ({
  id,
  creatures: true,
  spells: true,
  items: true,
  checks: true,
  rules: rules.flatMap(({ part }) => (before?.parts.includes(part) ? [] : part)),
});

/** How an entry was read; `you`: its numbers still don't add up, so the game master looks at it. */
const READ_HOWS = ['free', 'ai', 'picture', 'you'] as const;
export type ReadHow = (typeof READ_HOWS)[number];

/** What a part of a book looks like while it is read: still to be read, being read, or by whom it was. */
export type ReadStripe = 'free' | 'story' | 'todo' | 'now' | 'ai' | 'you';

/** Why a read waits for the game master: the book is long, it costs more than thought, or nobody answers. */
export interface ReadQuestion {
  kind: 'sample' | 'over' | 'limit';
  text: string;
  /** What the whole book will cost if the read goes on, and if it leaves out the rules. */
  estimate: readonly [number, number] | null;
  cheaper: readonly [number, number] | null;
}

/** How far a book is. */
export interface ReadStatus {
  id: string;
  name: string;
  /** "212 pages" */
  length: string;
  /** So many questions to an AI are answered, and so many there are. */
  step: number;
  steps: number;
  spent: number;
  unit: CostUnit;
  estimate: readonly [number, number];
  counts: Record<ReadHow, number>;
  stripes: ReadStripe[];
  question: ReadQuestion | null;
}

/** A book that is being read, by the job with this id, or that waits for an answer. */
export interface OpenRead extends ReadStatus {
  jobId: string | null;
}

/** A book whose entries were never imported. */
export interface UnfinishedRead extends Pick<ReadStatus, 'step' | 'steps' | 'spent' | 'unit'> {
  id: string;
  name: string;
  /** ISO times: when it was read, and when it is cleared away. */
  at: string;
  clears: string;
}

export const bookReadRequests = {
  /**
   * Goes on with a book where it stopped, also after a question; `cheaper`: without the rules to come. As
   * 'homebrew:read', it ends with a sentence on what came of it.
   */
  'homebrew:continue': request(
    z.object({ id: BookId, cheaper: z.boolean().default(false) }),
  ).answers<Started<string>>(),
  /** Those that wait for their import, without those that the import already shows. */
  'homebrew:unfinished': request().answers<UnfinishedRead[]>(),
  /** Shows what was read of a book for the import. */
  'homebrew:keep': request(z.object({ id: BookId })),
  /** Throws away what was read. */
  'homebrew:discard': request(z.object({ id: BookId })),
} satisfies RequestTable;
