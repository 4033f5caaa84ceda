import { withChangedRows, withChanges } from '@shared/basics/withChanges';
import { type Climate, climateOdds, WEATHER_KINDS } from '@shared/calendar/climate';
import { monthLength } from '@shared/calendar/dates';
import type { CalendarDef, CalMonth, Season } from '@shared/calendar/definition';
import { presetCalendar } from '@shared/calendar/presets';
import { moonProblem } from '../moons/moonEdits';

/* What the calendar settings do to a calendar. Each gives the fields that it changes. */

type Change = Partial<CalendarDef>;

/** As many as a calendar can hold. */
export const MOST = { months: 60, festivals: 30, weekdays: 20, seasons: 12 };

/** The weather of a campaign stays what it is from one calendar to the next. */
export function fromPreset({ weatherSeed }: CalendarDef, id: string): CalendarDef {
  return { ...presetCalendar(id)!, weatherSeed };
}

/** The calendar as it is stored by now, with what was changed since it was `opened`. */
export function withCalendarChanges(
  stored: CalendarDef,
  opened: CalendarDef,
  changed: CalendarDef,
): CalendarDef {
  const def = withChanges(stored, opened, changed);
  // Another ready calendar brings all of its own.
  if (changed.preset !== opened.preset) return def;
  return {
    ...def,
    months: withChangedRows(stored.months, opened.months, changed.months),
    moons: withChangedRows(stored.moons, opened.moons, changed.moons),
  };
}

export function addMonth({ months }: CalendarDef): Change {
  return { months: [...months, { name: `Month ${months.length + 1}`, days: 30 }] };
}

export function moveMonth({ months }: CalendarDef, at: number, by: number): Change {
  const [month, neighbour] = [months[at]!, months[at + by]!];
  return { months: months.with(at, neighbour).with(at + by, month) };
}

/**
 * Day 1 and the seasons keep the place of their month in the year. In a last place that is gone, Day 1
 * goes to the first month, and a season begins in what is the last one then.
 */
export function removeMonth({ months, start, seasons }: CalendarDef, at: number): Change {
  const last = months.length - 2;
  return {
    months: months.toSpliced(at, 1),
    start: start.month > last ? { ...start, month: 0 } : start,
    seasons: seasons.map((season) => ({ ...season, month: Math.min(season.month, last) })),
  };
}

export function addFestival({ days, festivals = [] }: CalMonth): Partial<CalMonth> {
  return { festivals: [...festivals, { name: 'Festival', day: days + 1, length: 1 }] };
}

/** The rule that a leap year comes every so many years; 0 for none. Exceptions stay. */
export function setLeapEvery({ leap }: CalendarDef, every: number): Change {
  const others = leap.toSpliced(leapRuleAt(leap), 1);
  return { leap: every > 0 ? [{ every, leap: true }, ...others] : others };
}

export const leapEvery = ({ leap }: CalendarDef): number => leap[leapRuleAt(leap)]?.every ?? 0;

/** Past the end where there is none. */
function leapRuleAt(leap: CalendarDef['leap']): number {
  const at = leap.findIndex((rule) => rule.leap);
  return at < 0 ? leap.length : at;
}

const NEW_SEASON: Season = { name: 'New season', month: 0, day: 1, colour: '#8a7a5a' };

export function addSeason({ seasons, weather }: CalendarDef): Change {
  const odds = climateOdds('temperate', [NEW_SEASON]);
  return { seasons: [...seasons, NEW_SEASON], weather: [...weather, ...odds] };
}

export function removeSeason({ seasons, weather }: CalendarDef, at: number): Change {
  return { seasons: seasons.toSpliced(at, 1), weather: weather.toSpliced(at, 1) };
}

export function setClimate({ seasons }: CalendarDef, climate: Climate): Change {
  return climate === 'custom' ? { climate } : { climate, weather: climateOdds(climate, seasons) };
}

export function setOdds(
  { seasons, weather }: CalendarDef,
  season: number,
  kind: number,
  odds: number,
): Change {
  const rows = seasons.map((_, at) => weather[at] ?? WEATHER_KINDS.map(() => 0));
  return { climate: 'custom', weather: rows.with(season, rows[season]!.with(kind, odds)) };
}

/** Day 1 lies on a day that its month has. */
export function withFittingStart(def: CalendarDef): CalendarDef {
  const { year, month, day } = def.start;
  const length = monthLength(def, year, month);
  return day <= length ? def : { ...def, start: { year, month, day: length } };
}

/** Why the calendar can't be stored. */
export function calendarProblem(def: CalendarDef): string | undefined {
  const isBlank = (name: string) => !name.trim();
  if (isBlank(def.name)) return 'Give the calendar a name.';
  if (def.months.some(({ name }) => isBlank(name))) return 'Give every month a name.';
  if (def.months.some(({ festivals = [] }) => festivals.some(({ name }) => isBlank(name)))) {
    return 'Give every festival a name.';
  }
  if (def.weekdays.some(isBlank)) return 'Give every weekday a name.';
  if (def.seasons.some(({ name }) => isBlank(name))) return 'Give every season a name.';
  return moonProblem(def.moons);
}
