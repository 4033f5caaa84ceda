import { extname, join } from 'node:path';
import type { Campaign } from '@main/campaign';
import { type Job, unseenJob } from '@main/jobs/job';
import type { TableRows } from '@main/store/tables';
import type { Block } from '@shared/notes/blocks';
import { BOOKS_FOLDER, isWithin } from '@shared/notes/noteDocs';
import { noteKind } from '@shared/notes/noteFiles';
import type { NoteHeading } from '@shared/notes/noteLines';
import { ASSETS_DIR } from '@shared/store/assets';
import type { FileToRead, ReadNote } from './files/readNotes';

const NOTE_FILES = Symbol('note files');

type NoteRow = TableRows['note_doc'];

/** So many blocks are kept of the notes read last: a few long books, or every note of a campaign. */
const MOST_KEPT = 60_000;

/**
 * What stored notes say. They are read in a thread of their own, once: a stored file never changes. What is
 * kept goes with its campaign.
 */
class NoteTexts {
  /** The one read last stands last. */
  readonly #texts = new Map<string, Block[]>();
  readonly #headings = new Map<string, NoteHeading[]>();
  readonly #reading = new Map<string, Promise<ReadNote>>();
  #outlines: Promise<void> = Promise.resolve();
  #manyTexts: Promise<unknown> = Promise.resolve();

  has = (path: string): boolean => this.#texts.has(path);

  async text(file: FileToRead, job: Job): Promise<Block[]> {
    const kept = this.#texts.get(file.path);
    if (kept) {
      this.#keep(file.path, kept);
      return kept;
    }
    const reading = this.#reading.get(file.path) ?? this.#read(file, job);
    this.#reading.set(file.path, reading);
    const { blocks, failure } = await reading.finally(() => this.#reading.delete(file.path));
    if (!blocks) throw new Error(failure ?? 'This note could not be read');
    return blocks;
  }

  /** Of many, in one go. Those that can't be read say nothing. */
  texts(files: readonly FileToRead[]): Promise<Block[][]> {
    // Several windows ask for the same at once: the first has them read.
    const texts = this.#manyTexts.then(() => this.#readTexts(files));
    this.#manyTexts = texts.catch(() => {});
    return texts;
  }

  async #readTexts(files: readonly FileToRead[]): Promise<Block[][]> {
    const said = new Map(files.map(({ path }) => [path, this.#texts.get(path)]));
    const unread = files.filter(({ path }) => !said.get(path));
    if (unread.length > 0) {
      await unseenJob().worker('notes:read', { files: unread, withText: true }, (note) => {
        this.#headings.set(note.path, note.headings);
        if (!note.blocks) return;
        said.set(note.path, note.blocks);
        this.#keep(note.path, note.blocks);
      });
    }
    return files.map(({ path }) => said.get(path) ?? []);
  }

  /** Those that can't be read have none. */
  async headings(files: readonly FileToRead[]): Promise<NoteHeading[][]> {
    // Several windows ask for the same at once: the first has them read.
    this.#outlines = this.#outlines.catch(() => {}).then(() => this.#readHeadings(files));
    await this.#outlines;
    return files.map(({ path }) => this.#headings.get(path) ?? []);
  }

  async #readHeadings(files: readonly FileToRead[]): Promise<void> {
    const unread = files.filter(({ path }) => !this.#headings.has(path));
    if (unread.length === 0) return;
    await unseenJob().worker('notes:read', { files: unread, withText: false }, (note) =>
      this.#headings.set(note.path, note.headings),
    );
  }

  async #read(file: FileToRead, job: Job): Promise<ReadNote> {
    let read: ReadNote | undefined;
    await job.worker('notes:read', { files: [file], withText: true }, (note) => {
      read = note;
    });
    if (read!.blocks) this.#keep(file.path, read!.blocks);
    this.#headings.set(file.path, read!.headings);
    return read!;
  }

  #keep(path: string, blocks: Block[]): void {
    this.#texts.delete(path);
    this.#texts.set(path, blocks);
    let kept = 0;
    for (const [old, { length }] of [...this.#texts].reverse()) {
      kept += length;
      if (kept > MOST_KEPT && old !== path) this.#texts.delete(old);
    }
  }
}

const texts = new WeakMap<Campaign, NoteTexts>();

function textsOf(campaign: Campaign): NoteTexts {
  const known = texts.get(campaign) ?? new NoteTexts();
  texts.set(campaign, known);
  return known;
}

export const noteReadingOperations = {
  /** What a note says now. Only to be read: others get the same. */
  noteText(this: Campaign, id: string, job = unseenJob()): Promise<Block[]> {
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

  /** As `noteText`, for whoever compares with what was there: nothing, where that can't be read. */
  noteTextOrNone(this: Campaign, id: string): Promise<Block[]> {
    return this.noteText(id).catch(() => []);
  },

  /** What these notes say, each with its text. */
  async textsOfNotes(
    this: Campaign,
    notes: readonly NoteRow[],
  ): Promise<{ note: NoteRow; blocks: Block[] }[]> {
    const texts = await textsOf(this).texts(notes.map((note) => fileOf(this, note)));
    return notes.map((note, at) => ({ note, blocks: texts[at]! }));
  },

  /** The headings of every note and log, by its id. Rule books have none there: reading them takes minutes. */
  async noteOutline(this: Campaign): Promise<Record<string, NoteHeading[]>> {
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
    return { ...ofNotes, ...this.logOutlines() };
  },
};

function fileOf(campaign: Campaign, { title, file, kind }: NoteRow): FileToRead {
  const path = campaign.assetFile(file);
  if (!path) throw new Error(`The file of ${title} is not in the campaign folder any more`);
  return { path, kind, campaign: campaign.folder };
}
