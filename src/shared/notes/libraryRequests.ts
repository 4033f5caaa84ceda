import { request } from '@shared/basics/contract';
import { Id } from '@shared/basics/schemas';
import type { Started } from '@shared/jobs/job';
import { z } from 'zod';
import { type Block, Blocks } from './blocks';

/** The DM notes of an evening, as the list of all notes shows them. */
export interface LogNotes {
  id: string;
  number: number;
  /** That of its prep sheet, else its own. */
  title: string;
  /** YYYY-MM-DD in the real world; when it was started, if nobody has set it. */
  playDate: string;
  isRunning: boolean;
  words: number;
}

export interface WrittenLogs {
  /** The words of the notes between sessions. */
  wordsBetween: number;
  /** The latest first. */
  sessions: LogNotes[];
}

/** The DM notes of one evening, or those between sessions. */
export interface LogText {
  text: string;
  /** The text with its formatting; null where it was written without. */
  blocks: Block[] | null;
  /** What happened; empty between sessions. */
  recap: string;
}

/** The names of the cards that are now tied to sections of a note. */
export interface SectionCards {
  made: string[];
  /** These were there already, under the name of their section. */
  found: string[];
}

/** Where something written has the words that are looked for. */
export interface NoteHit {
  /**
   * What it opens: a notes file, the notes of an evening (`id` is its log's), those between, or what was
   * logged that evening.
   */
  kind: 'doc' | 'session' | 'between' | 'log';
  id: string;
  title: string;
  /** The place of its heading among the headings there; -1 before the first, and for a title. */
  heading: number;
  headingText: string;
  /** The words around; empty for a title. */
  text: string;
}

/** A note whose file can't be read, and the reason. */
export interface UnreadNote {
  id: string;
  title: string;
  why: string;
}

export interface FoundNotes {
  hits: NoteHit[];
  /** Their titles were searched only. */
  unread: UnreadNote[];
}

/** One of all notes, as the master notes show it. */
export interface MasterSection {
  /** "between", "session:" and a log's id, or "doc:" and a note's. */
  id: string;
  title: string;
  /** The master notes have no text of their own for it. */
  isLinked: boolean;
  /** What happened that evening. */
  recap: string;
  /** Where a picture is shown from. */
  picture: string | null;
  /** Rule books are long: they are read when somebody opens them. */
  isBook: boolean;
}

const SectionId = z.string().max(80);
const Query = z.string().trim().min(1).max(200);

/** All that is written, in one library. */
export const libraryRequests = {
  'notes:logs': request().answers<WrittenLogs>(),
  /** Null asks for the notes between sessions. */
  'notes:log': request(z.object({ id: Id.nullable() })).answers<LogText>(),
  /** The first answer takes as long as it takes to read the notes. */
  'notes:search': request(z.object({ q: Query })).answers<FoundNotes>(),

  'notes:master': request().answers<MasterSection[]>(),
  'notes:masterText': request(z.object({ section: SectionId })).answers<Block[]>(),
  /** The sections that have these words. */
  'notes:masterFind': request(z.object({ q: Query })).answers<string[]>(),
  'notes:masterLink': request(z.object({ section: SectionId, linked: z.boolean() })),
  /** Changes what the master notes say in a section that isn't linked to its note. */
  'notes:masterSave': request(z.object({ section: SectionId, blocks: Blocks })),
  /** All but the rule books in one Word file; null when that was cancelled. */
  'notes:masterDocx': request().answers<Started<string> | null>(),
  /** Answers where the Word file is, or null when that was cancelled. */
  'file:saveDocx': request(
    z.object({ name: z.string().trim().min(1).max(120), blocks: Blocks }),
  ).answers<string | null>(),

  /** Ties cards to these sections of a note, which follow them from then on. */
  'notedoc:makeCards': request(
    z.object({ id: Id, headings: z.array(z.string().max(300)).min(1).max(1000) }),
  ).answers<SectionCards>(),
};
