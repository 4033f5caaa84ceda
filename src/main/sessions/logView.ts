import type { Campaign } from '@main/campaign';
import {
  LOG_PAGE,
  type LogLineView,
  type LogPageView,
  type SessionLogView,
} from '@shared/sessions/sessionLog';
import { LOG_ORDER } from './logOrder';
import { sessionView } from './sessionLogs';

const LOG_VIEW = Symbol('log');
const PLACES_IN_LOG = Symbol('places in log');

export const logViewOperations = {
  /** That log, else the open one, else the latest. */
  sessionLog(this: Campaign, sessionId: string | null): SessionLogView {
    return this.whileUnchanged([LOG_VIEW, sessionId ?? ''], () => viewLog(this, sessionId));
  },

  /** The lines of a log from that place on; `withRemoved` counts those put away as well. */
  logPage(this: Campaign, sessionId: string, from: number, withRemoved: boolean): LogPageView {
    const places = placesOf(this, sessionId).filter(({ removed }) => withRemoved || !removed);
    const before = places.slice(0, from).findLast(({ removed }) => !removed);
    const read = lineReader(this);
    return {
      lines: places.slice(from, from + LOG_PAGE).map(({ rowid }) => read(rowid)),
      beforeMin: before?.atMin ?? null,
    };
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
          allLines: placesOf(campaign, shown.id).length,
        }
      : null,
    sessions: sessions.map((session) => ({
      id: session.id,
      number: session.number,
      title: session.title,
      running: session.ended_at === null,
      startedAt: session.started_at,
      prepNumber: campaign.sheetOf(session)?.number ?? null,
      lines: lineCounts.get(session.id) ?? 0,
    })),
    running: campaign.runningSession(),
    scenes: open && scenesOf(campaign, open.prep_id),
    next: (sessions[0]?.number ?? 0) + 1,
  };
}

function scenesOf({ db }: Campaign, sheetId: string | null): SessionLogView['scenes'] {
  const scenes = db
    .prepare<[string | null], { played: number; all: number }>(
      `SELECT coalesce(sum(done), 0) AS played, count(*) AS "all" FROM prep_item
       WHERE kind = 'scene' AND status = 'active' AND prep_id =
         (SELECT id FROM session_prep WHERE status = 'active' AND id = ?)`,
    )
    .get(sheetId)!;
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

interface Place {
  rowid: number;
  atMin: number;
  removed: number;
}

/** Where the lines of a log stand, in their order. */
const placesOf = (campaign: Campaign, sessionId: string): readonly Place[] =>
  campaign.whileUnchanged([PLACES_IN_LOG, sessionId], () =>
    campaign.db
      .prepare<[string], Place>(
        `SELECT rowid, at_min AS atMin, status = 'defunct' AS removed FROM log_entry
         WHERE session_id = ? ORDER BY ${LOG_ORDER}`,
      )
      .all(sessionId),
  );

function lineReader({ db }: Campaign): (rowid: number) => LogLineView {
  const line = db.prepare<
    [number],
    Omit<LogLineView, 'removed' | 'mine'> & { removed: number; mine: number }
  >(
    `SELECT id, at_min AS atMin, kind, text, entity_id AS entityId,
       (SELECT name FROM entity WHERE entity.id = entity_id) AS entityName,
       minutes_taken AS minutesTaken, encounter_id AS encounterId,
       status = 'defunct' AS removed, kind = 'note' AS mine
     FROM log_entry WHERE rowid = ?`,
  );
  return (rowid) => {
    const { removed, mine, ...rest } = line.get(rowid)!;
    return { ...rest, removed: removed === 1, mine: mine === 1 };
  };
}
