import type { Campaign } from '@main/campaign';
import type { Writer } from '@main/store/writer';
import { LAST_MINUTE } from '@shared/basics/schemas';
import { formatClock, MINUTES_PER_HOUR } from '@shared/calendar/clock';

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
    this.logEventsPassed(write, previous, clockMin);
  },
};

/** A move of the clock by hand: one step, with the time that passed and what began in the session log. */
function clockTo(campaign: Campaign, next: number, label: string): void {
  const now = campaign.clockMin();
  if (next === now) return;
  // What passes on the road is told by the line on the trip.
  const toldUntil = Math.max(now, campaign.tripToldUntil() ?? now);
  campaign.log.run(label, (write) => {
    if (next < now) campaign.takeTimeBack(write, next);
    else campaign.logTimePassed(write, toldUntil, next);
    storeClock(campaign, write, next);
    campaign.logEventsPassed(write, now, next);
  });
}

function storeClock(campaign: Campaign, write: Writer, clockMin: number): void {
  campaign.setSetting('clock_min', clockMin, 'Set the clock');
  campaign.markArrivals(write, clockMin);
}
