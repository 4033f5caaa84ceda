import { MINUTES_PER_DAY, MINUTES_PER_HOUR } from '../clock';
import { WEATHER_TYPES, type WeatherType } from '../weather';
import { hourTypeAt } from './hourlyWeather';
import { type AirAt, temperatureAt } from './temperature';

/** Centimetres an hour. */
const SNOWFALL: Partial<Record<WeatherType, number>> = {
  sleet: 0.2,
  flurries: 0.4,
  snow: 1.2,
  heavySnow: 2.5,
};
/** The days whose weather still shows on the ground. */
const SNOW_DAYS = 45;
const DEEPEST = 80;

/** How much snow lies, in centimetres: what fell in the last weeks, less what has melted. */
export function snowDepth({ def, weather, minutes, setting }: Omit<AirAt, 'roll'>): number {
  if (setting === 'underground' || setting === 'sea') return 0;
  const now = Math.floor(minutes / MINUTES_PER_HOUR) * MINUTES_PER_HOUR;
  let depth = 0;
  for (
    let hour = Math.max(0, now - SNOW_DAYS * MINUTES_PER_DAY);
    hour <= now;
    hour += MINUTES_PER_HOUR
  ) {
    const type = hourTypeAt(def, weather, hour);
    const fall = SNOWFALL[type];
    if (fall) depth = Math.min(DEEPEST, depth + fall);
    else if (depth > 0) {
      const degrees = temperatureAt({ def, weather, minutes: hour, setting });
      const rain = WEATHER_TYPES[type].kind === 'rain' ? 0.3 : 0;
      if (degrees > 0) depth = Math.max(0, depth - 0.25 * degrees - rain);
    }
  }
  return Math.round(depth * 10) / 10;
}

export function snowText(cm: number, units: 'metric' | 'imperial'): string | undefined {
  if (cm <= 0) return undefined;
  const whole = (value: number) => Math.max(1, Math.round(value));
  const amount = units === 'imperial' ? `${whole(cm / 2.54)} in` : `${whole(cm)} cm`;
  if (cm < 2) return 'A thin crust of snow is melting in patches.';
  if (cm < 10) return `About ${amount} of snow lies on the ground.`;
  if (cm < 30) return `Snow lies ${amount} deep; going is slow off the roads.`;
  return `Deep snow, ${amount}; off the roads it is difficult terrain.`;
}
