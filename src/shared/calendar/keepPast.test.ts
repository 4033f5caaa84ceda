import { anEvent } from '@tests/events';
import { expect, test } from 'vitest';
import { absOf, dateOfDay, dayOfDate, formatDay, weekdayOf } from './dates';
import type { CalendarDef } from './definition';
import { occurrences } from './events';
import { keepPast } from './keepPast';
import { activeMoons, moonAt } from './moons';
import { presetCalendar } from './presets';
import { rolledWeather } from './weather';

/** A year of twelve months with 30 days, in weeks of seven days that run on. */
const plain: CalendarDef = {
  ...presetCalendar('gregorian')!,
  months: Array.from({ length: 12 }, (_, at) => ({ name: `Month ${at + 1}`, days: 30 })),
  leap: [],
  start: { year: 1123, month: 0, day: 1 },
};
const withFestival = (def: CalendarDef, month: number): CalendarDef => ({
  ...def,
  months: def.months.with(month, {
    ...def.months[month]!,
    festivals: [{ name: 'Midwinter', day: 31, length: 1 }],
  }),
});
const about = (def: CalendarDef, day: number) => [
  formatDay(def, day),
  def.weekdays[weekdayOf(def, dateOfDay(def, day)) ?? -1],
  rolledWeather(def, day),
  moonAt(def, activeMoons(def)[0]!, day * 1440).name,
];

test('a festival that is added later changes no day that was played, and no date’s weekday after it', () => {
  const today = 43; // 14 Month 2
  const changed = keepPast(plain, withFestival(plain, 0), today);
  for (let day = -400; day <= today; day++) expect(about(changed, day)).toEqual(about(plain, day));
  const next = dayOfDate(changed, { year: 1124, month: 0, day: 30 });
  expect([next, next + 1, next + 2].map((day) => formatDay(changed, day, false))).toEqual([
    '30 Month 1',
    'Midwinter',
    '1 Month 2',
  ]);
  const date = { year: 1124, month: 5, day: 9 };
  expect(weekdayOf(changed, date)).toBe(weekdayOf(plain, date));

  // The month of today gets it, too; what was there only between two days of play never was.
  const twice = keepPast(changed, withFestival(changed, 1), today);
  expect(twice.earlier).toHaveLength(1);
  expect(about(twice, today)).toEqual(about(plain, today));
  expect(formatDay(twice, 60, false)).toBe('Midwinter');
  // On the festival itself it can only go with the next month.
  const without = keepPast(twice, { ...twice, months: plain.months }, 60);
  expect(formatDay(without, 60, false)).toBe('Midwinter');
  expect(formatDay(without, 61, false)).toBe('1 Month 3');
  for (let day = -400; day < 800; day++) {
    if (dayOfDate(without, dateOfDay(without, day)) !== day) expect.fail(`Day ${day} got lost`);
  }
});

test('a market on Saturdays stays on Saturdays, whatever festivals lie between', () => {
  const def = withFestival(plain, 0);
  const saturday = 6 - weekdayOf(def, def.start)! - 1;
  const market = anEvent({ start: saturday * 1440, repeat: 'weekly' });
  const days = occurrences(def, [market], 0, 700).map(({ startDay }) => dateOfDay(def, startDay));
  expect(new Set(days.map((date) => def.weekdays[weekdayOf(def, date)!]))).toEqual(
    new Set(['Saturday']),
  );
  expect(days).toHaveLength(100);
  expect(occurrences(def, [market], 33, 33 + 7).length).toBe(1);
});

test('another calendar, or one with other months, renames every day', () => {
  const harptos = presetCalendar('harptos')!;
  expect(keepPast(plain, { ...harptos, earlier: [] }, 43)).toEqual(harptos);
  const longer = { ...plain, months: [...plain.months, { name: 'Month 13', days: 30 }] };
  expect(keepPast(keepPast(plain, withFestival(plain, 0), 43), longer, 43)).toEqual(longer);
  expect(absOf(longer, longer.start)).toBe(1123 * 390);
});
