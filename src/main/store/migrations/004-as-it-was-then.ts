import { dayOfMinutes } from '@shared/calendar/clock';
import { absOf, dateOfDay, withoutFestivals } from '@shared/calendar/dates';
import { CalendarDef } from '@shared/calendar/definition';
import type { Database } from 'better-sqlite3';

/** What was played keeps what was true then, whatever the game master changes later. */
export function migrate(db: Database): void {
  db.exec(`
    ALTER TABLE log_entry ADD COLUMN source TEXT;
    ALTER TABLE story_trigger ADD COLUMN acts TEXT;
    ALTER TABLE review_decision ADD COLUMN outcome_id TEXT REFERENCES act_outcome ON DELETE SET NULL;
    CREATE INDEX review_decision_outcome ON review_decision (outcome_id);
    ALTER TABLE knowledge ADD COLUMN place TEXT;
    UPDATE knowledge SET place = (
      SELECT json_extract(attributes, '$.location') FROM entity WHERE entity.id = entity_id
    ) WHERE field = 'location';
    UPDATE review_decision SET outcome_id = (
      SELECT chosen_outcome_id FROM act WHERE item_key = 'act:' || act.id
    ) WHERE decision = 'approved';
  `);
  keepWeekday(db);
}

/** Festivals between months counted as days of the week where weeks run on. Today stays what it is. */
function keepWeekday(db: Database): void {
  const setting = (key: string): unknown => {
    const value = db.prepare('SELECT value FROM campaign_settings WHERE key = ?').pluck().get(key);
    return JSON.parse(String(value ?? null));
  };
  const { data: def } = CalendarDef.safeParse(setting('calendar'));
  if (!def || def.weeksRestart) return;
  const today = dateOfDay(def, dayOfMinutes(Number(setting('clock_min'))));
  const festivals = absOf(def, today) - absOf(withoutFestivals(def), today);
  const week = def.weekdays.length;
  const weekdayOffset = (((def.weekdayOffset + festivals) % week) + week) % week;
  db.prepare("UPDATE campaign_settings SET value = ? WHERE key = 'calendar'").run(
    JSON.stringify({ ...def, weekdayOffset }),
  );
}
