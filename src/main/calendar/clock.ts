import type { Campaign } from '@main/campaign';
import type { Writer } from '@main/store/writer';
import { LAST_MINUTE } from '@shared/basics/schemas';
import { shortened } from '@shared/basics/shortened';
import { formatClock, MINUTES_PER_HOUR, spanText } from '@shared/calendar/clock';
import { type CalEvent, eventsStarted } from '@shared/calendar/events';

export const clockOperations = {
  setClock(this: Campaign, minutes: number): void {
    const next = Math.max(0, Math.round(minutes));
    this.calendar(); // The label shows the date.
    clockTo(this, next, `Set the clock to ${formatClock(next)}`);
  },

  /** Moves the clock on or back, never before Day 1; answers the new campaign minute. */
  shiftClock(this: Campaign, minutes: number): number {
    const now = this.clockMin();
    const next = Math.max(0, Math.min(now + Math.round(minutes), LAST_MINUTE));
    const hours = Math.round((Math.abs(next - now) / MINUTES_PER_HOUR) * 100) / 100;
    clockTo(this, next, `Moved the clock ${next < now ? 'back' : 'forward'} ${hours} h`);
    return next;
  },

  /**
   * Sets the clock within another action's step, such as a rest, once that has logged the time itself.
   * What began meanwhile stands after it in the session log.
   */
  putClock(this: Campaign, write: Writer, clockMin: number): void {
    const previous = this.clockMin();
    storeClock(this, write, clockMin);
    // A log that is started right after a rest begins with the rest.
    if (this.openSession()) logStarted(this, write, previous, clockMin);
  },
};

/** Of a century of market days, the session log is told of the last ones. */
const MOST_LOGGED_EVENTS = 20;

/** A move of the clock by hand: one step, with the time that passed and what began in the session log. */
function clockTo(campaign: Campaign, next: number, label: string): void {
  const now = campaign.clockMin();
  if (next === now) return;
  // What passes on the road is told by the line on the trip.
  const from = next > now ? Math.min(next, campaign.tripToldUntil() ?? now) : now;
  const text =
    next > now
      ? `Time passed: ${spanText(next - from)}`
      : `Clock moved back ${spanText(now - next)}`;
  campaign.log.run(label, (write) => {
    if (from !== next) campaign.logLine(write, { kind: 'time', text, atMin: from });
    storeClock(campaign, write, next);
    logStarted(campaign, write, now, next);
  });
}

function storeClock(campaign: Campaign, write: Writer, clockMin: number): void {
  campaign.setSetting('clock_min', clockMin, 'Set the clock');
  campaign.markArrivals(write, clockMin);
}

/** Tells the session log of the events that the clock has passed. */
function logStarted(campaign: Campaign, write: Writer, previous: number, now: number): void {
  const started = eventsStarted(
    campaign.calendar(),
    campaign.calendarEvents(),
    previous,
    now,
    MOST_LOGGED_EVENTS,
  );
  for (const { event, startMin } of started) {
    campaign.logLine(write, { kind: 'event', text: loggedText(event), atMin: startMin });
  }
}

/** What the session log says when an event begins. */
export function loggedText({ title, notes }: CalEvent): string {
  const text = notes.trim().replace(/\s+/g, ' ');
  return text ? `${title}: ${shortened(text, 1_000)}` : title;
}
