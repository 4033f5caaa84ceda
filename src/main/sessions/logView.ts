import type { Campaign } from '@main/campaign';
import type { SessionLogView } from '@shared/sessions/sessionLog';
import { type LogRow, logView } from './logLines';
import { runningView, sessionView } from './sessionLogs';

export const logViewOperations = {
  /** That log with its lines, else the open one, else the latest. */
  sessionLog(this: Campaign, sessionId: string | null): SessionLogView {
    const sessions = this.rows('session', "status = 'active' ORDER BY number DESC");
    const open = this.openSession();
    const shown = sessions.find(({ id }) => id === sessionId) ?? open ?? sessions[0];
    const lineCounts = countLines(this);
    return {
      session: shown
        ? {
            ...sessionView(shown),
            title: shown.title,
            paused: shown.paused,
            dmNotes: shown.dm_notes,
          }
        : null,
      sessions: sessions.map((session) => ({
        id: session.id,
        number: session.number,
        title: session.title,
        running: session.ended_at === null,
        startedAt: session.started_at,
        prepNumber: session.prep_number,
        lines: lineCounts.get(session.id) ?? 0,
      })),
      lines: shown ? linesOf(this, shown.id) : [],
      running: open && runningView(open),
      next: (sessions[0]?.number ?? 0) + 1,
    };
  },
};

/** How many lines each log has, without those put away. */
function countLines({ db }: Campaign): Map<string, number> {
  const counts = db
    .prepare<[], [string, number]>(
      "SELECT session_id, count(*) FROM log_entry WHERE status = 'active' GROUP BY session_id",
    )
    .raw()
    .all();
  return new Map(counts);
}

function linesOf(campaign: Campaign, sessionId: string): SessionLogView['lines'] {
  const names = campaign.db
    .prepare<[string], [string, string]>(
      `SELECT id, name FROM entity
       WHERE id IN (SELECT entity_id FROM log_entry WHERE session_id = ?)`,
    )
    .raw()
    .all(sessionId);
  const nameOf = new Map(names);
  return campaign.logRows(sessionId).map((row: LogRow) => ({
    ...logView(row, (cardId) => nameOf.get(cardId) ?? null),
    encounterId: row.encounter_id,
    removed: row.status === 'defunct',
    mine: row.kind === 'note',
  }));
}
