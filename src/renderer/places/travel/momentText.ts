import { dayOfMinutes, timeText } from '@shared/calendar/clock';
import { dateOfDay, formatDay } from '@shared/calendar/dates';
import type { CalendarDef } from '@shared/calendar/definition';

/** "15 Marrowtide, 08:30", and its year when that isn't the present one. */
export function momentText(def: CalendarDef | undefined, minutes: number, nowMin: number): string {
  const day = dayOfMinutes(minutes);
  const yearOf = (day: number) => def && dateOfDay(def, day).year;
  const isOtherYear = yearOf(day) !== yearOf(dayOfMinutes(nowMin));
  return `${def ? formatDay(def, day, isOtherYear) : `Day ${day + 1}`}, ${timeText(minutes)}`;
}
