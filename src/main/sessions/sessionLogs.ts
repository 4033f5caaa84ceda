import { randomUUID } from 'node:crypto';
import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';
import type { RowStatus } from '@shared/basics/schemas';
import type { SessionPatch } from '@shared/sessions/logRequests';
import type { PendingLine, SessionView } from '@shared/sessions/sessionLog';
import { textBetween } from './dmNotes';

export type SessionRow = TableRows['session'];

interface LogStart {
  /** The line of the action that the log was started for. */
  first?: PendingLine;
  /** The prep sheet the log plays. */
  prepNumber?: number | null;
}

/**
 * The logs of the evenings played. At most one is open; while it records, every action of the DM
 * writes its line into it (see `logLine`).
 */
export const sessionLogOperations = {
  startSession(this: Campaign, { first, prepNumber }: LogStart = {}): SessionView {
    if (this.openSession()) throw new Error('A session is already running. End it first.');
    const id = randomUUID();
    const number = this.nextLogNumber();
    const notes = number === 1 ? textBetween(this).trim() : '';
    this.log.run(`Started session ${number}`, (write) => {
      write.insert('session', {
        id,
        number,
        started_at: new Date().toISOString(),
        start_min: this.clockMin(),
        prep_id: (prepNumber ? this.sheetNumbered(prepNumber) : this.nextSheet())?.id ?? null,
      });
      this.insertLogLine(write, id, { kind: 'session', text: `Session ${number} began` });
      if (notes) {
        for (const text of notes.match(NOTE_SIZED) ?? []) {
          this.insertLogLine(write, id, { kind: 'note', text: text.trim() });
        }
        this.setSetting('dm_notes', '', 'Edited DM notes');
      }
      if (first) this.insertLogLine(write, id, first);
    });
    return sessionView(this.sessionRow(id));
  },

  endSession(this: Campaign, id: string): void {
    const { number } = this.sessionRow(id);
    this.log.run(`Ended session ${number}`, (write) => {
      const ended_at = new Date().toISOString();
      write.update('session', id, { ended_at, end_min: this.clockMin(), paused: false });
      this.insertLogLine(write, id, { kind: 'session', text: `Session ${number} ended` });
    });
  },

  continueSession(this: Campaign, id: string, { first, prepNumber }: LogStart = {}): void {
    const { number, ended_at } = this.sessionRow(id);
    refuseSecondLog(this, id);
    const label = ended_at
      ? `Went on with session ${number}`
      : `Session ${number} plays Session Prep ${prepNumber}`;
    this.log.run(label, (write) => {
      write.update('session', id, {
        ended_at: null,
        end_min: null,
        paused: false,
        prep_id: prepNumber ? this.sheetNumbered(prepNumber)?.id : undefined,
      });
      if (ended_at) {
        this.insertLogLine(write, id, { kind: 'session', text: `Session ${number} went on` });
      }
      if (first) this.insertLogLine(write, id, first);
    });
  },

  pauseSession(this: Campaign, paused: boolean): void {
    const session = this.openSession();
    if (!session) throw new Error('No session is being recorded');
    const verb = paused ? 'Paused' : 'Went on recording';
    this.log.run(`${verb} session ${session.number}`, (write) => {
      write.update('session', session.id, { paused });
    });
  },

  updateSession(this: Campaign, id: string, patch: SessionPatch): void {
    const number = patch.number ?? this.sessionRow(id).number;
    const title = patch.title?.trim();
    if (patch.number) refuseSameNumber(this, id, patch.number);
    this.log.run(editLabel(number, title), (write) => {
      write.update('session', id, {
        number: patch.number,
        scene_text: patch.sceneText,
        recap: patch.recap,
        player_recap: patch.playerRecap,
        title,
      });
    });
  },

  setSessionStatus(this: Campaign, id: string, status: RowStatus): void {
    const { number, ended_at } = this.sessionRow(id);
    // It comes back as it was: open, if it was never ended.
    if (status === 'active' && !ended_at) refuseSecondLog(this, id);
    if (status === 'active') refuseSameNumber(this, id, number);
    const label =
      status === 'defunct' ? `Moved session ${number} to History` : `Restored session ${number}`;
    this.log.run(label, (write) => {
      write.update('session', id, { status });
    });
  },

  latestSession(this: Campaign): SessionRow | null {
    return this.rows('session', "status = 'active' ORDER BY number DESC LIMIT 1")[0] ?? null;
  },

  /** Logs in History keep their numbers. */
  nextLogNumber(this: Campaign): number {
    const highest = this.db.prepare('SELECT max(number) FROM session').pluck().get();
    return ((highest as number | null) ?? 0) + 1;
  },
};

export function sessionView(row: SessionRow): SessionView {
  return {
    id: row.id,
    number: row.number,
    startMin: row.start_min,
    endMin: row.end_min,
    ended: row.ended_at !== null,
    startedAt: row.started_at,
    sceneText: row.scene_text,
    recap: row.recap,
    playerRecap: row.player_recap,
  };
}

/** Parts of a long text that each fit into one note, cut between its lines where that is possible. */
const NOTE_SIZED = /[\s\S]{1,20000}(?=\n|$)|[\s\S]{1,20000}/g;

function refuseSecondLog(campaign: Campaign, id: string): void {
  const open = campaign.openSession();
  if (open && open.id !== id) {
    throw new Error(`Session ${open.number} is still running. End it first.`);
  }
}

function refuseSameNumber(campaign: Campaign, id: string, number: number): void {
  const isThere = "number = ? AND id != ? AND status = 'active'";
  if (campaign.rows('session', isThere, number, id).length === 0) return;
  throw new Error(`There is a session ${number} already; change its number first`);
}

function editLabel(number: number, title: string | undefined): string {
  if (title === undefined) return `Edited session ${number}`;
  return title ? `Named session ${number} ${title}` : `Took the name off session ${number}`;
}
