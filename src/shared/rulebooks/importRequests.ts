import { type RequestTable, request } from '@shared/basics/contract';
import { FilePath } from '@shared/basics/filePath';
import { Id } from '@shared/basics/schemas';
import type { Started } from '@shared/jobs/job';
import { z } from 'zod';
import { ReadChoice, type ReadHow, type ReadPlan, type ReadStatus } from './bookReads';
import type { ImportKind } from './homebrewPack';

/** A file that was picked for the import. */
export interface ChosenFile {
  path: string;
  name: string;
  /** What is in it. */
  about: string;
  /** Why it can't be read, or null. */
  error: string | null;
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
  /** Whom it was read by, and for how much; null where no AI was asked. */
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

const Ticked = z.object({ token: Id, ticks: EntryTicks });

/** From a file to a rule book. What was read waits in the core, whichever window asked for it. */
export const importRequests = {
  /** Lets the game master pick files, and looks into them. Only these can be read then. */
  'homebrew:choose': request().answers<Started<ChosenFile[]> | null>(),
  /** `choices`: what is wanted of each book among them. */
  'homebrew:read': request(
    z.object({
      paths: z.array(FilePath).max(2000),
      choices: z.array(ReadChoice).max(2000).default([]),
    }),
  ).answers<Started<string>>(),
  'homebrew:toImport': request().answers<readonly ImportListEntry[]>(),
  'homebrew:leaveOut': request(z.object({ token: Id })),
  'homebrew:sameNames': request(Ticked).answers<SameName[]>(),
  /** `useNew`: those of the ticked ones that take the place of what has their name. */
  'homebrew:import': request(Ticked.extend({ useNew: EntryTicks })),
} satisfies RequestTable;
