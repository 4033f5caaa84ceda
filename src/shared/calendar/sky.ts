import { MINUTES_PER_DAY, MINUTES_PER_HOUR, minuteOfDay } from './clock';

/** The sun keeps the same hours on every calendar and in every season. */
export const SUNRISE_MIN = 6 * MINUTES_PER_HOUR;
export const SUNSET_MIN = 18 * MINUTES_PER_HOUR;

export type LightWord = 'dawn' | 'daylight' | 'dusk' | 'night';
export const LIGHT_LABELS: Record<LightWord, string> = {
  dawn: 'Dawn',
  daylight: 'Daylight',
  dusk: 'Dusk',
  night: 'Night',
};

export interface SkyReading {
  body: 'sun' | 'moon';
  /** How far the sun or moon has come along its way, 0 to 1. */
  progress: number;
  top: string;
  bottom: string;
  light: LightWord;
}

const SKY_COLOURS: Record<LightWord, { top: string; bottom: string }> = {
  dawn: { top: '#7d8fb8', bottom: '#f2b27a' },
  daylight: { top: '#5f9fd4', bottom: '#bfe0f2' },
  dusk: { top: '#4b4f8a', bottom: '#e48a5c' },
  night: { top: '#0d1430', bottom: '#2a3566' },
};

export function skyAt(minutes: number): SkyReading {
  const daytime = isDaytime(minutes);
  const upSince = daytime ? SUNRISE_MIN : SUNSET_MIN;
  const light = lightAt(minutes);
  return {
    body: daytime ? 'sun' : 'moon',
    progress: minuteOfDay(minutes - upSince) / (MINUTES_PER_DAY / 2),
    light,
    ...SKY_COLOURS[light],
  };
}

/** From sunrise up to sunset. */
export function isDaytime(minutes: number): boolean {
  const dayMin = minuteOfDay(minutes);
  return SUNRISE_MIN <= dayMin && dayMin < SUNSET_MIN;
}

function lightAt(minutes: number): LightWord {
  const dayMin = minuteOfDay(minutes);
  if (SUNRISE_MIN - 45 <= dayMin && dayMin < SUNRISE_MIN + 60) return 'dawn';
  if (SUNSET_MIN - 60 <= dayMin && dayMin < SUNSET_MIN + 45) return 'dusk';
  return isDaytime(minutes) ? 'daylight' : 'night';
}

/** The light in the room around the table. */
export interface AmbientLight {
  /** 0 by day, 1 at night. */
  darkness: number;
  /** 0 to 1, highest at sunrise and sunset. */
  twilight: number;
  candlesLit: boolean;
}

export function ambientLight(minutes: number): AmbientLight {
  const hour = minuteOfDay(minutes) / MINUTES_PER_HOUR;
  const darkness = darknessAt(hour);
  return {
    darkness,
    twilight: Math.max(0, 1 - Math.abs(hour - 18) / 1.5, 1 - Math.abs(hour - 6) / 1.2),
    candlesLit: darkness >= 0.3,
  };
}

function darknessAt(hour: number): number {
  if (hour < 5 || hour >= 20) return 1;
  if (hour < 7) return 1 - easeRamp((hour - 5) / 2);
  if (hour < 17) return 0;
  return easeRamp((hour - 17) / 3);
}

/** From 0 to 1, slow at both ends. */
function easeRamp(share: number): number {
  return share * share * (3 - 2 * share);
}
