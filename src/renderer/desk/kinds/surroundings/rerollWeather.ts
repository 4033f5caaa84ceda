import { skyState } from '@renderer/calendar/skyState';
import { act, useWindow } from '@renderer/store/useWindow';
import { dateOfDay } from '@shared/calendar/dates';
import { pickWeather, seasonOn } from '@shared/calendar/weather';

const MOST_TRIES = 20;

/** Today gets other weather, as likely as the season makes it. */
export async function rerollWeather(): Promise<void> {
  const { calendar, info } = useWindow.getState();
  if (!calendar || !info) return;
  const { def } = calendar;
  const { day, weather } = skyState(calendar, info.clockMin);
  const odds = def.weather[seasonOn(def, dateOfDay(def, day))];
  for (let tries = 0; tries < MOST_TRIES; tries++) {
    const kind = pickWeather(odds, Math.random());
    if (kind === weather) continue;
    await act('calendar:setWeather', { day, kind });
    return;
  }
}
