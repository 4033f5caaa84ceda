import { databaseBefore } from '@tests/migration';
import { expect, test } from 'vitest';
import { decodeRecord, encodeRecord, recordOf } from '../stepRecord';
import type { RowChange } from '../writer';

test('an evening keeps the sheet it played, and its undo steps can still be gone back over', () => {
  const { db, migrate } = databaseBefore(3);
  db.exec(`INSERT INTO session_prep (id, number, status)
    VALUES ('old', 4, 'defunct'), ('four', 4, 'active'), ('five', 5, 'active'), ('gone', 6, 'defunct');
    INSERT INTO session (id, number, started_at, start_min, prep_number)
    VALUES ('chosen', 1, '2027', 0, 4), ('own', 5, '2027', 0, NULL),
      ('removed', 2, '2027', 0, 6), ('none', 9, '2027', 0, NULL)`);
  const steps: Omit<RowChange, 'table' | 'id'>[] = [
    { after: { id: 'own', number: 5, prep_number: null } },
    { before: { prep_number: 4 }, after: { prep_number: null } },
  ];
  for (const [seq, change] of steps.entries()) {
    const payload = encodeRecord(recordOf([{ table: 'session', id: 'own', ...change }]));
    db.prepare(
      "INSERT INTO command (seq, id, at, label, payload) VALUES (?, ?, '2027', '', ?)",
    ).run(seq, seq, payload);
    db.prepare("INSERT INTO command_row VALUES (?, 'session', 'own', 'update')").run(seq);
  }

  migrate();
  expect(db.prepare('SELECT id, prep_id FROM session').raw().all()).toEqual([
    ['chosen', 'four'],
    ['own', 'five'],
    ['removed', 'gone'],
    ['none', null],
  ]);
  const records = db.prepare<[], string | Buffer>('SELECT payload FROM command').pluck().all();
  expect(records.map(decodeRecord)).toEqual([
    recordOf([{ table: 'session', id: 'own', after: { id: 'own', number: 5 } }]),
    { groups: [], texts: [] },
  ]);
});
