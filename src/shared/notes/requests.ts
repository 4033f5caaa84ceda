import { type RequestTable, request } from '@shared/basics/contract';
import { FilePath } from '@shared/basics/filePath';
import { Id, RowStatus } from '@shared/basics/schemas';
import type { Started } from '@shared/jobs/job';
import { z } from 'zod';
import { type Block, Blocks } from './blocks';
import { libraryRequests, type UnreadNote } from './libraryRequests';
import {
  FolderAction,
  MaybeFolder,
  NoteMeta,
  NoteOrder,
  type NotesScreenView,
  NoteTitle,
  SECTION_KINDS,
} from './noteDocs';
import type { NoteHeading } from './noteLines';

/** A place in the game master's notes that names or links a card. */
export interface NoteMention {
  docId: string;
  /** The notes file's. */
  title: string;
  /** The place of its heading among the file's headings; -1 for a file that is linked as a whole. */
  heading: number;
  headingText: string;
  /** The words around the card's name. */
  text: string;
}

export interface NoteContent {
  /** Null for a long file that has to be read first: "notedoc:read" does that. */
  blocks: Block[] | null;
  /** Where a picture is shown from. */
  url: string | null;
  /** When this version was saved. */
  updatedAt: string;
}

/** What is new in a note since the version before. */
export interface NoteChanges {
  changed: string[];
  /** Cards made of changed sections whose old words were not in them any more. */
  notFollowing: string[];
}

export interface ReplacedNotes {
  count: number;
  notFollowing: string[];
}

export interface SavedNote extends NoteChanges {
  /** When: the next save begins from here. */
  updatedAt: string;
  /** Somebody else had saved it since `since`. */
  isOverOther: boolean;
  /** Pictures that another program had put into the text: only the version before has them. */
  lostPictures: number;
}

/** What links to a note. */
export interface NoteLinkedFrom {
  preps: { number: number; title: string }[];
  notes: { id: string; title: string }[];
  /** They may link to it, too. */
  unread: UnreadNote[];
}

export interface NotesOutline {
  /** Of every note and log, by its id. */
  headings: Record<string, NoteHeading[]>;
  unread: UnreadNote[];
}

export interface ImportedNotes {
  ids: string[];
  /** Why the others are none. */
  refused: string[];
  warnings: string[];
}

/** A picture as base64, and its size in pixels. */
export const NotePictureJpeg = z.object({
  jpeg: z.string().max(20_000_000),
  w: z.int().min(1).max(20_000),
  h: z.int().min(1).max(20_000),
});
export type NotePictureJpeg = z.infer<typeof NotePictureJpeg>;

const Doc = z.object({ id: Id });

/** The notes files of the campaign. */
export const notesRequests = {
  ...libraryRequests,
  'notes:screen': request().answers<NotesScreenView>(),
  /** The first answer takes as long as it takes to read the notes. */
  'notes:outline': request().answers<NotesOutline>(),
  'notes:mentions': request(z.object({ entityId: Id })).answers<NoteMention[]>(),
  'notes:linkedFrom': request(Doc).answers<NoteLinkedFrom>(),
  'notes:star': request(z.object({ id: Id, on: z.boolean() })),
  /** The order in which the list shows them; `move` puts notes into another folder with it. */
  'notes:order': request(
    NoteOrder.extend({
      move: z.object({ ids: z.array(Id).min(1).max(1000), folder: MaybeFolder }).optional(),
    }),
  ),
  'notes:folder': request(FolderAction),
  /** Chosen or dropped files become notes in that folder. */
  'notes:import': request(
    z.object({ paths: z.array(FilePath).min(1).max(500), folder: MaybeFolder.default('') }),
  ).answers<Started<ImportedNotes>>(),
  /** Answers the paths of chosen files; none when that was cancelled. */
  'import:chooseFiles': request().answers<string[]>(),
  /** The same for the files of a player's character. */
  'charsheet:chooseFiles': request().answers<string[]>(),

  'notedoc:content': request(Doc).answers<NoteContent>(),
  'notedoc:read': request(Doc).answers<Started<void>>(),
  /** Saves a text as the note's new version; `since` is when the version was saved that it was made from. */
  'notedoc:save': request(
    Doc.extend({
      blocks: Blocks,
      since: z.string().max(40).optional(),
      /** A heading that is new in it, and what its section is about. */
      section: z.object({ heading: z.string().max(300), kind: z.enum(SECTION_KINDS) }).optional(),
    }),
  ).answers<SavedNote>(),
  /** Answers where a chosen picture is kept under the assets; null when none was chosen. */
  'notedoc:pickPicture': request().answers<string | null>(),
  /** Answers the new note's id. With `forCard` it lies in the folder of that card. */
  'notedoc:create': request(
    z.object({
      title: NoteTitle,
      folder: MaybeFolder.default(''),
      card: Id.optional(),
      forCard: Id.optional(),
    }),
  ).answers<string>(),
  'notedoc:rename': request(Doc.extend({ title: NoteTitle })),
  'notedoc:duplicate': request(Doc).answers<string>(),
  'notedoc:setStatus': request(Doc.extend({ status: RowStatus })),
  'notedoc:setFolder': request(
    z.object({ ids: z.array(Id).min(1).max(1000), folder: MaybeFolder }),
  ),
  'notedoc:setMeta': request(Doc.extend({ meta: NoteMeta })),
  /**
   * Without a file, the newest earlier version that is there. Answers which cards don't follow, as
   * `NoteChanges` tells.
   */
  'notedoc:restore': request(Doc.extend({ file: z.string().max(300).optional() })).answers<
    string[]
  >(),
  'notedoc:combine': request(
    z.object({
      ids: z.array(Id).min(2).max(200),
      title: NoteTitle,
      removeOriginals: z.boolean(),
    }),
  ).answers<string>(),

  /** Opens a note in the program that this computer has for it; a Word note as a copy. */
  'notedoc:openInWord': request(Doc),
  'notedoc:showInFolder': request(Doc),
  /** The notes whose copy was saved in a word processor. */
  'notedoc:edited': request().answers<{ id: string; title: string }[]>(),
  'notedoc:takeEdit': request(Doc).answers<NoteChanges>(),
  /**
   * A Word file for people: with the pictures of the note in their order, null where there is none.
   * Answers where it is, or null when that was cancelled.
   */
  'notedoc:saveCopy': request(
    Doc.extend({
      banner: NotePictureJpeg.optional(),
      pictures: z.array(NotePictureJpeg.nullable()).max(500).default([]),
    }),
  ).answers<string | null>(),
  /** The same as a PDF of a page that holds all it needs. */
  'notedoc:savePdf': request(Doc.extend({ html: z.string().max(60_000_000) })).answers<
    string | null
  >(),
  /** A chosen file becomes the note's new version; null when none was chosen. */
  'notedoc:reimport': request(Doc).answers<Started<NoteChanges> | null>(),
  /** The notes that came from files with these names. */
  'notedoc:named': request(z.object({ names: z.array(z.string().max(300)).max(500) })).answers<
    { id: string; title: string; originalName: string }[]
  >(),
  'notedoc:replaceFiles': request(
    z.object({
      pairs: z
        .array(Doc.extend({ path: FilePath }))
        .min(1)
        .max(500),
    }),
  ).answers<Started<ReplacedNotes>>(),

  /** Keeps a prep sheet as a note and answers that note's id. */
  'prep:saveNote': request(Doc).answers<string>(),
} satisfies RequestTable;
