import { extname, join } from 'node:path';
import type { Campaign } from '@main/campaign';
import { unseenJob } from '@main/jobs/job';
import type { TableRows } from '@main/store/tables';
import type { Block } from '@shared/notes/blocks';
import type { UnreadNote } from '@shared/notes/libraryRequests';
import { BOOKS_FOLDER, isWithin } from '@shared/notes/noteDocs';
import { noteKind } from '@shared/notes/noteFiles';
import type { NotesOutline } from '@shared/notes/requests';
import { ASSETS_DIR } from '@shared/store/assets';
import type { FileToRead } from './files/readNotes';
import { NoteTexts } from './noteTexts';

const NOTE_FILES = Symbol('note files');

type NoteRow = TableRows['note_doc'];

const texts = new WeakMap<Campaign, NoteTexts>();

function textsOf(campaign: Campaign): NoteTexts {
  const known = texts.get(campaign) ?? new NoteTexts();
  texts.set(campaign, known);
  return known;
}

export const noteReadingOperations = {
  /** What a note says now. Only to be read: others get the same. */
  async noteText(this: Campaign, id: string, job = unseenJob()): Promise<Block[]> {
    return textsOf(this).text(fileOf(this, this.noteRow(id)), job);
  },

  /** What a stored file says, whichever version of a note it is; nothing, where it can't be read. */
  async storedText(this: Campaign, file: string): Promise<Block[]> {
    const path = this.assetFile(file);
    if (!path) return [];
    const kind = noteKind(extname(file));
    return textsOf(this)
      .text({ path, kind, campaign: this.folder }, unseenJob())
      .catch(() => []);
  },

  /** Whether `noteText` has an answer at once. */
  isNoteRead(this: Campaign, id: string): boolean {
    return textsOf(this).has(fileOf(this, this.noteRow(id)).path);
  },

  /** How many pictures of a note its text doesn't show; none, where that wasn't read. */
  hiddenPictures(this: Campaign, id: string): number {
    return textsOf(this).hiddenPictures(join(this.folder, ASSETS_DIR, this.noteRow(id).file));
  },

  /** As `noteText`, for whoever compares with what was there: nothing, where that can't be read. */
  noteTextOrNone(this: Campaign, id: string): Promise<Block[]> {
    return this.noteText(id).catch(() => []);
  },

  /** Those of these notes that can be read, each with its text. */
  async textsOfNotes(
    this: Campaign,
    notes: readonly NoteRow[],
  ): Promise<{ note: NoteRow; blocks: Block[] }[]> {
    const there = notes.filter(({ file }) => this.assetFile(file));
    const texts = await textsOf(this).texts(there.map((note) => fileOf(this, note)));
    return there.flatMap((note, at) => {
      const blocks = texts[at];
      return blocks ? { note, blocks } : [];
    });
  },

  /** Those among these notes that were to be read, and couldn't be. */
  unreadNotes(this: Campaign, notes: readonly NoteRow[]): UnreadNote[] {
    return notes.flatMap(({ id, title, file }) => {
      const why = textsOf(this).failureOf(join(this.folder, ASSETS_DIR, file));
      return why === null ? [] : { id, title, why };
    });
  },

  /** Rule books have no headings there: reading them takes minutes. */
  async noteOutline(this: Campaign): Promise<NotesOutline> {
    const notes = this.notesInPlay();
    // Those in play have their files where they belong.
    const files = this.madeOf(NOTE_FILES, [notes], () =>
      notes
        .filter(({ kind, folder }) => kind !== 'picture' && !isWithin(folder, BOOKS_FOLDER))
        .map(({ id, file, kind }) => ({
          id,
          path: join(this.folder, ASSETS_DIR, file),
          kind,
        })),
    );
    const headings = await textsOf(this).headings(files);
    const ofNotes = Object.fromEntries(files.map(({ id }, at) => [id, headings[at]!]));
    return { headings: { ...ofNotes, ...this.logOutlines() }, unread: this.unreadNotes(notes) };
  },
};

function fileOf(campaign: Campaign, { title, file, kind }: NoteRow): FileToRead {
  const path = campaign.assetFile(file);
  if (!path) throw new Error(`The file of ${title} is not in the campaign folder any more`);
  return { path, kind, campaign: campaign.folder };
}
