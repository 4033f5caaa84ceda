import { type RequestTable, request } from '@shared/basics/contract';
import { FilePath } from '@shared/basics/filePath';
import { Id } from '@shared/basics/schemas';
import type { Started } from '@shared/jobs/job';
import type { NoteKind } from '@shared/notes/noteFiles';
import { z } from 'zod';

/** One of the game master's own books, kept to be read page by page. */
export interface BookListing {
  /** The id of its notes file. */
  id: string;
  title: string;
  kind: NoteKind;
  /** Where windows read the file. */
  url: string;
  /** Pages of a PDF, parts of any other book; 0 when it can't be read. */
  pages: number;
  /** Whether a search finds its words: those of a PDF are read by "books:read". */
  isRead: boolean;
  /** Why it doesn't, after "books:read" has tried. */
  unreadable: string | null;
}

export interface BookHit {
  docId: string;
  /** The book's. */
  title: string;
  page: number;
  heading: string;
  /** The words around the hit; empty where only the heading has it. */
  text: string;
}

export interface KeptBooks {
  ids: string[];
  /** Why the others are none. */
  refused: string[];
}

export const LONGEST_BOOK_QUERY = 200;
export const MOST_BOOK_HITS = 300;

/** The books that are read and searched as they were printed. */
export const handbookRequests = {
  'books:list': request().answers<BookListing[]>(),
  /** Asks for files and keeps them as books; null when that was cancelled. */
  'books:importDialog': request().answers<Started<KeptBooks> | null>(),
  /** Keeps books that were picked for the import, without their entries. */
  'books:keep': request(z.object({ paths: z.array(FilePath).min(1).max(2000) })).answers<
    Started<KeptBooks>
  >(),
  'books:read': request(z.object({ id: Id })).answers<Started<void>>(),
  /** At most `MOST_BOOK_HITS`, in all books or in one. */
  'books:search': request(
    z.object({
      q: z.string().trim().min(1).max(LONGEST_BOOK_QUERY),
      docId: z.string().max(80).optional(),
    }),
  ).answers<BookHit[]>(),
} satisfies RequestTable;
