import type { CalendarDef, CalMoon } from '@shared/calendar/definition';
import { presetCalendar } from '@shared/calendar/presets';
import { expect, test } from 'vitest';
import {
  addSeason,
  calendarProblem,
  fromPreset,
  leapEvery,
  removeMonth,
  removeSeason,
  setClimate,
  setLeapEvery,
  setOdds,
  withCalendarChanges,
  withFittingStart,
} from './calendarEdits';

const gregorian = presetCalendar('gregorian')!;
const edited = (change: (def: CalendarDef) => Partial<CalendarDef>, def = gregorian) => ({
  ...def,
  ...change(def),
});
const startingIn = (month: number, day = 1) => ({
  ...gregorian,
  start: { year: 2026, month, day },
});

test.each([
  { from: 11, removed: 0, to: 'February' },
  { from: 2, removed: 0, to: 'April' },
  { from: 2, removed: 5, to: 'March' },
])('Day 1 in month $from, without month $removed, is in $to', ({ from, removed, to }) => {
  const { months, start } = edited((def) => removeMonth(def, removed), startingIn(from));
  expect(months[start.month]!.name).toBe(to);
});

test('what another window changed in the calendar meanwhile stays', () => {
  const [moon] = gregorian.moons as [CalMoon];
  const elsewhere = {
    ...gregorian,
    yearLabel: 'DR',
    name: 'Theirs',
    months: gregorian.months.with(0, { name: 'Deepwinter', days: 31 }),
    moons: [
      { ...moon, colour: '#d4523f' },
      { ...moon, name: 'Their moon' },
    ],
  };
  const here = edited((def) => ({
    name: 'Mine',
    months: def.months.with(0, { ...def.months[0]!, days: 30 }).with(2, { name: 'Thaw', days: 31 }),
    moons: [
      { ...moon, name: 'Old Moon' },
      { ...moon, name: 'My moon' },
    ],
  }));
  const both = withCalendarChanges(elsewhere, gregorian, here);
  expect(both).toMatchObject({ name: 'Mine', yearLabel: 'DR' });
  expect(both.months.slice(0, 3)).toMatchObject([
    { name: 'Deepwinter', days: 30 },
    gregorian.months[1],
    { name: 'Thaw' },
  ]);
  expect(both.moons).toEqual([
    { ...moon, name: 'Old Moon', colour: '#d4523f' },
    { ...moon, name: 'Their moon' },
    { ...moon, name: 'My moon' },
  ]);

  // Undone elsewhere, a moon stays away; a month that was taken out here, too.
  const undone = withCalendarChanges(gregorian, elsewhere, { ...elsewhere, yearLabel: '' });
  expect(undone.moons).toEqual(gregorian.moons);
  const shorter = edited((def) => removeMonth(def, 3));
  expect(withCalendarChanges(elsewhere, gregorian, shorter).months).toEqual(shorter.months);
});

test('Day 1 moves to the last day of a month that became too short', () => {
  expect(withFittingStart(startingIn(1, 31)).start.day).toBe(28);
  expect(withFittingStart(startingIn(0, 31)).start.day).toBe(31);
});

test('the first leap rule is set; its exceptions stay', () => {
  const without = edited((def) => setLeapEvery(def, 0));
  expect([leapEvery(gregorian), leapEvery(without)]).toEqual([4, 400]);
  expect(leapEvery(edited((def) => setLeapEvery(def, 5), without))).toBe(5);
  const plain = presetCalendar('plain')!;
  expect(setLeapEvery(plain, 5).leap).toEqual([{ every: 5, leap: true }]);
});

test('seasons take their weather with them', () => {
  const more = edited(addSeason);
  const [spring, summer, autumn, winter] = gregorian.weather;
  expect(more.weather).toEqual([spring, summer, autumn, winter, spring]);
  expect(edited((def) => removeSeason(def, 1)).weather).toEqual([spring, autumn, winter]);
});

test('odds set by hand make the climate one of its own, until another is chosen', () => {
  const own = edited((def) => setOdds(def, 0, 5, 90));
  expect([own.climate, own.weather[0]![5]]).toEqual(['custom', 90]);
  expect(edited((def) => setClimate(def, 'custom'), own).weather).toEqual(own.weather);
  expect(edited((def) => setClimate(def, 'temperate'), own).weather).toEqual(gregorian.weather);
});

test('another calendar keeps the rolls of the weather', () => {
  expect(fromPreset({ ...gregorian, weatherSeed: 77 }, 'harptos').weatherSeed).toBe(77);
});

test.each([
  { what: { name: ' ' }, problem: 'Give the calendar a name.' },
  { what: { months: [{ name: '', days: 30 }] }, problem: 'Give every month a name.' },
  { what: { weekdays: ['  '] }, problem: 'Give every weekday a name.' },
  {
    what: { moons: [{ ...gregorian.moons[0]!, cycle: 0 }] },
    problem: 'A moon is full every 1 to 10,000 days.',
  },
  { what: {}, problem: undefined },
])('$problem', ({ what, problem }) => {
  expect(calendarProblem({ ...gregorian, ...what })).toBe(problem);
});
