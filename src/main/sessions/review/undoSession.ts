import type { Campaign } from '@main/campaign';
import type { Step } from '@main/store/steps';
import type { TakenBack, UndoneWithSession } from '@shared/sessions/review';

/** So many later changes are looked through for a session that was taken back. */
const LOOKED_THROUGH = 200;

export const undoSessionOperations = {
  /** What goes besides the session itself, when it is undone. */
  undoneWithSession(this: Campaign, sessionId: string): UndoneWithSession {
    const start = startOf(this, sessionId);
    const steps = this.log.since(start);
    const isPlayed = playedSteps(this, sessionId);
    const others = steps.filter((step) => !step.undone && !isPlayed(step));
    return {
      newestId: steps[0]!.id,
      sessions: sessionsSince(this, start).filter(({ id }) => id !== sessionId),
      changes: others.map(({ label }) => label),
    };
  },

  /**
   * Takes the campaign back to before the session started, as one step: whatever is changed afterwards, one
   * press brings all of it back. `newestId`: the newest change that whoever undoes it was told of.
   */
  undoSession(this: Campaign, sessionId: string, newestId: string): TakenBack {
    this.log.refuseNewer(newestId);
    const { number } = this.sessionRow(sessionId);
    const { changes } = this.undoneWithSession(sessionId);
    const since = changes.length > 0 ? ' and all since' : '';
    const from = startOf(this, sessionId);
    this.log.reverse(`Took back session ${number}${since}`, { from, as: 'taken back' });
    return this.takenBack()!;
  },

  /** The session that was taken back last, unless another has begun since. */
  takenBack(this: Campaign): TakenBack | null {
    const steps = this.log.recent(LOOKED_THROUGH).filter(({ undone }) => !undone);
    const at = steps.findIndex(({ tookBack }) => tookBack);
    const step = steps[at];
    if (!step || sessionsSince(this, step.seq).length > 0) return null;
    const changes = steps.slice(0, at).map(({ label }) => label);
    return { stepId: step.id, label: step.label, changes };
  },
};

/** The number of the step that began it. */
function startOf({ db }: Campaign, sessionId: string): number {
  const start = db
    .prepare<[string], number | null>(
      `SELECT min(seq) FROM command_row JOIN command USING (seq)
       WHERE row_id = ? AND table_name = 'session' AND change = 'insert' AND state = 'done'`,
    )
    .pluck()
    .get(sessionId);
  if (!start) throw new Error('The start of this session is no longer in the change log');
  return start;
}

/** The sessions that began after a step and are there. */
const sessionsSince = ({ db }: Campaign, seq: number): { id: string; number: number }[] =>
  db
    .prepare<[number], { id: string; number: number }>(
      `SELECT id, number FROM session WHERE status = 'active' AND ? < (
         SELECT min(seq) FROM command_row JOIN command USING (seq)
         WHERE row_id = session.id AND table_name = 'session' AND change = 'insert' AND state = 'done'
       ) ORDER BY number`,
    )
    .all(seq);

/** Whether a step was done while the session was being played: it may have ended, and gone on later. */
function playedSteps({ db }: Campaign, sessionId: string): (step: Step) => boolean {
  const turns = db
    .prepare<[string], { seq: number; text: string }>(
      `SELECT min(seq) AS seq, text FROM log_entry
       JOIN command_row ON row_id = log_entry.id AND change = 'insert' JOIN command USING (seq)
       WHERE session_id = ? AND kind = 'session' AND state = 'done'
       GROUP BY log_entry.id ORDER BY seq`,
    )
    .all(sessionId);
  return ({ seq }) => {
    const last = turns.findLast((turn) => turn.seq <= seq);
    return last !== undefined && (last.seq === seq || !last.text.endsWith(' ended'));
  };
}
