import type { WeatherKind } from '@shared/calendar/climate';
import { dayOfMinutes } from '@shared/calendar/clock';
import type { CalMoon, MoonLook } from '@shared/calendar/definition';
import { lookOn } from '@shared/calendar/moonLooks';
import { activeMoons, type MoonState, moonAt } from '@shared/calendar/moons';
import type { CalendarView } from '@shared/calendar/requests';
import { isDaytime } from '@shared/calendar/sky';
import { weatherAt } from '@shared/calendar/weather';

interface SkyState {
  /** The campaign day. */
  day: number;
  weather: WeatherKind;
  /** "Sunny" by day, "Clear" at night. */
  weatherWord: string;
  moons: { moon: CalMoon; state: MoonState; look: MoonLook | undefined }[];
}

/** The sky over the campaign at that minute, as the desk and the live screen show it. */
export function skyState(
  { def, weather }: Pick<CalendarView, 'def' | 'weather'>,
  minutes: number,
): SkyState {
  const day = dayOfMinutes(minutes);
  const now = weatherAt(def, weather, minutes);
  return {
    day,
    weather: now.kind,
    weatherWord: isDaytime(minutes) ? now.day : now.night,
    moons: activeMoons(def).map((moon) => ({
      moon,
      state: moonAt(def, moon, minutes),
      look: lookOn(moon.looks, day),
    })),
  };
}
