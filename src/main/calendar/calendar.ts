import type { Campaign } from '@main/campaign';
import { useCalendar } from '@shared/calendar/dates';
import type { CalendarDef } from '@shared/calendar/definition';
import type { CalendarView } from '@shared/calendar/requests';
import { campaignCalendar } from './campaignCalendar';

export const calendarDefOperations = {
  /** The campaign's calendar. Clock texts of the core show its dates from now on. */
  calendar(this: Campaign): CalendarDef {
    const stored = this.db
      .prepare("SELECT value FROM campaign_settings WHERE key IN ('calendar', 'moon_offset_days')")
      .pluck()
      .all()
      .join();
    let read = lastRead.get(this);
    if (read?.stored !== stored) {
      const def = campaignCalendar(this.setting('calendar'), this.setting('moon_offset_days'));
      read = { stored, def };
      lastRead.set(this, read);
    }
    useCalendar(read.def);
    return read.def;
  },

  calendarView(this: Campaign): CalendarView {
    return { def: this.calendar() };
  },

  setCalendar(this: Campaign, def: CalendarDef, label = 'Changed the calendar'): void {
    this.setSetting('calendar', def, label);
    this.calendar();
  },
};

/** Every refresh of every window asks for the calendar, which seldom changes. */
const lastRead = new WeakMap<Campaign, { stored: string; def: CalendarDef }>();
