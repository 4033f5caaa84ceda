import { randomUUID } from 'node:crypto';
import { mkdir, rm } from 'node:fs/promises';
import { basename, dirname, extname, join, parse } from 'node:path';
import { replaceFile } from '@main/basics/replaceFile';
import type { Campaign } from '@main/campaign';
import { copyToAssets } from '@main/pictures/pictureFiles';
import { refuseLinkOut } from '@main/store/linksOut';
import type { TableRows } from '@main/store/tables';
import type { RowStatus } from '@shared/basics/schemas';
import { BOOKS_FOLDER, type NoteVersion } from '@shared/notes/noteDocs';
import { noteKind } from '@shared/notes/noteFiles';
import { storedExt } from '@shared/pictures/pictureFiles';
import { ASSETS_DIR } from '@shared/store/assets';
import { scanBeside } from './files/scans/scanTexts';

type NoteRow = TableRows['note_doc'];

/** Under the assets. */
const NOTES = 'notes';
const MOST_VERSIONS = 50;

export interface NewVersion {
  /** When the version before was saved. */
  replaced: string;
  /** Cards made of changed sections whose old words were not in them any more. */
  notFollowing: string[];
}

/** What is to be among the notes. */
type NoteSource = { file: string } | { bytes: Uint8Array; ext: string };

/** Every version of a note is a file that never changes: a save only points the note at another one. */
export const noteDocOperations = {
  /** Puts a file among the notes and answers its path under the assets. No note has it yet. */
  async storeNoteFile(this: Campaign, from: NoteSource): Promise<string> {
    const extension = 'file' in from ? extname(from.file) : from.ext;
    const asset = `${NOTES}/${randomUUID()}${storedExt(extension)}`;
    if ('file' in from) await copyToAssets(this.folder, from.file, asset);
    else {
      refuseLinkOut(this.folder, join(ASSETS_DIR, asset));
      const path = join(this.folder, ASSETS_DIR, asset);
      await mkdir(dirname(path), { recursive: true });
      await replaceFile(path, from.bytes, 'the note');
    }
    return asset;
  },

  /**
   * Stores these, and then `use` makes notes of them by their paths under the assets. Where anything of that
   * fails, as on a full disk, none of the files stays.
   */
  async useNoteFiles<T>(
    this: Campaign,
    sources: Iterable<NoteSource>,
    use: (files: string[]) => T | Promise<T>,
  ): Promise<T> {
    const files: string[] = [];
    try {
      for (const source of sources) files.push(await this.storeNoteFile(source));
      return await use(files);
    } catch (failure) {
      const paths = files.flatMap((file) => this.assetFile(file) ?? []);
      await Promise.allSettled(paths.map((path) => rm(path)));
      throw failure;
    }
  },

  /** Keeps a copy of a file as a new note, or as the new version of one; answers the note's id. */
  async addNoteDoc(
    this: Campaign,
    source: string,
    { replaceId, folder = '' }: { replaceId?: string; folder?: string } = {},
  ): Promise<string> {
    return this.useNoteFiles([{ file: source }], async ([file]) => {
      if (!replaceId) return this.insertNoteFrom(source, file!, folder);
      await this.setNoteFile(replaceId, file!, 'Replaced the note');
      return replaceId;
    });
  },

  /** A note from a file that is stored already. */
  insertNoteFrom(this: Campaign, source: string, file: string, folder: string): string {
    const name = basename(source);
    const what = folder === BOOKS_FOLDER ? 'rule book' : 'notes file';
    const note = { title: parse(source).name, file, original_name: name, folder };
    return insertNote(this, `Kept the ${what} ${name}`, note);
  },

  /** A new Word note; answers its id. */
  async createNoteDoc(
    this: Campaign,
    title: string,
    bytes: Uint8Array,
    { folder = '', card }: { folder?: string; card?: string } = {},
  ): Promise<string> {
    const label = `New note ${title}`;
    const named = { title, original_name: `${title}.docx`, folder };
    return this.useNoteFiles([{ bytes, ext: '.docx' }], ([file]) =>
      this.log.run(label, () => {
        const id = insertNote(this, label, { ...named, file: file! });
        if (card) this.setNoteMeta(id, { card });
        return id;
      }),
    );
  },

  async saveNoteVersion(
    this: Campaign,
    id: string,
    bytes: Uint8Array,
    label = 'Saved the note',
    also?: () => void,
  ): Promise<NewVersion> {
    this.noteRow(id);
    return this.useNoteFiles([{ bytes, ext: '.docx' }], ([file]) =>
      this.setNoteFile(id, file!, label, also),
    );
  },

  /** Changes places with the current version, so none is lost. Without a file, the newest one that is there. */
  async restoreNoteVersion(this: Campaign, id: string, file?: string): Promise<NewVersion> {
    const version = this.noteRow(id).versions.find((version) =>
      file ? version.file === file : this.assetFile(version.file),
    );
    if (!version || !this.assetFile(version.file)) throw new Error('That version is gone');
    return this.setNoteFile(id, version.file, 'Brought back an earlier version of');
  },

  /**
   * Makes a stored file the note's current version. The cards of its sections follow in the same step, and
   * what `also` changes belongs to it.
   */
  async setNoteFile(
    this: Campaign,
    id: string,
    file: string,
    label: string,
    also?: () => void,
  ): Promise<NewVersion> {
    const follow = await this.sectionsToFollow(id, file);
    const note = this.noteRow(id); // it may have another version by now
    const versions = note.versions.filter((version) => version.file !== file);
    return this.log.run(`${label} ${note.title}`, (write) => {
      write.update('note_doc', id, newVersion({ ...note, versions }, file));
      also?.();
      return { replaced: note.updated_at, notFollowing: follow() };
    });
  },

  renameNoteDoc(this: Campaign, id: string, title: string): void {
    const { title: old } = this.noteRow(id);
    this.log.run(`Renamed note ${old} to ${title}`, (write) => {
      write.update('note_doc', id, { title });
    });
  },

  setNoteDocStatus(this: Campaign, id: string, status: RowStatus): void {
    const { title } = this.noteRow(id);
    const label =
      status === 'defunct' ? `Moved note ${title} to History` : `Restored note ${title}`;
    this.log.run(label, (write) => {
      write.update('note_doc', id, { status });
    });
  },

  async duplicateNoteDoc(this: Campaign, id: string): Promise<string> {
    return this.useNoteFiles([{ file: this.noteFile(id) }], ([file]) => {
      const { title, original_name, folder } = this.noteRow(id);
      return insertNote(this, `Copied the note ${title}`, {
        title: `${title} (copy)`,
        file: file!,
        original_name,
        folder,
      });
    });
  },

  /** Makes one Word note of several, whose text is in `bytes`; answers its id. */
  async combineNoteDocs(
    this: Campaign,
    title: string,
    bytes: Uint8Array,
    ids: readonly string[],
    removeOriginals: boolean,
  ): Promise<string> {
    const notes = ids.map((id) => this.noteRow(id));
    const label = `Combined ${notes.length} notes into ${title}`;
    const named = { title, original_name: `${title}.docx`, folder: notes[0]?.folder ?? '' };
    return this.useNoteFiles([{ bytes, ext: '.docx' }], ([file]) =>
      this.log.run(label, (write) => {
        if (removeOriginals) {
          for (const id of ids) write.update('note_doc', id, { status: 'defunct' });
        }
        return insertNote(this, label, { ...named, file: file! });
      }),
    );
  },

  /** The full paths of all versions of a note in History with what lies beside them, the current one last. */
  filesToForget(this: Campaign, id: string): string[] {
    const { status, file, versions } = this.noteRow(id);
    if (status !== 'defunct') throw new Error('Move the note to History first');
    const files = [...versions.map((version) => version.file), file];
    return files
      .flatMap((stored) => [scanBeside(stored), stored])
      .flatMap((stored) => this.assetFile(stored) ?? []);
  },

  /** Takes a note out of History for good: no undo brings it back. */
  forgetNoteDoc(this: Campaign, id: string): void {
    this.log.unrecorded(
      () => this.db.prepare('DELETE FROM note_doc WHERE id = ?').run(id),
      [{ table: 'note_doc', id }],
    );
  },

  /** The full path of a note's current file. */
  noteFile(this: Campaign, id: string): string {
    const { title, file } = this.noteRow(id);
    const path = this.assetFile(file);
    if (!path) throw new Error(`The file of ${title} is not in the campaign folder any more`);
    return path;
  },
};

/** What changes in a note that gets another current file. */
function newVersion(note: NoteRow, file: string): Partial<NoteRow> {
  const last: NoteVersion = { file: note.file, at: note.updated_at };
  return {
    file,
    kind: noteKind(extname(file)),
    updated_at: new Date().toISOString(),
    versions: [last, ...note.versions].slice(0, MOST_VERSIONS),
  };
}

function insertNote(
  campaign: Campaign,
  label: string,
  note: Pick<NoteRow, 'title' | 'file' | 'original_name' | 'folder'>,
): string {
  const id = randomUUID();
  const now = new Date().toISOString();
  campaign.log.run(label, (write) => {
    const kind = noteKind(extname(note.file));
    write.insert('note_doc', { ...note, id, kind, created_at: now, updated_at: now });
  });
  return id;
}
