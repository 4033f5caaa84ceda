import type { Campaign } from '@main/campaign';
import type { LogLineView, SessionLogView } from '@shared/sessions/sessionLog';
import { LOG_ORDER } from './logOrder';
import { runningView, sessionView } from './sessionLogs';

export const logViewOperations = {
  /** That log with its lines, else the open one, else the latest. */
  sessionLog(this: Campaign, sessionId: string | null): SessionLogView {
    return this.whileUnchanged(`log ${sessionId}`, () => viewLog(this, sessionId));
  },
};

function viewLog(campaign: Campaign, sessionId: string | null): SessionLogView {
  const sessions = campaign.rows('session', "status = 'active' ORDER BY number DESC");
  const open = campaign.openSession();
  const shown = sessions.find(({ id }) => id === sessionId) ?? open ?? sessions[0];
  const lineCounts = countLines(campaign);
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
    lines: shown ? linesOf(campaign, shown.id) : [],
    running: open && runningView(open),
    scenes: open && scenesOf(campaign),
    next: (sessions[0]?.number ?? 0) + 1,
  };
}

function scenesOf(campaign: Campaign): SessionLogView['scenes'] {
  const { db } = campaign;
  const scenes = db
    .prepare<[number | null], { played: number; all: number }>(
      `SELECT coalesce(sum(done), 0) AS played, count(*) AS "all" FROM prep_item
       WHERE kind = 'scene' AND status = 'active' AND prep_id =
         (SELECT id FROM session_prep WHERE status = 'active' AND number = ?)`,
    )
    .get(campaign.sessionNumbers().openNumber)!;
  return scenes.all > 0 ? scenes : null;
}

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

/** A log can have thousands of lines, and is read again after every change: straight as it shows them. */
function linesOf({ db }: Campaign, sessionId: string): LogLineView[] {
  const lines = db
    .prepare<[string], Omit<LogLineView, 'removed' | 'mine'> & { removed: number; mine: number }>(
      `SELECT id, at_min AS atMin, kind, text, entity_id AS entityId,
         (SELECT name FROM entity WHERE entity.id = entity_id) AS entityName, minutes_taken AS minutesTaken, encounter_id AS encounterId,
         status = 'defunct' AS removed, kind = 'note' AS mine
       FROM log_entry
       WHERE session_id = ? ORDER BY ${LOG_ORDER}`,
    )
    .all(sessionId);
  return lines.map((line) => ({ ...line, removed: line.removed === 1, mine: line.mine === 1 }));
}
