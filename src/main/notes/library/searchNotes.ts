import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';
import { groupBy } from '@shared/basics/groupBy';
import type { NoteHit } from '@shared/notes/libraryRequests';
import { BOOKS_FOLDER, isWithin } from '@shared/notes/noteDocs';
import { snippet } from '@shared/notes/paragraphLinks';
import { withoutMarks } from '@shared/sessions/logMarkup';
import { hitsIn, type SearchedText, searchedText, searchWords } from './searchedText';

type NoteRow = TableRows['note_doc'];

const MOST_HITS = 200;
const LINES_LOGGED = Symbol('lines logged');

/** By its file, which never changes, what a note says. */
const known = new WeakMap<Campaign, Map<string, SearchedText>>();

export const noteSearchOperations = {
  /**
   * Where anything written has these words: the notes between sessions, the evenings with what was logged,
   * then the notes.
   */
  async searchNotes(this: Campaign, query: string): Promise<NoteHit[]> {
    const notes = await this.searchedNotes();
    const words = searchWords(query.replace(/\s+/g, ' '));
    const hits: NoteHit[] = [];
    let lines = 0;
    const look = (from: Pick<NoteHit, 'kind' | 'id' | 'title'>, text: SearchedText | undefined) => {
      if (searchWords(from.title).includes(words)) {
        hits.push({ ...from, heading: -1, headingText: '', text: '' });
      }
      const found = text && lines < MOST_HITS ? hitsIn(text, words, MOST_HITS - lines) : [];
      lines += found.length;
      for (const hit of found) hits.push({ ...from, ...hit });
    };
    const logged = groupBy(
      linesLogged(this).filter(({ text }) => searchWords(text).includes(words)),
      ({ sessionId }) => sessionId,
    );
    for (const { id, title, searched } of this.logTexts()) {
      look({ kind: id ? 'session' : 'between', id: id ?? '', title }, searched);
      for (const { text } of (id && logged.get(id)) || []) {
        if (lines++ >= MOST_HITS) break;
        const from = searchWords(text).indexOf(words);
        const told = snippet(text, from, from + words.length);
        hits.push({ kind: 'log', id: id!, title, heading: -1, headingText: 'Log', text: told });
      }
    }
    for (const { note, text } of notes) look({ kind: 'doc', id: note.id, title: note.title }, text);
    // A PDF of the rules is found page by page, once it has been read.
    for (const { docId, title, page, text } of lines < MOST_HITS ? this.searchBooks(query) : []) {
      if (lines++ === MOST_HITS) break;
      if (this.noteRow(docId).kind !== 'pdf') continue;
      const headingText = `Page ${page}`;
      hits.push({ kind: 'doc', id: docId, title, heading: page - 1, headingText, text });
    }
    return hits;
  },

  /** The notes in play with their texts. Those of a rule book in PDF are never waited for. */
  async searchedNotes(
    this: Campaign,
    isWaitedFor = isQuicklyRead,
  ): Promise<{ note: NoteRow; text?: SearchedText }[]> {
    const notes = this.notesInPlay();
    const texts = known.get(this) ?? new Map<string, SearchedText>();
    known.set(this, texts);
    const unread = notes.filter((note) => !texts.has(note.file) && isWaitedFor(note));
    for (const { note, blocks } of unread.length > 0 ? await this.textsOfNotes(unread) : []) {
      texts.set(note.file, searchedText(blocks));
    }
    const files = new Set(notes.map(({ file }) => file));
    for (const file of texts.keys()) if (!files.has(file)) texts.delete(file);
    return notes.map((note) => ({ note, text: texts.get(note.file) }));
  },
};

const linesLogged = (campaign: Campaign) =>
  campaign.madeOfEach(LINES_LOGGED, campaign.allRows('log_entry'), (line) =>
    line.status === 'active'
      ? { sessionId: line.session_id, text: withoutMarks(line.text).replace(/\s+/g, ' ') }
      : null,
  );

const isQuicklyRead = ({ kind, folder }: NoteRow): boolean =>
  kind !== 'picture' && !(kind === 'pdf' && isWithin(folder, BOOKS_FOLDER));
