import type { Campaign } from '@main/campaign';
import { useCalendar } from '@shared/calendar/dates';
import type { CalendarDef } from '@shared/calendar/definition';
import type { CalendarView } from '@shared/calendar/requests';
import { WeatherDays } from '@shared/calendar/weather';
import { campaignCalendar } from './campaignCalendar';

export const calendarDefOperations = {
  /** The campaign's calendar. Clock texts of the core show its dates from now on. */
  calendar(this: Campaign): CalendarDef {
    const def = this.whileUnchanged('calendar', () =>
      campaignCalendar(this.setting('calendar'), this.setting('moon_offset_days')),
    );
    useCalendar(def);
    return def;
  },

  calendarView(this: Campaign): CalendarView {
    const def = this.calendar();
    return this.whileUnchanged('calendar view', () => {
      const weather = WeatherDays.safeParse(this.setting('weather_days'));
      return { def, weather: weather.data ?? {} };
    });
  },

  setCalendar(this: Campaign, def: CalendarDef, label = 'Changed the calendar'): void {
    this.setSetting('calendar', def, label);
    this.calendar();
  },
};
