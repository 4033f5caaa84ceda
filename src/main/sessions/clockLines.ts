import type { Campaign } from '@main/campaign';
import { IS_DEED, IS_OF_CLOCK, logSource } from '@main/store/logSources';
import type { TableRows } from '@main/store/tables';
import type { Writer } from '@main/store/writer';
import { shortened } from '@shared/basics/shortened';
import { spanText } from '@shared/calendar/clock';
import { type CalEvent, eventsStarted } from '@shared/calendar/events';
import { dropPendingOf, keptLine } from './pendingLine';

type SessionRow = TableRows['session'];

/** Of a century of market days, the session log is told of the last ones. */
const MOST_LOGGED_EVENTS = 20;

/**
 * The lines that the clock itself writes into the session log. They tell of the time from the start of
 * the session to now, however often the clock went back and forth.
 */
export const clockLineOperations = {
  /** Time passed by hand. Moves that follow each other are one line. */
  logTimePassed(this: Campaign, write: Writer, fromMin: number, toMin: number): void {
    const session = this.openSession();
    const from = Math.max(fromMin, session?.start_min ?? 0);
    if (session?.paused || from >= toMin) return;
    const before = session ? lastLine(this, session) : keptLine(this);
    const goesOn =
      before?.source === logSource.clock && before.atMin + before.minutesTaken === from;
    const atMin = goesOn ? before.atMin : from;
    const passed = passedUntil(atMin, toMin);
    if (goesOn && before.id) write.update('log_entry', before.id, passed);
    else {
      const { text, minutes_taken: minutesTaken } = passed;
      this.logLine(write, { kind: 'time', text, atMin, minutesTaken, source: logSource.clock });
    }
  },

  /** The clock has passed events of the calendar. */
  logEventsPassed(this: Campaign, write: Writer, fromMin: number, toMin: number): void {
    const session = this.openSession();
    // A log that is started right after a rest begins with the rest.
    if (!session) return;
    const from = Math.max(fromMin, session.start_min);
    const [def, events] = [this.calendar(), this.calendarEvents()];
    for (const started of eventsStarted(def, events, from, toMin, MOST_LOGGED_EVENTS)) {
      const { event, startMin: atMin } = started;
      const source = logSource.event.of(event.id);
      this.logLine(write, { kind: 'event', text: loggedText(event), atMin, source });
    }
  },

  /** The clock goes back. What it told of the time after that goes with it. */
  takeTimeBack(this: Campaign, write: Writer, toMin: number): void {
    const session = this.openSession();
    if (!session) {
      dropPendingOf(this, logSource.clock);
      return;
    }
    const isOfClock = `session_id = ? AND (${IS_OF_CLOCK} OR ${logSource.event.isIt})`;
    for (const line of this.rows('log_entry', isOfClock, session.id)) {
      const { id, source, at_min, minutes_taken } = line;
      const isOver = source === logSource.clock ? at_min >= toMin : at_min > toMin;
      if (isOver) write.remove('log_entry', id);
      else if (at_min + minutes_taken > toMin) {
        write.update('log_entry', id, passedUntil(at_min, toMin));
      }
    }
    if (toMin < session.start_min) beginAt(this, write, session, toMin);
  },

  /** The calendar's event that a line tells of. */
  eventOf(
    this: Campaign,
    { source, text }: Pick<TableRows['log_entry'], 'source' | 'text'>,
  ): CalEvent | undefined {
    const events = this.calendarEvents();
    // Older lines know only its words.
    return (
      events.find(({ id }) => id === logSource.event.idIn(source)) ??
      events.find((event) => loggedText(event) === text)
    );
  },
};

const passedUntil = (atMin: number, toMin: number) => ({
  text: `Time passed: ${spanText(toMin - atMin)}`,
  minutes_taken: toMin - atMin,
});

/** What was logged last, without what merely happened meanwhile. */
function lastLine(campaign: Campaign, { id }: SessionRow) {
  const [line] = campaign.rows(
    'log_entry',
    `session_id = ? AND status = 'active' AND (${IS_DEED} OR ${IS_OF_CLOCK})
     ORDER BY coalesce(pos, at_min) DESC, created_at DESC LIMIT 1`,
    id,
  );
  return (
    line && {
      id: line.id,
      source: line.source,
      atMin: line.at_min,
      minutesTaken: line.minutes_taken,
    }
  );
}

/** Who corrects the clock before anything was logged begins the session at that time. */
function beginAt(campaign: Campaign, write: Writer, { id }: SessionRow, start_min: number): void {
  const lines = campaign.logRows(id);
  if (lines.some(({ kind }) => kind !== 'session')) return;
  write.update('session', id, { start_min });
  for (const line of lines) write.update('log_entry', line.id, { at_min: start_min });
}

/** What the session log says when an event begins. */
function loggedText({ title, notes }: CalEvent): string {
  const text = notes.trim().replace(/\s+/g, ' ');
  return text ? `${title}: ${shortened(text, 1_000)}` : title;
}
