import { type RequestTable, request } from '@shared/basics/contract';
import { FilePath } from '@shared/basics/filePath';
import { Id } from '@shared/basics/schemas';
import type { Started } from '@shared/jobs/job';
import { z } from 'zod';
import {
  type OpenRead,
  ReadChoice,
  type ReadHow,
  type ReadPlan,
  type ReadStatus,
} from './bookReads';
import type { ImportKind } from './homebrewPack';

/** A file that was picked for the import. */
export interface ChosenFile {
  path: string;
  name: string;
  /** What is in it. */
  about: string;
  /** Why it can't be read, or null. */
  error: string | null;
  /** It has pages that the Handbook can show, also where they have no text. */
  hasPages: boolean;
  /** What is in a book; null for homebrew files, which are only read. */
  plan: ReadPlan | null;
}

/** One entry of a file that was read, as it is offered for the import. */
export interface EntryInShort {
  name: string;
  about: string;
  /** The book that it belongs to, in a list that mixes several. */
  group?: string;
  /** Of a book. */
  how?: ReadHow;
  /** What doesn't add up. */
  problems?: string[];
  /** With what doesn't add up, as the book has it: nobody takes it who doesn't tick it. */
  isAsPrinted?: boolean;
  /** By this key an AI can read it again, from the picture of its page. */
  picture?: string;
}

/** What was read from a file, and waits until the game master imports it or leaves it out. */
export interface ImportListEntry extends Record<ImportKind, EntryInShort[]> {
  /** The name that the core knows it by. */
  token: string;
  file: string;
  /** The book's or the pack's. */
  name: string;
  /** "5etools homebrew" */
  kind: string;
  /** How many further entries nobody knew how to read. */
  skipped: number;
  warnings: string[];
  /** The read of a book that it comes from; null for homebrew files. */
  read: string | null;
  /** Whom it was read by, and for how much; null where there was nothing to ask an AI. */
  readBy: ReadStatus | null;
}

const Places = z.array(z.int().min(0)).max(1_000_000);

/** Which entries of a file are meant: their places in each of its lists. */
export const EntryTicks = z.object({
  monsters: Places,
  items: Places,
  spells: Places,
  rules: Places,
});
export type EntryTicks = z.infer<typeof EntryTicks>;

/** An entry whose name is taken. */
export interface SameName {
  kind: ImportKind;
  index: number;
  name: string;
  /** Who has it: "SRD spell", a rule book's name, "card in this campaign". */
  matches: string[];
  /** The creature or item of this name in the campaign. */
  cardId: string | null;
}

/** The same in one of several files. */
export interface TakenName extends SameName {
  token: string;
}

/** How many entries were imported, and how many cards of the campaign have the new version. */
export type Imported = Record<ImportKind | 'cards', number>;

/**
 * Where the import stands, from a file to a rule book. It is the same in every window, and outlasts them.
 * Each step has a component of its own, which shows what comes with it here.
 */
export type ImportView =
  | { step: 'choose' }
  /** Files are opened or copied, or their pages are read. */
  | { step: 'work'; jobId: string }
  | { step: 'plan'; files: readonly ChosenFile[] }
  /** `books`: the one that an AI reads now, and all that wait for an answer. */
  | { step: 'read'; jobId: string | null; books: readonly OpenRead[] }
  | { step: 'keep'; files: readonly ImportListEntry[] }
  | { step: 'names'; taken: readonly TakenName[] }
  | { step: 'done'; imported: Imported };

const Ticked = z.object({ token: Id, ticks: EntryTicks });
export type Ticked = z.infer<typeof Ticked>;

export const importRequests = {
  'homebrew:importing': request().answers<ImportView>(),
  /** Puts away what is over: files that nobody wants to read, and what came of the last import. */
  'homebrew:putAway': request(),
  /** Lets the game master pick files, and looks into them. Only these can be read then. */
  'homebrew:choose': request().answers<Started<ChosenFile[]> | null>(),
  /** `choices`: what is wanted of each book among them. */
  'homebrew:read': request(
    z.object({
      paths: z.array(FilePath).max(2000),
      choices: z.array(ReadChoice).max(2000).default([]),
    }),
  ).answers<Started<string>>(),
  'homebrew:leaveOut': request(z.object({ token: Id })),
  /** Imports the ticked entries. Where names are taken, that is the next step, and nothing is imported yet. */
  'homebrew:import': request(z.object({ files: z.array(Ticked).min(1).max(2000) })),
  /**
   * `useNew`: which of the taken names get the new version, by their places in that list; null: none is
   * decided, and nothing imported.
   */
  'homebrew:settleNames': request(z.object({ useNew: Places.nullable() })),
} satisfies RequestTable;
