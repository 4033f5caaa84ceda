import { useWindow } from '@renderer/store/useWindow';
import { dayOfMinutes, MINUTES_PER_DAY } from '@shared/calendar/clock';
import type { CalendarView } from '@shared/calendar/requests';
import { isDaytime } from '@shared/calendar/sky';
import {
  WEATHER_TYPES,
  type WeatherType,
  weatherAt,
  weatherSpansOn,
} from '@shared/calendar/weather';

type Weather = Pick<CalendarView, 'def' | 'weather'>;

/** An hour of it, and it is what the day is remembered for. */
const WET = ['rain', 'storm', 'snow'];
const LEAST_WET_MIN = 60;

/** A day's weather in one sign: today what it is now, as everywhere else; else that of the whole day. */
export function useDayWeather({ def, weather }: Weather, day: number) {
  const now = useWindow(({ info }) =>
    info && dayOfMinutes(info.clockMin) === day ? info.clockMin : null,
  );
  if (now === null) return dayWeather({ def, weather }, day);
  const { kind, ...words } = weatherAt(def, weather, now);
  return { kind, word: isDaytime(now) ? words.day : words.night };
}

/** What falls from the sky on that day, else what lasts longest. */
function dayWeather({ def, weather }: Weather, day: number) {
  const { spans } = weatherSpansOn(def, weather, day);
  const lasting = spans.map(({ from, type }, at) => ({
    type,
    minutes: (spans[at + 1]?.from ?? MINUTES_PER_DAY) - from,
  }));
  const wet = lasting.filter(
    ({ type, minutes }) => WET.includes(WEATHER_TYPES[type].kind) && minutes >= LEAST_WET_MIN,
  );
  const { kind, day: word } = WEATHER_TYPES[longest(wet.length > 0 ? wet : lasting).type];
  return { kind, word };
}

function longest(spans: { type: WeatherType; minutes: number }[]) {
  return spans.reduce((best, span) => (span.minutes > best.minutes ? span : best));
}
