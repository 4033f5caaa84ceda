import { randomUUID } from 'node:crypto';
import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';
import type { Writer } from '@main/store/writer';
import type { RowStatus } from '@shared/basics/schemas';
import type { LogPatch, NewLogLine } from '@shared/sessions/logRequests';
import type { LogLineInput, LogView } from '@shared/sessions/sessionLog';
import { LOG_ORDER, posAfter, TOLD_ORDER } from './logOrder';
import { keepPending } from './pendingLine';

export type LogRow = TableRows['log_entry'];

export const logLineOperations = {
  /**
   * Writes what an action did into the running session log, as part of that action's own step, and
   * answers the line's id. While the log is paused nothing is written. With no log open, the line is
   * kept for a log started right afterwards.
   */
  logLine(this: Campaign, write: Writer, line: LogLineInput): string | null {
    const session = this.openSession();
    if (!session) keepPending(this, line);
    if (!session || session.paused) return null;
    return this.insertLogLine(write, session.id, line);
  },

  /** Adds a line at the end of a log, recording or not, within the caller's step. */
  insertLogLine(this: Campaign, write: Writer, sessionId: string, line: LogLineInput): string {
    const last = this.db
      .prepare('SELECT max(coalesce(pos, 0)) FROM log_entry WHERE session_id = ?')
      .pluck()
      .get(sessionId) as number | null;
    return insertAt(this, write, sessionId, line, last === null ? 0 : last + 1);
  },

  /** A line that the DM writes into the open log. Time it took moves the clock on. */
  addLog(this: Campaign, { kind, text, entityId, minutesTaken = 0 }: NewLogLine): LogView {
    const session = this.openSession();
    if (!session) throw new Error('Start a session first');
    const id = this.log.run(`Logged ${LOGGED_WORDS[kind] ?? kind}`, (write) => {
      const line = { kind, text, entityId, minutesTaken, atMin: this.clockMin() };
      const lineId = this.insertLogLine(write, session.id, line);
      if (minutesTaken > 0) this.putClock(write, line.atMin + minutesTaken);
      return lineId;
    });
    return logView(logRow(this, id), (cardId) => this.row('entity', cardId)?.name ?? null);
  },

  /** A note of the DM after that line of a log, at its top, or for `null` after its last line. */
  addLogNote(this: Campaign, sessionId: string, after: string | null, text: string): string {
    const label = `Added a note to session ${this.sessionRow(sessionId).number}`;
    if (after === null) {
      const atMin = lastMinuteOf(this, sessionId);
      return this.log.run(label, (write) =>
        this.insertLogLine(write, sessionId, { kind: 'note', text: text.trim(), atMin }),
      );
    }
    const lines = placesIn(this, sessionId);
    const before = after === 'top' ? null : after;
    return this.log.run(label, (write) => {
      const pos = makeRoom(write, lines, before);
      const neighbour = before ? lines.find(({ id }) => id === before) : lines[0];
      const atMin = neighbour?.at_min ?? this.clockMin();
      return insertAt(this, write, sessionId, { kind: 'note', text: text.trim(), atMin }, pos);
    });
  },

  /** Puts a line right after another one of its log, or at the top. */
  moveLogLine(this: Campaign, id: string, after: string | null): void {
    const line = logRow(this, id);
    if (after === id) return;
    const others = placesIn(this, line.session_id).filter((other) => other.id !== id);
    this.log.run('Moved a line in the session log', (write) => {
      write.update('log_entry', id, { pos: makeRoom(write, others, after) });
    });
  },

  updateLog(this: Campaign, id: string, { text, kind, atMin, entityId }: LogPatch): void {
    logRow(this, id);
    if (entityId) this.entityRow(entityId);
    this.log.run('Edited a log entry', (write) => {
      // Words of the game master stay, whatever becomes of what the line told.
      const source = text === undefined ? undefined : null;
      write.update('log_entry', id, { text, kind, at_min: atMin, entity_id: entityId, source });
    });
  },

  setLogStatus(this: Campaign, id: string, status: RowStatus): void {
    logRow(this, id);
    const label = status === 'defunct' ? 'Removed a log entry' : 'Restored a log entry';
    this.log.run(label, (write) => {
      write.update('log_entry', id, { status });
    });
  },

  /** What a log tells, in the order in which it happened in the game. */
  toldLines(this: Campaign, sessionId: string): LogRow[] {
    return this.rows(
      'log_entry',
      `session_id = ? AND status = 'active' ORDER BY ${TOLD_ORDER}`,
      sessionId,
    );
  },

  /** Every line of a log, put away or not, in its order. */
  logRows(this: Campaign, sessionId: string): LogRow[] {
    return this.rows('log_entry', `session_id = ? ORDER BY ${LOG_ORDER}`, sessionId);
  },
};

export function logView(row: LogRow, nameOf: (cardId: string) => string | null): LogView {
  return {
    id: row.id,
    atMin: row.at_min,
    kind: row.kind,
    text: row.text,
    entityId: row.entity_id,
    entityName: row.entity_id && nameOf(row.entity_id),
    minutesTaken: row.minutes_taken,
  };
}

/** What was logged, where the kind's own word says too little. */
const LOGGED_WORDS: Partial<Record<LogRow['kind'], string>> = {
  note: 'a note',
  meeting: 'a meeting',
  fight: 'a fight',
  quest: 'a delivered quest',
};

function insertAt(
  campaign: Campaign,
  write: Writer,
  sessionId: string,
  line: LogLineInput,
  pos: number,
): string {
  const id = line.id ?? randomUUID();
  // A kept line may be about a card that was deleted meanwhile.
  const cardOf = (cardId?: string | null) =>
    cardId && write.get('entity', cardId) ? cardId : null;
  write.insert('log_entry', {
    id,
    session_id: sessionId,
    at_min: line.atMin ?? campaign.clockMin(),
    kind: line.kind,
    text: line.text,
    entity_id: cardOf(line.entityId),
    encounter_id: cardOf(line.encounterId),
    minutes_taken: line.minutesTaken ?? 0,
    created_at: new Date().toISOString(),
    pos,
    source: line.source,
  });
  return id;
}

/** The place after a line, with the lines moved apart when they stand too close. */
function makeRoom(write: Writer, lines: Place[], after: string | null): number {
  const { pos, renumber } = posAfter(lines, after);
  if (renumber) {
    lines.forEach((line, index) => {
      write.update('log_entry', line.id, { pos: index });
    });
  }
  return pos;
}

type Place = Pick<LogRow, 'id' | 'pos' | 'at_min'>;

/** Where the lines of a log stand, in their order. */
const placesIn = ({ db }: Campaign, sessionId: string): Place[] =>
  db
    .prepare<[string], Place>(
      `SELECT id, pos, at_min FROM log_entry WHERE session_id = ? ORDER BY ${LOG_ORDER}`,
    )
    .all(sessionId);

/** When the last line of a log happened. */
const lastMinuteOf = ({ db }: Campaign, sessionId: string): number | undefined =>
  db
    .prepare<[string], number>(
      `SELECT at_min FROM log_entry WHERE session_id = ?
       ORDER BY coalesce(pos, at_min) DESC, created_at DESC LIMIT 1`,
    )
    .pluck()
    .get(sessionId);

function logRow(campaign: Campaign, id: string): LogRow {
  return campaign.existingRow('log_entry', id, 'log entry');
}
