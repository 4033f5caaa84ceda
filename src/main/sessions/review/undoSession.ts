import type { Campaign } from '@main/campaign';

export const undoSessionOperations = {
  /** Undoes everything since a session started, its start too; answers how many steps that were. */
  undoSession(this: Campaign, sessionId: string): number {
    const start = this.db
      .prepare<[string], string>(
        `SELECT command.id FROM command_row JOIN command USING (seq)
         WHERE row_id = ? AND table_name = 'session' AND change = 'insert' AND state = 'done'
         ORDER BY seq DESC LIMIT 1`,
      )
      .pluck()
      .get(sessionId);
    const [newest] = this.log.recent(1);
    if (!start || !newest) {
      throw new Error('The start of this session is no longer in the change log');
    }
    return this.log.undoTo(start, newest.id);
  },
};
