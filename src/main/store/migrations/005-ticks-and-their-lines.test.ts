import { databaseBefore } from '@tests/migration';
import { expect, test } from 'vitest';

test('lines that ticks wrote are known by them, and an unticked place stays one they never saw', () => {
  const { db, migrate } = databaseBefore(5);
  db.exec(`
    INSERT INTO entity (id, type, name, created_at) VALUES
      ('mira', 'NPC', 'Mira', ''), ('wolves', 'ENCOUNTER', 'Wolves', ''), ('town', 'LOCATION', 'Saltmoor', '');
    INSERT INTO secret (id, kind, text) VALUES ('oil', 'secret', 'The ledger lies ');
    INSERT INTO session_prep (id, number) VALUES ('sheet', 1);
    INSERT INTO prep_item (id, prep_id, kind, sort, title, entity_id) VALUES
      ('scene', 'sheet', 'scene', 1, 'Old', 'wolves'), ('free', 'sheet', 'discovery', 1, 'A key', NULL);
    INSERT INTO session (id, number, started_at, start_min) VALUES ('first', 1, '', 0);
    INSERT INTO log_entry (id, session_id, at_min, kind, text, entity_id, created_at) VALUES
      ('1', 'first', 0, 'meeting', 'Party met Mira', 'mira', ''),
      ('2', 'first', 0, 'meeting', 'Asked them to stay', 'mira', ''),
      ('3', 'first', 0, 'secret', 'Party learned: The ledger lies', NULL, ''),
      ('4', 'first', 0, 'secret', 'Party learned: A key', NULL, ''),
      ('5', 'first', 0, 'scene', 'Scene played: Wolves', NULL, '');
    INSERT INTO map (id, name, image_path) VALUES ('coast', 'The coast', 'coast.png');
    INSERT INTO party_position (id, map_id, x, y, at_min, created_at, location_id) VALUES
      ('then', 'coast', 0, 0, 60, '2027-01', 'town'), ('later', 'coast', 0, 0, 90, '2027-02', 'town');
    INSERT INTO knowledge (id, entity_id, field, known_from_min, status)
    VALUES ('k', 'town', 'met', 80, 'defunct');
  `);
  migrate();
  const sources = db.prepare('SELECT source FROM log_entry ORDER BY id').pluck().all();
  expect(sources).toEqual([
    'tick:met:mira',
    null,
    'tick:secret:oil',
    'tick:line:free',
    'tick:line:scene',
  ]);
  expect(db.prepare('SELECT unlearnt_at FROM knowledge').pluck().get()).toBe('2027-01');
});
