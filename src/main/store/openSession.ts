import type { Campaign } from '@main/campaign';
import type { RunningSession } from '@shared/sessions/sessionLog';
import type { TableRows } from './tables';

type SessionRow = TableRows['session'];
type PrepRow = TableRows['session_prep'];

/** The evening being played: whatever happens writes its line into its log (see `logLine`). */
export const openSessionOperations = {
  /** The log of the session being played, also while it is paused. */
  openSession(this: Campaign): SessionRow | null {
    const open = "status = 'active' AND ended_at IS NULL ORDER BY number LIMIT 1";
    return this.rows('session', open)[0] ?? null;
  },

  /** The open log, unless it is paused. */
  recording(this: Campaign): SessionRow | null {
    const session = this.openSession();
    return session?.paused ? null : session;
  },

  /** The prep sheet that is played on an evening, unless it is in History. */
  sheetOf(this: Campaign, { prep_id }: Pick<SessionRow, 'prep_id'>): PrepRow | null {
    const sheet = prep_id ? this.row('session_prep', prep_id) : null;
    return sheet?.status === 'active' ? sheet : null;
  },

  /** The open log as windows show it. */
  runningSession(this: Campaign): RunningSession | null {
    const session = this.openSession();
    if (!session) return null;
    const { id, number, paused, started_at: startedAt } = session;
    const prepNumber = this.sheetOf(session)?.number ?? null;
    return { id, number, paused, prepNumber, startedAt, playingSince: playingSince(this, session) };
  },
};

/** A log that ended last week and goes on tonight tells it by its own lines. */
function playingSince({ db }: Campaign, { id, started_at }: SessionRow): string {
  const lines = db
    .prepare<[string], { text: string; created_at: string }>(
      "SELECT text, created_at FROM log_entry WHERE session_id = ? AND kind = 'session' ORDER BY created_at, rowid",
    )
    .all(id);
  let sinceMs = Date.parse(started_at);
  let endedMs: number | null = null;
  for (const { text, created_at } of lines) {
    const atMs = Date.parse(created_at);
    if (endedMs !== null) sinceMs += atMs - endedMs;
    endedMs = text.endsWith(' ended') ? atMs : null;
  }
  return new Date(sinceMs).toISOString();
}
