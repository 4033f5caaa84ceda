import { z } from 'zod';
import { WEATHER_KINDS, type WeatherKind } from './climate';
import { dayOfMinutes, MINUTES_PER_HOUR, minuteOfDay } from './clock';
import { absOf, dateOfDay } from './dates';
import type { CalDate, CalendarDef } from './definition';

export const WEATHER_TYPE_IDS = [
  'clear',
  'windy',
  'partly',
  'overcast',
  'mist',
  'fog',
  'drizzle',
  'lightRain',
  'rain',
  'heavyRain',
  'thunderstorm',
  'hail',
  'sleet',
  'flurries',
  'snow',
  'heavySnow',
] as const;
export type WeatherType = (typeof WEATHER_TYPE_IDS)[number];

interface WeatherWords {
  kind: WeatherKind;
  /** Its word by day, and by night. */
  day: string;
  night: string;
}

export const WEATHER_TYPES: Record<WeatherType, WeatherWords> = {
  clear: { kind: 'clear', day: 'Sunny', night: 'Clear' },
  windy: { kind: 'clear', day: 'Windy', night: 'Windy' },
  partly: { kind: 'cloudy', day: 'Partly cloudy', night: 'Partly cloudy' },
  overcast: { kind: 'cloudy', day: 'Overcast', night: 'Overcast' },
  mist: { kind: 'fog', day: 'Misty', night: 'Misty' },
  fog: { kind: 'fog', day: 'Foggy', night: 'Foggy' },
  drizzle: { kind: 'rain', day: 'Drizzle', night: 'Drizzle' },
  lightRain: { kind: 'rain', day: 'Light rain', night: 'Light rain' },
  rain: { kind: 'rain', day: 'Raining', night: 'Raining' },
  heavyRain: { kind: 'rain', day: 'Heavy rain', night: 'Heavy rain' },
  thunderstorm: { kind: 'storm', day: 'Thunderstorm', night: 'Thunderstorm' },
  hail: { kind: 'storm', day: 'Hail', night: 'Hail' },
  sleet: { kind: 'snow', day: 'Sleet', night: 'Sleet' },
  flurries: { kind: 'snow', day: 'Snow flurries', night: 'Snow flurries' },
  snow: { kind: 'snow', day: 'Snowing', night: 'Snowing' },
  heavySnow: { kind: 'snow', day: 'Heavy snow', night: 'Heavy snow' },
};

/** Weather from that minute of the day until the next span begins. */
export const WeatherSpan = z.object({
  from: z.int().min(0).max(1439),
  type: z.enum(WEATHER_TYPE_IDS),
});
export type WeatherSpan = z.infer<typeof WeatherSpan>;

/** Days whose weather the DM set: a campaign day as text, with one kind for all of it or its spans. */
export const WeatherDays = z.record(
  z.string(),
  z.union([z.enum(WEATHER_KINDS), z.array(WeatherSpan).min(1)]),
);
export type WeatherDays = z.infer<typeof WeatherDays>;

const WHOLE_DAY: Record<WeatherKind, WeatherType> = {
  clear: 'clear',
  cloudy: 'overcast',
  rain: 'rain',
  storm: 'thunderstorm',
  snow: 'snow',
  fog: 'fog',
};

/** The index of the season the date lies in; −1 without seasons. */
export function seasonOn({ seasons }: CalendarDef, { month, day }: CalDate): number {
  const keyOf = (date: { month: number; day: number }) => date.month * 1000 + date.day;
  const order = seasons
    .map((season, index) => ({ index, key: keyOf(season) }))
    .sort((a, b) => a.key - b.key);
  // The last season runs on into the new year.
  const season = order.findLast(({ key }) => key <= keyOf({ month, day })) ?? order.at(-1);
  return season?.index ?? -1;
}

/**
 * A number from 0 to 1 that looks random and is the same everywhere: nobody stores the weather, and
 * every window has to see the same.
 */
export function hash01(n: number): number {
  let x = n ^ 0x9e3779b9;
  x = Math.imul(x ^ (x >>> 16), 0x85ebca6b);
  x = Math.imul(x ^ (x >>> 13), 0xc2b2ae35);
  return ((x ^ (x >>> 16)) >>> 0) / 2 ** 32;
}

export function pickWeather(odds: readonly number[] | undefined, r: number): WeatherKind {
  const sum = odds?.reduce((total, weight) => total + weight, 0) ?? 0;
  if (!odds || sum === 0) return 'clear';
  let rest = r * sum;
  const index = odds.findIndex((weight) => {
    rest -= weight;
    return rest < 0;
  });
  return WEATHER_KINDS[index < 0 ? odds.findLastIndex((weight) => weight > 0) : index]!;
}

export function rolledWeather(def: CalendarDef, day: number): WeatherKind {
  const season = seasonOn(def, dateOfDay(def, day));
  return pickWeather(def.weather[season], hash01(seedOf(def, day)));
}

/** The day's weather, and whether the DM set it. Another `reroll` lays out the same kind anew. */
export function weatherSpansOn(
  def: CalendarDef,
  weather: WeatherDays,
  day: number,
  reroll = 0,
): { spans: WeatherSpan[]; set: boolean } {
  const chosen = weather[day];
  if (Array.isArray(chosen)) {
    return { spans: chosen.toSorted((a, b) => a.from - b.from), set: true };
  }
  if (chosen) return { spans: [{ from: 0, type: WHOLE_DAY[chosen] }], set: true };
  const seed = seedOf(def, day) * 31 + reroll * 104_729;
  const roll = (k: number) => hash01(seed + k * 977);
  return { spans: rollSpans(rolledWeather(def, day), roll), set: false };
}

export function weatherAt(
  def: CalendarDef,
  weather: WeatherDays,
  minutes: number,
): WeatherWords & { type: WeatherType } {
  const { spans } = weatherSpansOn(def, weather, dayOfMinutes(minutes));
  const dayMin = minuteOfDay(minutes);
  const { type } = spans.findLast(({ from }) => from <= dayMin) ?? spans[0]!;
  return { type, ...WEATHER_TYPES[type] };
}

/** The date has its weather, so it keeps it when the campaign starts on another one. */
function seedOf(def: CalendarDef, day: number): number {
  return absOf(def, def.start) + day + def.weatherSeed * 7919;
}

/** Lays out a day of that kind. `roll(k)` is the k-th number from 0 to 1, always the same. */
export function rollSpans(kind: WeatherKind, roll: (k: number) => number): WeatherSpan[] {
  const spans: WeatherSpan[] = [];
  const hour = (k: number, first: number, last: number) =>
    first + Math.floor(roll(k) * (last - first + 1));
  const pick = (k: number, types: WeatherType[]) =>
    types[Math.min(types.length - 1, Math.floor(roll(k) * types.length))]!;
  const add = (fromHour: number, type: WeatherType) => {
    const from = Math.max(0, Math.min(23, fromHour)) * MINUTES_PER_HOUR;
    const last = spans.at(-1);
    if (!last) spans.push({ from: 0, type });
    else if (type !== last.type && from > last.from) spans.push({ from, type });
  };

  switch (kind) {
    case 'clear': {
      add(0, 'clear');
      if (roll(1) >= 0.3) break;
      const change = hour(2, 11, 15);
      add(change, roll(3) < 0.5 ? 'windy' : 'partly');
      add(change + hour(4, 2, 5), 'clear');
      break;
    }
    case 'cloudy': {
      const first = pick(1, ['partly', 'overcast']);
      add(0, first);
      add(hour(2, 8, 16), first === 'partly' ? 'overcast' : 'partly');
      break;
    }
    case 'fog':
      add(0, 'fog');
      add(hour(1, 8, 11), roll(2) < 0.5 ? 'mist' : 'overcast');
      add(hour(3, 12, 15), 'partly');
      break;
    case 'rain': {
      const rain = pick(1, ['drizzle', 'lightRain', 'lightRain', 'rain', 'rain', 'heavyRain']);
      const start = hour(2, 0, 18);
      const end = start + hour(3, 2, 8);
      add(0, start === 0 ? rain : 'overcast');
      add(start, rain);
      add(end, roll(4) < 0.5 ? 'overcast' : 'partly');
      if (end >= 20 || roll(5) >= 0.35) break;
      const again = end + hour(6, 2, 4);
      add(again, pick(7, ['drizzle', 'lightRain']));
      add(again + hour(8, 1, 3), 'overcast');
      break;
    }
    case 'storm': {
      const start = hour(1, 10, 20);
      const end = start + hour(3, 1, 4);
      add(0, 'overcast');
      add(start - 1, 'heavyRain');
      add(start, roll(2) < 0.2 ? 'hail' : 'thunderstorm');
      add(end, 'rain');
      add(end + hour(4, 1, 3), 'overcast');
      break;
    }
    case 'snow': {
      const snow = pick(1, ['sleet', 'flurries', 'snow', 'snow', 'heavySnow']);
      const start = hour(2, 0, 16);
      add(0, start === 0 ? snow : 'overcast');
      add(start, snow);
      add(start + hour(3, 3, 10), roll(4) < 0.5 ? 'flurries' : 'overcast');
      break;
    }
  }
  return spans;
}
