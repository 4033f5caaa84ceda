import { expect, test } from 'vitest';
import { dayOfDate, formatDay } from './dates';
import type { CalendarDef, CalMoon } from './definition';
import { fullMoonName, moonNames, nextFullMoon } from './moonNames';
import { presetCalendar } from './presets';

const gregorian = presetCalendar('gregorian')!;
const [luna] = gregorian.moons as [CalMoon];

function nameOn(date: [month: number, day: number], moon: Partial<CalMoon>, def = gregorian) {
  const [month, day] = date;
  return fullMoonName(def, { ...luna, ...moon }, dayOfDate(def, { year: 2026, month, day }));
}
const withSeasons = (...names: string[]): CalendarDef => ({
  ...gregorian,
  seasons: names.map((name, month) => ({ name, month, day: 1, colour: '#8a7a5a' })),
});

test.each([
  { what: 'the first of the year', name: nameOn([0, 3], {}), is: 'Wolf Moon' },
  {
    what: 'the same in a fantasy world',
    name: nameOn([0, 3], { naming: 'fantasy' }),
    is: 'Frostfang Moon',
  },
  { what: 'a second one in a month', name: nameOn([0, 31], { cycle: 29.5 }), is: 'Blue Moon' },
  { what: 'one that is full every week', name: nameOn([3, 8], { cycle: 8 }), is: 'April Moon' },
  { what: 'a rare one, by its season', name: nameOn([9, 1], { cycle: 100 }), is: 'Leaffall Moon' },
  {
    what: 'a rare one in a season of its own kind',
    name: nameOn([5, 2], { cycle: 100 }, withSeasons('a', 'b', 'c', 'd', 'e', 'Dry')),
    is: 'Greening Moon',
  },
  {
    what: 'a rare one without seasons',
    name: nameOn([5, 2], { cycle: 100 }, withSeasons()),
    is: 'Rime Moon',
  },
  { what: 'none', name: nameOn([0, 3], { naming: 'none', names: ['Mine'] }), is: undefined },
])('$what: $is', ({ name, is }) => {
  expect(name).toBe(is);
});

test('own names come before those of the set, blank ones do not', () => {
  const names = moonNames(gregorian, { ...luna, names: ['Tooth Moon', '  '] });
  expect(names.slice(0, 3)).toEqual(['Tooth Moon', 'Snow Moon', 'Worm Moon']);
});

test('the next full moon is told with its date and name', () => {
  const { day, name } = nextFullMoon(gregorian, luna, 0);
  expect([formatDay(gregorian, day), name]).toEqual(['3 January 2026', 'Wolf Moon']);
});
