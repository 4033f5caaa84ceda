import type { Campaign } from '@main/campaign';
import { MINUTES_PER_DAY } from '@shared/calendar/clock';
import { absOf, formatDate } from '@shared/calendar/dates';
import { CalendarDef } from '@shared/calendar/definition';
import { CalEvent, EventMinute } from '@shared/calendar/events';
import { shiftFestivals } from '@shared/calendar/festivals';
import type { StartMove } from '@shared/calendar/requests';

export const moveStartOperations = {
  /**
   * Gives Day 1 another date. Everything is dated in minutes since Day 1 and moves along, so only what
   * is to keep its date is written anew.
   */
  moveCampaignStart(this: Campaign, { start, keepActs, keepEvents, festivals }: StartMove): void {
    const def = this.calendar();
    const days = absOf(def, start) - absOf(def, def.start);
    if (days === 0) return;
    const keepDate = (minutes: number, title: string) => {
      const moved = minutes - days * MINUTES_PER_DAY;
      if (EventMinute.safeParse(moved).success) return moved;
      throw new Error(`“${title}” can’t keep its date: it would be too far from the new Day 1`);
    };

    // All of it is worked out first: what can't be moved leaves everything as it was.
    const months = festivals ? shiftFestivals(def, days) : def.months;
    const read = CalendarDef.safeParse({ ...def, start, months });
    if (!read.success) throw new Error('The calendar has no room for its festivals there');
    const kept = new Set(keepEvents);
    const events = this.calendarEvents().map((event) => {
      if (!kept.has(event.id)) return event;
      const end = event.end === null ? null : keepDate(event.end, event.title);
      return CalEvent.parse({ ...event, start: keepDate(event.start, event.title), end });
    });
    const acts = keepActs.flatMap((id) => {
      const act = this.row('act', id);
      if (!act) return [];
      const times = {
        start_min: keepDate(act.start_min, act.title),
        end_min: keepDate(act.end_min, act.title),
      };
      return [{ id, times }];
    });

    this.log.run(`Moved the campaign to start on ${formatDate(def, start)}`, (write) => {
      this.setSettings(
        { calendar: read.data, calendar_events: kept.size > 0 ? events : undefined },
        'Moved Day 1',
      );
      for (const { id, times } of acts) write.update('act', id, times);
    });
    this.calendar();
  },
};
