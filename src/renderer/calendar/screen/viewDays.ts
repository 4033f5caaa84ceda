import {
  addMonths,
  dateOfDay,
  dayOfDate,
  formatDay,
  monthLength,
  weekdayOf,
  yearText,
} from '@shared/calendar/dates';
import type { CalendarDef } from '@shared/calendar/definition';
import type { CalendarMode } from '../calendarPlace';

/**
 * The week of a day. Where weeks run on, a festival between two months stands within or after one; where
 * each month begins a new one, it is a week by itself.
 */
export function weekDaysOf(def: CalendarDef, day: number): number[] {
  const weekday = weekdayOf(def, dateOfDay(def, day));
  if (def.weeksRestart) {
    return weekday === undefined ? [day] : def.weekdays.map((_, at) => day - weekday + at);
  }
  const beginsWeek = (day: number) => weekdayOf(def, dateOfDay(def, day)) === 0;
  let first = day;
  while (!beginsWeek(first)) first--;
  const days = [first];
  while (!beginsWeek(first + days.length)) days.push(first + days.length);
  return days;
}

/** The first and last day of a month, festival days after its end included. */
export function monthDays(def: CalendarDef, year: number, month: number) {
  const first = dayOfDate(def, { year, month, day: 1 });
  return { first, last: first + monthLength(def, year, month) - 1 };
}

/** What stands over a view. */
export function viewTitle(def: CalendarDef, day: number, mode: CalendarMode): string {
  const { year, month } = dateOfDay(def, day);
  switch (mode) {
    case 'year':
      return yearText(def, year);
    case 'month':
      return `${def.months[month]!.name} ${yearText(def, year)}`;
    case 'week':
      return weekRangeText(def, weekDaysOf(def, day));
    case 'day':
      return formatDay(def, day);
  }
}

/** "15 – 21 Milk 1123", or "29 Milk – 5 Gullsong 1123". */
function weekRangeText(def: CalendarDef, days: number[]): string {
  const last = formatDay(def, days.at(-1)!);
  if (days.length === 1) return last;
  const first = formatDay(def, days[0]!, false);
  const [, day, month] = /^(\d+) (.+)$/.exec(first) ?? [];
  const isOneMonth = month && last.replace(/^\d+ /, '').startsWith(`${month} `);
  return `${isOneMonth ? day : first} – ${last}`;
}

/** The day that the arrows beside the title lead to, `by` −1 or 1. */
export function steppedDay(def: CalendarDef, day: number, mode: CalendarMode, by: number): number {
  const date = dateOfDay(def, day);
  switch (mode) {
    case 'year':
      return dayOfDate(def, { year: date.year + by, month: 0, day: 1 });
    case 'month':
      return dayOfDate(def, addMonths(def, { ...date, day: 1 }, by));
    case 'week': {
      const week = weekDaysOf(def, day);
      const sameWeekday = day + by * def.weekdays.length;
      const beside = by < 0 ? week[0]! - 1 : week.at(-1)! + 1;
      // A festival between two months is on the way, and a week by itself.
      const isThere = week.length > 1 && weekDaysOf(def, beside).includes(sameWeekday);
      return isThere ? sameWeekday : beside;
    }
    case 'day':
      return day + by;
  }
}
