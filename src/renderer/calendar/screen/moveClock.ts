import { edit } from '@renderer/store/edit';
import { say } from '@renderer/store/useWindow';
import { MINUTES_PER_DAY, minuteOfDay } from '@shared/calendar/clock';

/** Sets the clock to another day; the time of day stays. */
export function setClockToDay(day: number): Promise<unknown> {
  return edit('clock', ({ info, act }) => {
    const time = minuteOfDay(info?.clockMin ?? 0);
    return act('clock:set', { minutes: Math.max(0, day * MINUTES_PER_DAY + time) });
  });
}

/** Sets the clock to a chosen date. There is no clock before Day 1. */
export async function goToDate(day: number): Promise<unknown> {
  if (day >= 0) return setClockToDay(day);
  say('The clock begins on Day 1');
}
