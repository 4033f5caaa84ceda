import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';
import type { LogText, WrittenLogs } from '@shared/notes/libraryRequests';
import { headingsOf, type NoteHeading } from '@shared/notes/noteLines';
import { textToBlocks } from '@shared/notes/plainText';
import { type SearchedText, searchedText } from './searchedText';

const LOGS_AS_NOTES = Symbol('logs as notes');
const NOTES_BETWEEN_SESSIONS = Symbol('notes between sessions');

type SessionRow = TableRows['session'];

interface WrittenLog {
  /** Null between sessions. */
  id: string | null;
  title: string;
  /** What happened. */
  recap: string;
  headings: NoteHeading[];
  searched: SearchedText;
}

/** The DM notes of the evenings and those between, as notes among the others. */
export const logNoteOperations = {
  writtenLogs(this: Campaign): WrittenLogs {
    const running = this.openSession()?.id;
    return {
      wordsBetween: readBetween(this).words,
      sessions: logsOf(this).map(({ log, sheet, words }) => ({
        id: log.id,
        number: log.number,
        title: nameOf(log, sheet),
        playDate: sheet?.play_date ?? log.started_at.slice(0, 10),
        isRunning: log.id === running,
        words,
      })),
    };
  },

  logText(this: Campaign, id: string | null): LogText {
    const log = id === null ? null : this.sessionRow(id);
    const { text, blocks } = this.dmNotes(log);
    return { text, blocks, recap: log?.recap ?? '' };
  },

  /** Those between sessions, then the latest evening first. */
  logTexts(this: Campaign): WrittenLog[] {
    return [
      { id: null, title: 'DM notes between sessions', recap: '', ...readBetween(this) },
      ...logsOf(this).map(({ log, sheet, headings, searched }) => ({
        id: log.id,
        title: [`Session ${log.number}`, nameOf(log, sheet)].filter(Boolean).join(' · '),
        recap: log.recap.trim(),
        headings,
        searched,
      })),
    ];
  },

  /** By the id of its log, "between" for those between sessions. */
  logOutlines(this: Campaign): Record<string, NoteHeading[]> {
    return Object.fromEntries(
      this.logTexts().map(({ id, headings }) => [id ?? 'between', headings]),
    );
  },
};

/** The latest first, each with its prep sheet. */
function logsOf(campaign: Campaign) {
  const logs = campaign.madeOfEach(LOGS_AS_NOTES, campaign.allRows('session'), (log) =>
    log.status === 'active' ? { log, ...readNotes(log.dm_notes, log.recap) } : null,
  );
  return logs
    .map((read) => ({ ...read, sheet: campaign.sheetOf(read.log) }))
    .sort((a, b) => b.log.number - a.log.number);
}

function readBetween(campaign: Campaign) {
  const { text } = campaign.dmNotes(null);
  return campaign.madeOf(NOTES_BETWEEN_SESSIONS, [text], () => readNotes(text));
}

function readNotes(text: string, recap = '') {
  const blocks = textToBlocks(text);
  // What happened stands above the notes, under no heading of theirs.
  const told = recap.split('\n').map((text) => ({ kind: 'p' as const, runs: [{ text }] }));
  return {
    words: text.match(/\S+/g)?.length ?? 0,
    headings: headingsOf(blocks),
    searched: searchedText([...told, ...blocks]),
  };
}

const nameOf = (log: SessionRow, sheet: TableRows['session_prep'] | null): string =>
  sheet?.title.trim() || log.title.trim();
