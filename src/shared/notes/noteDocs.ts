import { Id, Name } from '@shared/basics/schemas';
import { z } from 'zod';
import type { NoteKind } from './noteFiles';

/** The notes of this folder are the campaign's rule books. */
export const BOOKS_FOLDER = 'Rule books';

/** Folder names joined by "/". */
const NoteFolder = z
  .string()
  .trim()
  .min(1)
  .max(300)
  .refine((path) => path.split('/').every((name) => name.trim()), 'A folder name cannot be empty');

/** A folder, or "" for none. */
export const MaybeFolder = z.union([z.literal(''), NoteFolder]);

export const isWithin = (path: string, folder: string): boolean =>
  path === folder || path.startsWith(`${folder}/`);

export const folderName = (path: string): string => path.slice(path.lastIndexOf('/') + 1);

/** These folders with all that are around them. */
export function withParents(paths: Iterable<string>): string[] {
  const all = new Set<string>();
  for (const path of paths) {
    const names = path.split('/');
    for (let depth = 1; depth <= names.length; depth++) all.add(names.slice(0, depth).join('/'));
  }
  return [...all];
}

/** What a section of a note can be about. */
export const SECTION_KINDS = [
  'location',
  'encounter',
  'npc',
  'monster',
  'settlement',
  'faction',
  'quest',
  'lore',
  'item',
  'handout',
  'table',
] as const;
export type SectionKind = (typeof SECTION_KINDS)[number];

const CardId = z.string().max(80);
const CardIds = z.array(CardId).max(2000);
const Heading = z.string().max(300);
export const MOST_NAMES = 20;

/** How a note is shown, and what it belongs to. */
export const NoteMeta = z.object({
  banner: z
    .object({
      card: CardId,
      /** A path under the campaign's `assets`. */
      file: z.string().max(300),
      none: z.boolean(),
      /** Which part of the picture shows, in per cent from its top. */
      y: z.number().min(0).max(100),
    })
    .partial()
    .optional(),
  /** Cards whose pictures the note does without. */
  hide: CardIds.optional(),
  /** Cards whose pictures stand on the left. */
  left: CardIds.optional(),
  /** The card that the note is about. */
  card: CardId.optional(),
  /** Names, in small letters, that are no new cards. */
  ignore: z.array(z.string().max(200)).max(2000).optional(),
  /** By its heading, what a section is about and the card made of it. */
  sections: z
    .record(
      Heading,
      z.object({
        kind: z.enum(SECTION_KINDS),
        card: CardId.optional(),
        /** The names it had, the last one first: an earlier version of the note may bring them back. */
        was: z.array(Heading).max(MOST_NAMES).optional(),
      }),
    )
    .optional(),
});
export type NoteMeta = z.infer<typeof NoteMeta>;

export interface NoteVersion {
  /** A path under the campaign's `assets`. */
  file: string;
  /** When it stopped being the current one. */
  at: string;
}

export interface NoteDocView {
  id: string;
  title: string;
  kind: NoteKind;
  originalName: string;
  createdAt: string;
  updatedAt: string;
  versions: readonly NoteVersion[];
  folder: string;
  meta: NoteMeta;
}

/** The game master's own order. */
export const NoteOrder = z.object({
  docs: z.array(Id).max(5000).optional(),
  folders: z.array(NoteFolder).max(2000).optional(),
});

export interface NotesScreenView {
  /** The last changed first. */
  docs: readonly NoteDocView[];
  starred: readonly string[];
  /** With those that only a note's folder names. */
  folders: readonly string[];
  /** By folder, the card that it is about. */
  folderLinks: Readonly<Record<string, string>>;
  order: { docs: readonly string[]; folders: readonly string[] };
}

export const FolderAction = z.discriminatedUnion('action', [
  z.object({ action: z.literal('create'), path: NoteFolder }),
  z.object({ action: z.literal('rename'), from: NoteFolder, to: NoteFolder }),
  z.object({ action: z.literal('delete'), path: NoteFolder }),
  z.object({ action: z.literal('link'), path: NoteFolder, card: Id.nullable() }),
]);
export type FolderAction = z.infer<typeof FolderAction>;

export const NoteTitle = Name;

/** The name under which the core keeps what is being written on a note. */
export const notePlace = (id: string): string => `note:${id}`;
