import { absOf, dateOfDay, weekdayOf } from '@shared/calendar/dates';
import type { CalendarDef } from '@shared/calendar/definition';
import { presetCalendar } from '@shared/calendar/presets';
import { databaseBefore } from '@tests/migration';
import { expect, test } from 'vitest';

test('what the party knew of a place, and what a review decided, are kept from now on', () => {
  const { db, migrate } = databaseBefore(4);
  db.exec(`
    INSERT INTO entity (id, type, name, attributes, created_at) VALUES
      ('jory', 'NPC', 'Jory', '{"location":"Vessary"}', '2027'), ('mira', 'NPC', 'Mira', '{}', '2027');
    INSERT INTO knowledge (id, entity_id, field, known_from_min) VALUES
      ('a', 'jory', 'location', 0), ('b', 'jory', 'name', 0), ('c', 'mira', 'location', 0);
    INSERT INTO storyline (id, title) VALUES ('tide', 'Tide');
    INSERT INTO act (id, storyline_id, title, start_min, end_min) VALUES
      ('bells', 'tide', 'Bells', 0, 60);
    INSERT INTO act_outcome (id, act_id, label, sort) VALUES ('rung', 'bells', 'Rung', 0);
    UPDATE act SET chosen_outcome_id = 'rung';
    INSERT INTO session (id, number, started_at, start_min) VALUES ('one', 1, '2027', 0);
    INSERT INTO review_decision (id, session_id, item_key, decision, created_at) VALUES
      ('d', 'one', 'act:bells', 'approved', '2027'), ('e', 'one', 'know:jory', 'approved', '2027')`);
  migrate();
  expect(db.prepare('SELECT place FROM knowledge ORDER BY id').pluck().all()).toEqual([
    'Vessary',
    null,
    null,
  ]);
  expect(db.prepare('SELECT outcome_id FROM review_decision ORDER BY id').pluck().all()).toEqual([
    'rung',
    null,
  ]);
});

test('today keeps its weekday, though festivals between months are outside the weeks now', () => {
  const { db, migrate } = databaseBefore(4);
  const [january, ...others] = presetCalendar('gregorian')!.months;
  const months = [{ ...january!, festivals: [{ name: 'Feast', day: 40, length: 1 }] }, ...others];
  const def = { ...presetCalendar('gregorian')!, months };
  const put = db.prepare('INSERT INTO campaign_settings (key, value) VALUES (?, ?)');
  put.run('calendar', JSON.stringify(def));
  put.run('clock_min', String(50 * 1440));
  migrate();
  const read = db.prepare<[], string>("SELECT value FROM campaign_settings WHERE key = 'calendar'");
  const stored = JSON.parse(read.pluck().get()!) as CalendarDef;
  const today = dateOfDay(def, 50);
  expect(weekdayOf(stored, today)).toBe((absOf(def, today) + def.weekdayOffset) % 7);
});
