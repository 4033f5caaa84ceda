import { anEvent } from '@tests/events';
import { expect, test } from 'vitest';
import { MINUTES_PER_DAY } from './clock';
import { dayOfDate, formatDay } from './dates';
import type { CalendarDef } from './definition';
import { type CalEvent, eventsStarted, occurrences } from './events';
import { shiftFestivals } from './festivals';
import { presetCalendar } from './presets';

const gregorian = presetCalendar('gregorian')!;
const harptos = presetCalendar('harptos')!;

const at = (day: number, hour = 0) => day * MINUTES_PER_DAY + hour * 60;

/** The dates on which an event falls in these campaign days, with the last one of several. */
function datesOf(def: CalendarDef, event: Partial<CalEvent>, from: number, to: number): string[] {
  return occurrences(def, [anEvent(event)], from, to).map(({ startDay, endDay }) => {
    const days = startDay === endDay ? [startDay] : [startDay, endDay];
    return days.map((day) => formatDay(def, day, false)).join(' to ');
  });
}

test.each([
  {
    what: 'weekly keeps its weekday, past the festivals between months',
    def: harptos,
    event: { repeat: 'weekly', start: at(2) },
    dates: ['3 Hammer', '13 Hammer', '23 Hammer', '3 Alturiak', '13 Alturiak'],
    from: 0,
    to: 45,
  },
  {
    what: 'monthly on the 31st falls on the last day of a shorter month',
    def: gregorian,
    event: { repeat: 'monthly', start: at(30) },
    dates: ['31 January', '28 February', '31 March', '30 April'],
    from: 0,
    to: 125,
  },
  {
    what: 'monthly on a festival falls on the next one, or the last day',
    def: harptos,
    event: { repeat: 'monthly', start: at(30) },
    dates: ['Midwinter', '30 Alturiak', '30 Ches', 'Greengrass'],
    from: 0,
    to: 125,
  },
  {
    what: 'what lasts for centuries and comes back each week is there once a day',
    def: harptos,
    event: { repeat: 'weekly', start: at(0), end: at(500_000) },
    dates: ['1 Marpenoth to 10 Marpenoth'],
    from: 20_000,
    to: 20_000,
  },
  {
    what: 'monthly lasts for its days, and in a month that is shorter until it begins again',
    def: presetCalendar('greyhawk')!,
    event: { repeat: 'monthly', start: at(0), end: at(9) },
    dates: ['1 Coldeven to 10 Coldeven', '1 Growfest to 7 Growfest', '1 Planting to 10 Planting'],
    from: 60,
    to: 91,
  },
  {
    what: 'yearly stays on its festival',
    def: harptos,
    event: { repeat: 'yearly', start: at(30) },
    dates: ['Midwinter', 'Midwinter'],
    from: 0,
    to: 400,
  },
  {
    what: 'what ends after midnight touches both days, also where only the second one is asked for',
    def: harptos,
    event: { start: at(4, 23), end: at(5, 1) },
    dates: ['5 Hammer to 6 Hammer'],
    from: 5,
    to: 5,
  },
  {
    what: 'an end that is not after the start is none',
    def: harptos,
    event: { start: at(4), end: at(4) },
    dates: ['5 Hammer'],
    from: 0,
    to: 9,
  },
  {
    what: 'what is in History does not happen',
    def: harptos,
    event: { status: 'defunct' },
    dates: [],
    from: 0,
    to: 9,
  },
] as const)('$what', ({ def, event, dates, from, to }) => {
  expect(datesOf(def, event, from, to)).toEqual(dates);
});

test('years that nothing is asked about are not walked through', () => {
  const event = { repeat: 'yearly', start: at(30) } as const;
  const year = dayOfDate(harptos, { year: 90_000, month: 0, day: 1 });
  const began = performance.now();
  expect(datesOf(harptos, event, year, year + 365)).toEqual(['Midwinter']);
  expect(performance.now() - began).toBeLessThan(50);
});

test('what begins in the same minute is told by title', () => {
  const events = ['Tide', 'Auction'].map((title) => anEvent({ title }));
  expect(occurrences(harptos, events, 0, 0).map(({ event }) => event.title)).toEqual([
    'Auction',
    'Tide',
  ]);
});

test('a move of the clock passes what begins after the old minute and up to the new one', () => {
  const started = (previous: number, now: number) =>
    eventsStarted(harptos, [anEvent({ start: 600 })], previous, now).length;
  expect([started(540, 600), started(600, 700), started(700, 540), started(540, 599)]).toEqual([
    1, 0, 0, 0,
  ]);
});

test('the last events of a century are the same as the last of all of them', () => {
  const events = [2, 5, 5, 9].map((day) =>
    anEvent({ repeat: 'weekly', start: at(day, 12), title: `Day ${day}` }),
  );
  const once = anEvent({ start: at(36_000, 12), end: at(40_000) });
  const century: [number, number] = [at(1), at(36_500, 12)];
  const all = eventsStarted(harptos, [...events, once], ...century);
  // Three weeks a month.
  expect(all).toHaveLength(4 * 3_598);
  expect(eventsStarted(harptos, [...events, once], ...century, 20)).toEqual(all.slice(-20));
  expect(eventsStarted(harptos, [once], ...century, 20)).toEqual([expect.anything()]);
});

test('festivals move over ordinary days, around the year; those between months stay', () => {
  const galifar = presetCalendar('galifar')!;
  const festivals = shiftFestivals(galifar, 3).map((month) => month.festivals ?? []);
  expect(festivals[0]).toEqual([{ name: 'Long Shadows', day: 1, length: 3 }]);
  expect(festivals[1]![0]).toMatchObject({ name: 'Crystalfall', day: 12 });
  expect(shiftFestivals({ ...galifar, months: shiftFestivals(galifar, 3) }, -3)).toEqual(
    galifar.months,
  );
  expect(shiftFestivals(harptos, 400)).toEqual(harptos.months);
});
