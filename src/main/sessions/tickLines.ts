import type { Campaign } from '@main/campaign';
import { logSource } from '@main/store/logSources';
import type { Writer } from '@main/store/writer';
import type { LogLineInput } from '@shared/sessions/sessionLog';
import { dropPendingOf } from './pendingLine';

/*
 * A tick and its line come and go together, as long as the evening is recorded. The logs of other
 * evenings stay as they are, and so does a line that the game master has put into other words.
 */
export const tickLineOperations = {
  /** Has the session log tell of a tick; answers the log in which it stands, then or already. */
  logTick(this: Campaign, write: Writer, tick: string, line: LogLineInput): string | null {
    const source = logSource.tick.of(tick);
    const session = this.recording();
    // Who removed the line from tonight's log doesn't want it there.
    const isTold = `source = ? AND (session_id = ? OR status = 'active' AND session_id IN
      (SELECT id FROM session WHERE status = 'active'))`;
    const [told] = this.rows('log_entry', isTold, source, session?.id ?? null);
    if (told) return told.session_id;
    return this.logLine(write, { ...line, source }) && session!.id;
  },

  /** It was no tick after all. */
  takeTickBack(this: Campaign, write: Writer, tick: string): void {
    const source = logSource.tick.of(tick);
    dropPendingOf(this, source);
    const session = this.openSession();
    const isOfTick = 'source = ? AND session_id = ?';
    const lines = session ? this.rows('log_entry', isOfTick, source, session.id) : [];
    for (const { id } of lines) write.remove('log_entry', id);
  },
};
