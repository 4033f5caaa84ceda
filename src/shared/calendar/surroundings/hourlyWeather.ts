import type { WeatherKind } from '../climate';
import { dayOfMinutes, MINUTES_PER_HOUR, minuteOfDay } from '../clock';
import { absOf } from '../dates';
import type { CalendarDef } from '../definition';
import { WEATHER_TYPES, type WeatherDays, type WeatherType, weatherSpansOn } from '../weather';

/** The weather of each hour of days that were looked at, as long as the DM's own weather stays. */
const HOURLY_CACHE = new WeakMap<WeatherDays, Map<string, WeatherType[]>>();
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
  const days = HOURLY_CACHE.get(weather) ?? new Map<string, WeatherType[]>();
  HOURLY_CACHE.set(weather, days);
  const key = `${def.weatherSeed}:${absOf(def, def.start)}:${day}`;
  const known = days.get(key);
  if (known) return known;
  const { spans } = weatherSpansOn(def, weather, day);
  const hours = Array.from({ length: 24 }, (_, hour) => {
    const halfPast = (hour + 0.5) * MINUTES_PER_HOUR;
    return (spans.findLast(({ from }) => from <= halfPast) ?? spans[0]!).type;
  });
  if (days.size > MOST_DAYS) days.clear();
  days.set(key, hours);
  return hours;
}
