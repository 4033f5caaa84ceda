import type { CalendarDef, CalMonth, Festival } from './definition';

/**
 * The months with their festivals so many days later. Those after a month's end, and those of leap
 * years, have no ordinary day to move to and stay.
 */
export function shiftFestivals({ months }: CalendarDef, days: number): CalMonth[] {
  const yearDays = months.flatMap((month, at) =>
    Array.from({ length: month.days }, (_, day) => ({ month: at, day: day + 1 })),
  );
  const firstDays = months.map((_, at) => yearDays.findIndex(({ month }) => month === at));
  const festivals = months.map((month) => (month.festivals ?? []).filter(stays(month)));
  months.forEach((month, at) => {
    for (const festival of month.festivals ?? []) {
      if (stays(month)(festival)) continue;
      const place = firstDays[at]! + festival.day - 1 + days;
      const length = yearDays.length;
      const to = yearDays[((place % length) + length) % length]!;
      festivals[to.month]!.push({ ...festival, day: to.day });
    }
  });
  return months.map(({ festivals: _, ...month }, at) =>
    festivals[at]!.length > 0 ? { ...month, festivals: festivals[at]! } : month,
  );
}

const stays = (month: CalMonth) => (festival: Festival) =>
  festival.leapOnly === true || festival.day > month.days;
