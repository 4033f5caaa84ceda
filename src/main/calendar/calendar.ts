import type { Campaign } from '@main/campaign';
import { IS_DEED } from '@main/store/logSources';
import { dayOfMinutes } from '@shared/calendar/clock';
import { formatDay, useCalendar } from '@shared/calendar/dates';
import type { CalendarDef } from '@shared/calendar/definition';
import { keepPast } from '@shared/calendar/keepPast';
import { type WeatherDays, weatherSpansOn } from '@shared/calendar/weather';
import type { HistoryView } from '@shared/store/history';
import { campaignCalendar } from './campaignCalendar';
import { readSettings } from './storedSettings';

export const calendarDefOperations = {
  /** The campaign's calendar. Clock texts of the core show its dates from now on. */
  calendar(this: Campaign): CalendarDef {
    const def = readSettings(this, ['calendar', 'moon_offset_days'], campaignCalendar);
    useCalendar(def);
    return def;
  },

  /** The days that were played keep their dates and their weather. */
  setCalendar(this: Campaign, def: CalendarDef, label = 'Changed the calendar'): void {
    if (!this.isPlayed()) this.setSetting('calendar', def, label);
    else {
      const before = this.calendar();
      const calendar = keepPast(before, def, dayOfMinutes(this.clockMin()));
      this.setSettings({ calendar, weather_days: keptWeather(this, before, calendar) }, label);
    }
    this.calendar();
  },

  isPlayed(this: Campaign): boolean {
    return this.rows('session', "status = 'active' LIMIT 1").length > 0;
  },

  /** Moves a moon to History, or back. It keeps its place, its cycle and its looks. */
  setMoonRemoved(this: Campaign, index: number, removed: boolean): void {
    const def = this.calendar();
    const moon = def.moons[index];
    if (!moon) throw new Error('That moon is gone');
    const moons = def.moons.with(index, { ...moon, status: removed ? 'defunct' : 'active' });
    const label = removed
      ? `Moved the moon ${moon.name} to History`
      : `Restored the moon ${moon.name}`;
    this.setCalendar({ ...def, moons }, label);
  },

  /** The calendar's events and moons in History. */
  removedCalendar(this: Campaign): Pick<HistoryView, 'removedEvents' | 'removedMoons'> {
    const def = this.calendar();
    return {
      removedEvents: this.calendarEvents().flatMap(({ id, title, start, status }) =>
        status === 'defunct' ? [{ id, title, when: formatDay(def, dayOfMinutes(start)) }] : [],
      ),
      removedMoons: def.moons.flatMap(({ name, status }, index) =>
        status === 'defunct' ? [{ index, name }] : [],
      ),
    };
  },
};

/** The weather that another calendar would roll anew on days that were played, as set by hand. */
function keptWeather(
  campaign: Campaign,
  before: CalendarDef,
  after: CalendarDef,
): WeatherDays | undefined {
  const weather = campaign.weatherDays();
  const played = campaign.db
    .prepare<[], number>(
      `SELECT DISTINCT at_min / 1440 FROM log_entry WHERE status = 'active' AND ${IS_DEED}`,
    )
    .pluck()
    .all();
  const kept = played.flatMap((day) => {
    const [was, is] = [before, after].map((def) => weatherSpansOn(def, weather, day).spans);
    return JSON.stringify(was) === JSON.stringify(is) ? [] : [[day, was!] as const];
  });
  return kept.length > 0 ? { ...weather, ...Object.fromEntries(kept) } : undefined;
}
