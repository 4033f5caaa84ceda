import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';
import { isWithin, type NoteDocView, type NotesScreenView } from '@shared/notes/noteDocs';

const ACTIVE_NOTES = Symbol('active notes');
const NOTE_FILES_FOUND = Symbol('note files found');
const NOTES_IN_PLAY = Symbol('notes in play');
const LISTED_NOTES = Symbol('listed notes');
const NOTES_TO_SHOW = Symbol('notes to show');
const NOTES_BY_CHANGE = Symbol('notes by change');

type NoteRow = TableRows['note_doc'];

export const notesScreenOperations = {
  /** The notes that aren't in History and whose file is there, as they were added. */
  notesInPlay(this: Campaign): readonly NoteRow[] {
    const inPlay = activeNotes(this).filter(({ file }) => isThere(this, file));
    return this.madeOfEach(NOTES_IN_PLAY, inPlay, (note) => note);
  },

  /** These, and those whose newest file is gone: an earlier version of them can be brought back. */
  listedNotes(this: Campaign): readonly NoteRow[] {
    const listed = activeNotes(this).filter(({ file, versions }) =>
      [{ file }, ...versions].some((version) => isThere(this, version.file)),
    );
    return this.madeOfEach(LISTED_NOTES, listed, (note) => note);
  },

  notesScreen(this: Campaign): NotesScreenView {
    const metas = this.noteMetas();
    const docs = this.madeOfEach(NOTES_TO_SHOW, this.listedNotes(), toView, [metas]);
    return {
      docs: this.madeOf(NOTES_BY_CHANGE, [docs, metas], () =>
        docs
          .map((doc) => ({ ...doc, meta: metas[doc.id] ?? {} }))
          .sort((a, b) => (a.updatedAt < b.updatedAt ? 1 : -1)),
      ),
      starred: this.starredNotes(),
      folders: this.allNoteFolders(),
      folderLinks: this.folderLinks(),
      order: this.noteOrder(),
    };
  },

  /** The notes that came from files with one of these names. */
  noteDocsNamed(this: Campaign, names: string[]) {
    const wanted = new Set(names.map((name) => name.toLowerCase()));
    return this.notesInPlay()
      .filter(({ original_name: name }) => wanted.has(name.toLowerCase()))
      .map(({ id, title, original_name: originalName }) => ({ id, title, originalName }));
  },

  folderOfCard(this: Campaign, cardId: string): string {
    const links = Object.entries(this.folderLinks());
    return links.find(([, card]) => card === cardId)?.[0] ?? '';
  },

  /** The notes that are about a card, by themselves or by their folder. */
  notesLinkedTo(this: Campaign, cardId: string): string[] {
    const metas = this.noteMetas();
    const folders = Object.entries(this.folderLinks()).flatMap(([folder, card]) =>
      card === cardId ? [folder] : [],
    );
    return this.notesInPlay()
      .filter(
        ({ id, folder }) =>
          metas[id]?.card === cardId || folders.some((linked) => isWithin(folder, linked)),
      )
      .map(({ id }) => id);
  },

  /** The prep sheets that are kept as this note. */
  prepsOfNote(this: Campaign, id: string): { number: number; title: string }[] {
    return this.rows(
      'session_prep',
      "status = 'active' AND note_doc_id = ? ORDER BY number",
      id,
    ).map(({ number, title }) => ({ number, title }));
  },
};

const activeNotes = (campaign: Campaign): readonly NoteRow[] =>
  campaign.madeOfEach(ACTIVE_NOTES, campaign.allRows('note_doc'), (note) =>
    note.status === 'active' ? note : null,
  );

/** A missing file is looked for again each time: a folder can be away for a while, or still arriving. */
function isThere(campaign: Campaign, file: string): boolean {
  const found = campaign.madeOf(NOTE_FILES_FOUND, [], () => new Set<string>());
  if (!found.has(file) && campaign.assetFile(file)) found.add(file);
  return found.has(file);
}

const toView = (note: NoteRow): Omit<NoteDocView, 'meta'> => ({
  id: note.id,
  title: note.title,
  kind: note.kind,
  originalName: note.original_name,
  createdAt: note.created_at,
  updatedAt: note.updated_at,
  versions: note.versions,
  folder: note.folder,
});
