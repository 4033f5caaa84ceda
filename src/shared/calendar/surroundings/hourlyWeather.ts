import type { WeatherKind } from '../climate';
import { dayOfMinutes, MINUTES_PER_HOUR, minuteOfDay } from '../clock';
import type { CalendarDef } from '../definition';
import { WEATHER_TYPES, type WeatherDays, type WeatherType, weatherSpansOn } from '../weather';

/** The weather of each hour of days that were looked at, as long as calendar and weather stay. */
const HOURLY_CACHE = new WeakMap<CalendarDef, { weather: WeatherDays; days: HourlyDays }>();
type HourlyDays = Map<number, WeatherType[]>;
const MOST_DAYS = 4_000;

/** The weather at half past the hour that holds the minute. */
export function hourTypeAt(def: CalendarDef, weather: WeatherDays, minutes: number): WeatherType {
  const hour = Math.floor(minuteOfDay(minutes) / MINUTES_PER_HOUR);
  return hourlyWeather(def, weather, dayOfMinutes(minutes))[hour]!;
}

export function hourKindAt(def: CalendarDef, weather: WeatherDays, minutes: number): WeatherKind {
  return WEATHER_TYPES[hourTypeAt(def, weather, minutes)].kind;
}

function hourlyWeather(def: CalendarDef, weather: WeatherDays, day: number): WeatherType[] {
  const days = knownDays(def, weather);
  const known = days.get(day);
  if (known) return known;
  const { spans } = weatherSpansOn(def, weather, day);
  const hours = Array.from({ length: 24 }, (_, hour) => {
    const halfPast = (hour + 0.5) * MINUTES_PER_HOUR;
    return (spans.findLast(({ from }) => from <= halfPast) ?? spans[0]!).type;
  });
  if (days.size > MOST_DAYS) days.clear();
  days.set(day, hours);
  return hours;
}

function knownDays(def: CalendarDef, weather: WeatherDays): HourlyDays {
  const known = HOURLY_CACHE.get(def);
  if (known?.weather === weather) return known.days;
  const days: HourlyDays = new Map();
  HOURLY_CACHE.set(def, { weather, days });
  return days;
}
