import type { Database } from 'better-sqlite3';
import { decodeRecord, encodeRecord, withoutColumn } from '../stepRecord';

/** An evening knows the sheet it plays itself, not by a number that either of them may lose. */
export function migrate(db: Database): void {
  db.exec(`
    ALTER TABLE session ADD COLUMN prep_id TEXT REFERENCES session_prep ON DELETE SET NULL;
    UPDATE session SET prep_id = (
      SELECT id FROM session_prep WHERE number = coalesce(prep_number, session.number)
      ORDER BY status = 'defunct' LIMIT 1
    );
    ALTER TABLE session DROP COLUMN prep_number;
    CREATE INDEX session_prep_sheet ON session (prep_id);
  `);
  const steps = db
    .prepare<[], { seq: number; payload: string | Buffer }>(
      `SELECT DISTINCT seq, payload FROM command JOIN command_row USING (seq)
       WHERE table_name = 'session' AND state != 'discarded'`,
    )
    .all();
  const store = db.prepare('UPDATE command SET payload = ? WHERE seq = ?');
  for (const { seq, payload } of steps) {
    const record = decodeRecord(payload);
    if (record) store.run(encodeRecord(withoutColumn(record, 'session', 'prep_number')), seq);
  }
}
