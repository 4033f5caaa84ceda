import { dice } from '@tests/dice';
import { expect, test } from 'vitest';
import {
  absOf,
  addMonths,
  dateOfAbs,
  dateOfDay,
  dayOfDate,
  festivalOn,
  formatDate,
  formatDay,
  formatDayOn,
  monthShape,
  weekdayOf,
  yearLength,
  yearStart,
} from './dates';
import { type CalDate, CalendarDef } from './definition';
import { CALENDAR_PRESETS, presetCalendar } from './presets';

const gregorian = presetCalendar('gregorian')!;
const harptos = presetCalendar('harptos')!;
const date = (year: number, month: number, day: number): CalDate => ({ year, month, day });

function randomCalendar(seed: number): CalendarDef {
  const below = dice(seed);
  const whole = (least: number, most: number) => least + below(most - least + 1);
  const some = <T>(most: number, make: () => T) => Array.from({ length: whole(0, most) }, make);
  const months = [0, ...some(14, () => 0)].map(() => ({
    name: 'Month',
    days: whole(1, 40),
    leapDays: whole(0, 3),
    festivals: some(3, () => ({
      name: 'Feast',
      day: whole(1, 45),
      length: whole(1, 5),
      leapOnly: below(10) < 3,
    })),
  }));
  return CalendarDef.parse({
    ...gregorian,
    months,
    leap: some(5, () => ({ every: whole(1, below(2) ? 12 : 10_000), leap: below(10) < 7 })),
    start: date(whole(-3_000, 3_000), whole(0, months.length - 1), whole(1, 40)),
  });
}

const calendars = [
  ...CALENDAR_PRESETS.map((def) => ({ name: def.name, defs: [def] })),
  { name: '200 random calendars', defs: Array.from({ length: 200 }, (_, i) => randomCalendar(i)) },
];

test.each(calendars)('$name: any day within 5,000 years goes to a date and back', ({ defs }) => {
  const below = dice(7);
  for (const def of defs) {
    const [first, last] = [yearStart(def, -5_000), yearStart(def, 5_001)];
    for (let i = 0; i < 2_000; i++) {
      const abs = first + below(last - first);
      const found = dateOfAbs(def, abs);
      const { days, extra } = monthShape(def, found.year, found.month);
      const isOfTheMonth = 1 <= found.day && found.day <= days + extra.length;
      if (!isOfTheMonth || absOf(def, found) !== abs) {
        expect.fail(`Day ${abs} became ${JSON.stringify(found)}, day ${absOf(def, found)}`);
      }
      const day = abs - absOf(def, def.start);
      if (dayOfDate(def, dateOfDay(def, day)) !== day) expect.fail(`Campaign day ${day} got lost`);
    }
  }
});

test.each(calendars)('$name: each year begins where the year before it ended', ({ defs }) => {
  for (const def of defs) {
    for (let year = -5_000; year < 5_000; year++) {
      if (yearStart(def, year) + yearLength(def, year) !== yearStart(def, year + 1)) {
        expect.fail(`${yearLength(def, year)} days do not fill the year ${year}`);
      }
    }
  }
});

test('leap years follow the rule with the largest number, before year 0 too', () => {
  const years = [2000, 1900, 2024, 2023, 0, -4, -100];
  const leapYears = years.filter((year) => yearLength(gregorian, year) === 366);
  expect(leapYears).toEqual([2000, 2024, 0, -4]);
  expect(dateOfAbs(gregorian, -1)).toEqual(date(-1, 11, 31));
});

test('dates read as a DM writes them', () => {
  expect([0, 30, -1, 366].map((day) => formatDay(harptos, day))).toEqual([
    '1 Hammer 1492 DR',
    'Midwinter 1492 DR',
    '30 Nightal 1491 DR',
    '1 Hammer 1493 DR',
  ]);
  expect(formatDay(harptos, 30, false)).toBe('Midwinter');
  expect(formatDay(gregorian, 0)).toBe('1 January 2026');
});

test('a month later is the same day, or the last one the month has', () => {
  expect(addMonths(gregorian, date(2026, 0, 31), 1)).toEqual(date(2026, 1, 28));
  expect(addMonths(gregorian, date(2026, 0, 31), -1)).toEqual(date(2025, 11, 31));
  expect(addMonths(gregorian, date(2026, 0, 31), -25)).toEqual(date(2023, 11, 31));
});

test('festivals name days of their month, or add days after it', () => {
  const withFestivals = (festivals: { name: string; day: number; length: number }[]) => ({
    ...harptos,
    months: [{ name: 'Hammer', days: 30, festivals }],
  });
  const inside = withFestivals([
    { name: 'Fair', day: 5, length: 3 },
    { name: 'Vigil', day: 29, length: 3 },
  ]);
  expect([...monthShape(inside, 1, 0).named.keys()]).toEqual([5, 6, 7, 29, 30]);
  expect(monthShape(inside, 1, 0).extra).toEqual([]);

  const after = withFestivals([
    { name: 'Late', day: 40, length: 2 },
    { name: 'Early', day: 31, length: 1 },
  ]);
  expect(monthShape(after, 1, 0).extra).toEqual([
    { day: 31, name: 'Early' },
    { day: 32, name: 'Late' },
    { day: 33, name: 'Late' },
  ]);

  const flamerule = 6;
  expect(festivalOn(harptos, date(1492, flamerule, 32))).toBe('Shieldmeet');
  expect(festivalOn(harptos, date(1493, flamerule, 32))).toBeUndefined();
  expect(formatDate(harptos, date(1493, flamerule, 32))).toBe('Flamerule 1493 DR');
});

test('weeks run on, or start again each month and leave out the days between', () => {
  const weekday = (def: CalendarDef, on: CalDate) => def.weekdays[weekdayOf(def, on) ?? -1];
  expect(weekday(gregorian, date(2026, 0, 1))).toBe('Thursday');
  expect(weekday(gregorian, date(2024, 1, 29))).toBe('Thursday');
  expect(weekday(gregorian, date(-1, 11, 31))).toBe('Friday');
  expect(weekday(harptos, date(1492, 1, 1))).toBe('First-day');
  expect(weekday(harptos, date(1492, 0, 31))).toBeUndefined();
});

test('a day of another year says which', () => {
  const on = (month: number, year = 1492) => dayOfDate(harptos, date(year, month, 2));
  expect(formatDayOn(harptos, on(6), on(0))).toBe('2 Hammer');
  expect(formatDayOn(harptos, on(6), on(0, 1493))).toBe('2 Hammer 1493 DR');
});
