import { type RequestTable, request } from '@shared/basics/contract';
import { FilePath } from '@shared/basics/filePath';
import { Id } from '@shared/basics/schemas';
import type { EntityView } from '@shared/cards/cards';
import type { Started } from '@shared/jobs/job';
import type { NoteKind } from '@shared/notes/noteFiles';
import { z } from 'zod';
import { ImportDraft, MOST_FILES } from './draft';

/** What a chosen file holds, before anybody is asked about it. */
export interface FilePreview {
  path: string;
  name: string;
  kind: NoteKind | 'unknown';
  /** So often an AI is asked about it. */
  parts: number;
  chars: number;
  warnings: string[];
  /** Why it can't be read. */
  error: string | null;
  /** It reads like a character sheet. */
  sheet: boolean;
  /** The lines that read like instructions to an AI. */
  aiLines: { line: string; where: string }[];
  /** How its text begins; of a picture, a small copy as a data address. */
  opening: string;
  picture: string | null;
}

/** A chosen file whose name a note came with. */
export interface KnownFile {
  path: string;
  id: string;
  title: string;
  /** It is the very file: nothing in it is new. */
  isSame: boolean;
}

export interface DraftSummary extends Pick<ImportDraft, 'id' | 'title' | 'createdAt' | 'status'> {
  cards: number;
  openQuestions: number;
}

/** A card with its texts and its picture. */
export type ExistingCard = Pick<EntityView, 'id' | 'name' | 'attributes'>;

/** What became of a draft. */
export interface Imported {
  created: number;
  merged: number;
  storylines: number;
  links: number;
}

/** The draft that came of reading. */
export interface ReadNotes {
  draftId: string;
  cards: number;
}

/** So many lines of a note are read at once. */
export const MOST_LINES = 5000;

const Paths = z.array(FilePath).min(1).max(MOST_FILES);
const Draft = z.object({ id: Id });

/** Notes that an AI reads for cards. */
export const importRequests = {
  /** Looks into files. Nothing is sent to anybody. */
  'import:preview': request(z.object({ paths: Paths })).answers<Started<FilePreview[]>>(),
  'import:known': request(z.object({ paths: Paths })).answers<KnownFile[]>(),
  /** Keeps the files among the notes, and has an AI read them. */
  'import:read': request(
    z.object({
      paths: Paths,
      title: z.string().trim().max(200).default(''),
      /** The notes that get these files as their new version. */
      replace: z.record(FilePath, Id).default({}),
      /** The files whose lines to an AI are meant, and sent. */
      keepAi: z.array(FilePath).max(MOST_FILES).default([]),
    }),
  ).answers<Started<ReadNotes>>(),
  /** Has an AI read those parts again of which no answer could be used. */
  'import:again': request(Draft).answers<Started<ReadNotes>>(),
  /** Has an AI read what is new in a note. */
  'notedoc:updateCards': request(
    Draft.extend({ lines: z.array(z.string().max(20_000)).min(1).max(MOST_LINES) }),
  ).answers<Started<ReadNotes>>(),

  'import:drafts': request().answers<DraftSummary[]>(),
  'import:draft': request(Draft).answers<ImportDraft>(),
  /** The cards of the campaign that proposals look like; those in History are left out. */
  'import:existing': request(z.object({ ids: z.array(Id).max(5000) })).answers<ExistingCard[]>(),
  /** `changed` are the proposals that the window changed. The others stay as they are stored by now. */
  'import:save': request(
    z.object({ draft: ImportDraft, changed: z.array(z.string()).max(100_000) }),
  ),
  'import:setStatus': request(Draft.extend({ status: z.enum(['open', 'discarded']) })),
  /** Creates all that was chosen, as one step. */
  'import:commit': request(Draft).answers<Imported>(),
} satisfies RequestTable;
