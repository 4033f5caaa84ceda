import { CALENDAR_PRESETS } from '@shared/calendar/presets';
import { expect, test } from 'vitest';
import { steppedDay, weekDaysOf } from './viewDays';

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
