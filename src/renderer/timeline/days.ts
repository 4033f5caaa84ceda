import { dayOfMinutes, MINUTES_PER_DAY, timeText } from '@shared/calendar/clock';
import { formatDay } from '@shared/calendar/dates';
import type { CalendarDef } from '@shared/calendar/definition';
import { activeMoons, moonAt, plainMoonAt } from '@shared/calendar/moons';

type Calendar = CalendarDef | undefined;

/** The date of a campaign day, counted from 0. */
export function dayName(calendar: Calendar, day: number, withYear = false): string {
  return calendar ? formatDay(calendar, day, withYear) : `Day ${day + 1}`;
}

/** A clock text without its year, for where many of them stand side by side. */
export function shortMoment(calendar: Calendar, minutes: number): string {
  return `${dayName(calendar, dayOfMinutes(minutes))} · ${timeText(minutes)}`;
}

const EVENING_MIN = 22 * 60;

/** Tells the nights of a full and of a new moon, by the first moon of the calendar. */
export function moonNote(
  calendar: Calendar,
  day: number,
  moonOffsetDays: number,
): 'Full moon' | 'New moon' | null {
  const nightMin = day * MINUTES_PER_DAY + EVENING_MIN;
  const moon = calendar && activeMoons(calendar)[0];
  const { name } = moon ? moonAt(calendar, moon, nightMin) : plainMoonAt(nightMin, moonOffsetDays);
  return name === 'Full moon' || name === 'New moon' ? name : null;
}
