import { formatDay } from '@shared/calendar/dates';
import { CALENDAR_PRESETS, presetCalendar } from '@shared/calendar/presets';
import { expect, test } from 'vitest';
import { steppedDay, viewTitle, weekDaysOf } from './viewDays';

test.each(CALENDAR_PRESETS)('the arrows of a week pass no day of $name by', (def) => {
  for (const by of [1, -1]) {
    const passed = new Set<number>();
    for (let day = 0, weeks = 0; weeks < 60; weeks++, day = steppedDay(def, day, 'week', by)) {
      for (const seen of weekDaysOf(def, day)) passed.add(seen * by);
    }
    const days = [...passed].sort((a, b) => a - b);
    expect(days.at(-1)! - days[0]! + 1).toBe(days.length);
    expect(days.length).toBeGreaterThan(300);
  }
});

test('a festival between two months stands in its week where weeks run on', () => {
  const gregorian = presetCalendar('gregorian')!;
  const [january, ...others] = gregorian.months;
  const festivals = [{ name: 'Midwinter', day: 32, length: 1 }];
  const def = { ...gregorian, months: [{ ...january!, festivals }, ...others] };
  const names = weekDaysOf(def, 31).map((day) => formatDay(def, day, false));
  expect(names.slice(4)).toEqual(['30 January', '31 January', 'Midwinter', '1 February']);
  expect(names).toHaveLength(8);
  const titles = [10, 31].map((day) => viewTitle(def, day, 'week'));
  expect(titles).toEqual(['5 – 11 January 2026', '26 January – 1 February 2026']);
  expect(steppedDay(def, 31, 'week', 1)).toBe(38);
});
