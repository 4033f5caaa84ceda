import { MINUTES_PER_DAY } from '@shared/calendar/clock';
import type { CalendarView } from '@shared/calendar/requests';
import { WEATHER_TYPES, type WeatherType, weatherSpansOn } from '@shared/calendar/weather';

/** An hour of it, and it is what the day is remembered for. */
const WET = ['rain', 'storm', 'snow'];
const LEAST_WET_MIN = 60;

/** A whole day's weather in one sign: what falls from the sky, else what lasts longest. */
export function dayWeather({ def, weather }: Pick<CalendarView, 'def' | 'weather'>, day: number) {
  const { spans, set } = weatherSpansOn(def, weather, day);
  const lasting = spans.map(({ from, type }, at) => ({
    type,
    minutes: (spans[at + 1]?.from ?? MINUTES_PER_DAY) - from,
  }));
  const wet = lasting.filter(
    ({ type, minutes }) => WET.includes(WEATHER_TYPES[type].kind) && minutes >= LEAST_WET_MIN,
  );
  const { type } = longest(wet.length > 0 ? wet : lasting);
  return { type, set, kind: WEATHER_TYPES[type].kind };
}

function longest(spans: { type: WeatherType; minutes: number }[]) {
  return spans.reduce((best, span) => (span.minutes > best.minutes ? span : best));
}
