import { dateOfDay, festivalOn, weekdayOf } from '@shared/calendar/dates';
import type { CalendarDef } from '@shared/calendar/definition';
import { seasonOn } from '@shared/calendar/weather';

/** What a campaign day is called besides its date. */
export function dayWords(def: CalendarDef, day: number) {
  const date = dateOfDay(def, day);
  const weekday = weekdayOf(def, date);
  return {
    weekday: weekday === undefined ? undefined : def.weekdays[weekday],
    festival: festivalOn(def, date),
    season: def.seasons[seasonOn(def, date)]?.name,
  };
}
