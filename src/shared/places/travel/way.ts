import { MINUTES_PER_DAY } from '@shared/calendar/clock';

const CHECK_EVERY_MIN = 240;

/**
 * When the checks on the road are rolled, in minutes from setting out: as each four hours end, the last
 * one half-way through the rest. Trips of less than an hour have none.
 */
export function checkTimes(minutes: number): number[] {
  if (minutes < 60) return [];
  const count = Math.ceil(minutes / CHECK_EVERY_MIN);
  return Array.from({ length: count }, (_, at) =>
    at < count - 1 ? (at + 1) * CHECK_EVERY_MIN : (at * CHECK_EVERY_MIN + minutes) / 2,
  );
}

/** The campaign days that begin on the way; of more than seven every seventh. */
export function midnights(departMin: number, minutes: number): { day: number; after: number }[] {
  const first = Math.floor(departMin / MINUTES_PER_DAY) + 1;
  const last = Math.ceil((departMin + minutes) / MINUTES_PER_DAY) - 1;
  const step = last - first >= 7 ? 7 : 1;
  const days = [];
  for (let day = first; day <= last; day += step)
    days.push({ day, after: day * MINUTES_PER_DAY - departMin });
  return days;
}
