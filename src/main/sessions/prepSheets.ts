import { randomUUID } from 'node:crypto';
import type { Campaign } from '@main/campaign';
import type { NewRows, TableRows } from '@main/store/tables';
import type { Writer } from '@main/store/writer';
import type { RowStatus } from '@shared/basics/schemas';
import type { PrepPatch, PrepSheets } from '@shared/sessions/prep';

type PrepRow = TableRows['session_prep'];
type SessionRow = TableRows['session'];

/** Prep sheets are numbered by the session they are for. */
type SessionNumbers = Pick<PrepSheets, 'openNumber' | 'nextNumber' | 'currentNumber'>;

/** What a line is like on a sheet that is still to be played. */
export const UNPLAYED = {
  done: false,
  done_at_min: null,
  played_session_id: null,
  archived: false,
} as const;

export const prepSheetOperations = {
  sessionNumbers(this: Campaign): SessionNumbers {
    const open = this.openSession();
    const played = open && this.sheetOf(open);
    const nextNumber = open && !played ? numberFor(this, open) : firstFreeNumber(this);
    const currentNumber = this.sheetNow()?.number ?? nextNumber;
    return { openNumber: played?.number ?? null, nextNumber, currentNumber };
  },

  /** The sheet to show: the one that is played, between two evenings the next one's, else the last. */
  sheetNow(this: Campaign): PrepRow | null {
    const open = this.openSession();
    return open ? this.sheetOf(open) : (this.nextSheet() ?? sheetsOf(this).at(-1) ?? null);
  },

  /** The sheet that an evening begun now plays: the first after those that were played, else the last. */
  nextSheet(this: Campaign): PrepRow | null {
    const sheets = sheetsOf(this);
    const played = new Set(this.rows('session', "status = 'active'").map(({ prep_id }) => prep_id));
    const last = sheets.findLastIndex(({ id }) => played.has(id));
    return (last < 0 ? sheets.at(-1) : sheets[last + 1]) ?? null;
  },

  /** Answers the id of the session's sheet; one that is there already stays as it is. */
  createPrep(this: Campaign, number: number): string {
    const there = this.sheetNumbered(number);
    if (there) return there.id;
    const id = randomUUID();
    this.log.run(`Started the prep sheet for session ${number}`, (write) => {
      insertSheet(this, write, { id, number });
    });
    return id;
  },

  sheetNumbered(this: Campaign, number: number): PrepRow | undefined {
    return this.rows('session_prep', "status = 'active' AND number = ?", number)[0];
  },

  /** Copies a sheet to the next free number, with nothing ticked; answers that number. */
  savePrepAs(this: Campaign, id: string): number {
    const sheet = this.prepRow(id);
    const { nextNumber } = this.sessionNumbers();
    const label = `Saved the session ${sheet.number} sheet as session ${nextNumber}`;
    this.log.run(label, (write) => {
      const copyId = randomUUID();
      insertSheet(this, write, {
        ...sheet,
        id: copyId,
        number: nextNumber,
        note_doc_id: null,
        play_date: null,
      });
      for (const line of this.rows('prep_item', "prep_id = ? AND status = 'active'", id)) {
        write.insert('prep_item', { ...line, ...UNPLAYED, id: randomUUID(), prep_id: copyId });
      }
      const folders = this.itemFolders('session');
      const folder = folders.of[id];
      if (folder) {
        const of = { ...folders.of, [copyId]: folder };
        this.setItemFolders('session', { ...folders, of }, label);
      }
    });
    return nextNumber;
  },

  updatePrep(this: Campaign, id: string, patch: PrepPatch): void {
    const { number } = this.prepRow(id);
    const there = patch.number && this.sheetNumbered(patch.number);
    if (there && there.id !== id) {
      throw new Error(`Session ${patch.number} already has a prep sheet`);
    }
    this.log.run(`Edited the prep sheet for session ${number}`, (write) => {
      write.update('session_prep', id, {
        number: patch.number,
        title: patch.title,
        premise: patch.premise,
        pacing_minutes: patch.pacingMinutes,
        backup_names: patch.backupNames,
        notes: patch.notes,
        want_next: patch.wantNext,
        links: patch.links,
        play_date: patch.playDate,
      });
    });
  },

  /** The real day on which a session is played; its sheet is started if need be. */
  setSessionDate(this: Campaign, sessionId: string, date: string | null): void {
    const session = this.sessionRow(sessionId);
    this.log.run(`Set the date of session ${session.number}`, (write) => {
      const sheetId = this.sheetOf(session)?.id ?? this.createPrep(numberFor(this, session));
      write.update('session', sessionId, { prep_id: sheetId });
      write.update('session_prep', sheetId, { play_date: date });
    });
  },

  setPrepStatus(this: Campaign, id: string, status: RowStatus): void {
    const { number } = this.prepRow(id);
    const there = this.sheetNumbered(number);
    if (status === 'active' && there && there.id !== id) {
      throw new Error(`Session ${number} already has a prep sheet; change its number first`);
    }
    const label =
      status === 'defunct'
        ? `Moved the prep sheet for session ${number} to History`
        : `Restored the prep sheet for session ${number}`;
    this.log.run(label, (write) => {
      write.update('session_prep', id, { status });
    });
  },
};

const sheetsOf = (campaign: Campaign): PrepRow[] =>
  campaign.rows('session_prep', "status = 'active' ORDER BY number");

/** The number of the next evening that has neither a sheet nor a log. */
function firstFreeNumber(campaign: Campaign): number {
  const numbers = [...sheetsOf(campaign), ...campaign.rows('session', "status = 'active'")];
  return Math.max(0, ...numbers.map(({ number }) => number)) + 1;
}

/** The number for the sheet of an evening that is played without one. */
const numberFor = (campaign: Campaign, { number }: SessionRow): number =>
  campaign.sheetNumbered(number) ? firstFreeNumber(campaign) : number;

/** Who makes the sheet of an evening that was begun without one makes it for that evening. */
function insertSheet(campaign: Campaign, write: Writer, sheet: NewRows['session_prep']): void {
  const isItsSheet = (log: SessionRow) =>
    !campaign.sheetOf(log) &&
    sheet.number === (log.ended_at ? log.number : numberFor(campaign, log));
  const evening = campaign.rows('session', "status = 'active'").find(isItsSheet);
  write.insert('session_prep', sheet);
  if (evening) write.update('session', evening.id, { prep_id: sheet.id });
}
