import { randomUUID } from 'node:crypto';
import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';
import type { RowStatus } from '@shared/basics/schemas';
import type { PrepPatch } from '@shared/sessions/prep';

type PrepRow = TableRows['session_prep'];

/** Prep sheets are numbered by the session they are for, apart from the logs of what was played. */
interface SessionNumbers {
  /** The sheet that the open log plays. */
  openNumber: number | null;
  /** The first number after the last sheet. */
  nextNumber: number;
  /** The sheet to show: the one being played, else the last. */
  currentNumber: number;
}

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
    const openNumber = open && (open.prep_number ?? open.number);
    const [last] = this.rows('session_prep', "status = 'active' ORDER BY number DESC LIMIT 1");
    return {
      openNumber,
      nextNumber: (last?.number ?? 0) + 1,
      currentNumber: openNumber ?? last?.number ?? 1,
    };
  },

  /** Answers the id of the session's sheet; one that is there already stays as it is. */
  createPrep(this: Campaign, number: number): string {
    const there = sheetFor(this, number);
    if (there) return there.id;
    const id = randomUUID();
    this.log.run(`Started the prep sheet for session ${number}`, (write) => {
      write.insert('session_prep', { id, number });
    });
    return id;
  },

  /** Copies a sheet to the next free number, with nothing ticked; answers that number. */
  savePrepAs(this: Campaign, id: string): number {
    const sheet = this.prepRow(id);
    const { nextNumber } = this.sessionNumbers();
    const label = `Saved the session ${sheet.number} sheet as session ${nextNumber}`;
    this.log.run(label, (write) => {
      const copyId = randomUUID();
      write.insert('session_prep', {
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
    const there = patch.number && sheetFor(this, patch.number);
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
      for (const log of patch.number ? logsOf(this, id, number) : []) {
        write.update('session', log.id, { prep_number: patch.number });
      }
    });
  },

  /** The real day on which a session is played; its sheet is started if need be. */
  setSessionDate(this: Campaign, number: number, date: string | null): void {
    this.log.run(`Set the date of session ${number}`, (write) => {
      write.update('session_prep', this.createPrep(number), { play_date: date });
    });
  },

  setPrepStatus(this: Campaign, id: string, status: RowStatus): void {
    const { number } = this.prepRow(id);
    const there = sheetFor(this, number);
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

/** The log that plays a sheet now, and those in which scenes of it were played. */
const logsOf = (campaign: Campaign, id: string, number: number) =>
  campaign.rows(
    'session',
    `coalesce(prep_number, number) = ? AND (ended_at IS NULL OR id IN
       (SELECT played_session_id FROM prep_item WHERE prep_id = ?))`,
    number,
    id,
  );

function sheetFor(campaign: Campaign, number: number): PrepRow | undefined {
  return campaign.rows('session_prep', "status = 'active' AND number = ?", number)[0];
}
