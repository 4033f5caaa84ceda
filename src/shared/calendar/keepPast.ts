import { absOf, dateOfAbs, dateOfDay, monthShape } from './dates';
import type { CalDate, CalendarDef, CalMoon } from './definition';

/**
 * A changed calendar, with the months that are over as they were: the days that were played keep their
 * dates, their weekdays and their moon. One with other months renames all of them.
 */
export function keepPast(before: CalendarDef, after: CalendarDef, today: number): CalendarDef {
  const { earlier: _, ...changed } = after;
  const isOther = after.preset !== before.preset || after.months.length !== before.months.length;
  if (isOther) return changed;
  const { earlier = [], months, leap } = before;
  if (lengthsOf(before) === lengthsOf(after))
    return earlier.length > 0 ? { ...changed, earlier } : changed;

  const until = firstMonthOf(changed, before, dateOfDay(before, today));
  const last = earlier.at(-1)?.until;
  // What the calendar was for a while, between two days of play, never was.
  const isKept = last && monthsUntil(before, last) >= monthsUntil(before, until);
  const kept = { ...changed, earlier: isKept ? earlier : [...earlier, { until, months, leap }] };
  return { ...kept, moons: kept.moons.map((moon, at) => sameNights(moon, before.moons[at])) };

  /** A full moon that the calendar foresees stays in its night, whatever that is called now. */
  function sameNights(moon: CalMoon, was: CalMoon | undefined): CalMoon {
    if (JSON.stringify(moon.full) !== JSON.stringify(was?.full)) return moon;
    return { ...moon, full: dateOfAbs(kept, absOf(before, moon.full)) };
  }
}

type Month = Pick<CalDate, 'year' | 'month'>;

const monthsUntil = ({ months }: CalendarDef, { year, month }: Month): number =>
  year * months.length + month;

/** All that other dates depend on. */
const lengthsOf = ({ months, leap }: CalendarDef): string =>
  JSON.stringify([
    leap,
    months.map(({ days, leapDays = 0, festivals = [] }) => [
      days,
      leapDays,
      festivals.map(({ day, length, leapOnly }) => day > days && [day, length, leapOnly]),
    ]),
  ]);

/** The month of today, unless today would have another date in it. */
function firstMonthOf(after: CalendarDef, before: CalendarDef, today: CalDate): Month {
  const { year, month, day } = today;
  const daysIn = (def: CalendarDef) => monthShape(def, year, month).days;
  if (day <= Math.min(daysIn(before), daysIn(after))) return { year, month };
  const isLast = month === before.months.length - 1;
  return isLast ? { year: year + 1, month: 0 } : { year, month: month + 1 };
}
