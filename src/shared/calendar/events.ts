import { compareNames } from '@shared/basics/byName';
import { Colour, LAST_MINUTE } from '@shared/basics/schemas';
import { z } from 'zod';
import { dayOfMinutes, MINUTES_PER_DAY } from './clock';
import {
  addMonths,
  dateOfDay,
  dayOfDate,
  monthLength,
  monthShape,
  weekdayOf,
  yearLength,
} from './dates';
import type { CalendarDef } from './definition';

export const EventLink = z.object({
  kind: z.enum(['card', 'secret', 'storyline']),
  id: z.string().min(1).max(64),
});
export type EventLink = z.infer<typeof EventLink>;

/** A campaign minute that may lie before Day 1: the world has a history. */
export const EventMinute = z
  .int()
  .min(-LAST_MINUTE, 'too far before Day 1')
  .max(LAST_MINUTE, 'too far after Day 1');

export const NOTES_LENGTH = 20_000;
/** The earliest reminder: 60 days before. */
export const LAST_REMINDER = 60 * MINUTES_PER_DAY;

/** Something that happens in the world, whether the party is there or not. */
export const CalEvent = z.object({
  id: z.string().min(1).max(64),
  title: z.string().trim().min(1, 'an event needs a title').max(200),
  start: EventMinute,
  /** None, or one that isn't after the start: it has no end. */
  end: EventMinute.nullable(),
  /** Shown without a time. */
  allDay: z.boolean(),
  colour: Colour,
  notes: z.string().max(NOTES_LENGTH),
  repeat: z.enum(['none', 'weekly', 'monthly', 'yearly']),
  links: z.array(EventLink).max(50),
  /** The party knows of it, and whether the notes are shown to it as well. */
  known: z.boolean(),
  showNotes: z.boolean(),
  /** Whether the game master is told when it starts; left out, that is so. */
  notify: z.boolean().optional(),
  /** Minutes before the start at which the game master is reminded. */
  remindBefore: z.int().min(1).max(LAST_REMINDER).nullish(),
  /** Where it came from, such as the text a date was read from. */
  source: z.string().trim().max(300).optional(),
  /** "defunct" is in History. */
  status: z.enum(['active', 'defunct']).optional(),
});
export type CalEvent = z.infer<typeof CalEvent>;

/** The swatches offered for an event. */
export const EVENT_COLOURS = [
  '#2f6f8f',
  '#8e2a1d',
  '#3f7a3a',
  '#6b4f8f',
  '#9c4f1f',
  '#5c6b73',
  '#7a3a5a',
  '#b8862b',
  '#3a3a3a',
] as const;

export interface EventOccurrence {
  event: CalEvent;
  /** Campaign days, both included. */
  startDay: number;
  endDay: number;
  startMin: number;
}

/** The campaign minute at which it is over; without an end it is as soon as it has begun. */
export function endOf({ event: { start, end }, startMin }: EventOccurrence): number {
  return startMin + Math.max(0, (end ?? start) - start);
}

/** What touches these campaign days, both included, in the order in which it begins. */
export function occurrences(
  def: CalendarDef,
  events: readonly CalEvent[],
  fromDay: number,
  toDay: number,
): EventOccurrence[] {
  const found: EventOccurrence[] = [];
  for (const event of events) {
    if (event.status === 'defunct') continue;
    const firstDay = dayOfMinutes(event.start);
    const toEnd = event.end && event.end > event.start ? dayOfMinutes(event.end) - firstDay : 0;
    // After two years it has begun again, however long a month or a leap year is.
    const reach = event.repeat === 'none' ? toEnd : Math.min(toEnd, 2 * yearLength(def, 0));
    const minute = event.start - firstDay * MINUTES_PER_DAY;
    const days = daysOf(def, event.repeat, firstDay, fromDay - reach, toDay + reach);
    days.forEach((startDay, at) => {
      // Something that lasts until it begins again goes on without an end: it is there once on each day.
      const endDay = Math.min(startDay + toEnd, (days[at + 1] ?? Number.POSITIVE_INFINITY) - 1);
      if (startDay > toDay || endDay < fromDay) return;
      found.push({ event, startDay, endDay, startMin: startDay * MINUTES_PER_DAY + minute });
    });
  }
  return found.sort(
    (a, b) => a.startMin - b.startMin || compareNames(a.event.title, b.event.title),
  );
}

/** The days between `from` and `to` on which something begins that first began on `firstDay`. */
function daysOf(
  def: CalendarDef,
  repeat: CalEvent['repeat'],
  firstDay: number,
  from: number,
  to: number,
): number[] {
  if (repeat === 'none') return from <= firstDay && firstDay <= to ? [firstDay] : [];
  if (repeat === 'weekly') return sameWeekdays(def, firstDay, Math.max(firstDay, from), to);
  const days: number[] = [];
  const first = dateOfDay(def, firstDay);
  const near = dateOfDay(def, Math.max(firstDay, from));
  const step = repeat === 'monthly' ? 1 : def.months.length;
  const monthsBefore = (near.year - first.year) * def.months.length + near.month - first.month;
  for (let at = Math.max(0, Math.floor(monthsBefore / step) - 1) * step; ; at += step) {
    const { year, month } = addMonths(def, { ...first, day: 1 }, at);
    // The 31st falls on the last day of a shorter month; a festival after the month stays one.
    const day = Math.min(first.day, monthLength(def, year, month));
    const campaignDay = dayOfDate(def, { year, month, day });
    if (campaignDay > to) return days;
    if (campaignDay >= from) days.push(campaignDay);
  }
}

/**
 * The days with the weekday of another. A festival between two months has none: it comes back after as many
 * days as a week has.
 */
function sameWeekdays(def: CalendarDef, likeDay: number, from: number, to: number): number[] {
  const week = def.weekdays.length;
  const days: number[] = [];
  const weekday = weekdayOf(def, dateOfDay(def, likeDay));
  if (weekday === undefined) {
    const weeksBefore = Math.ceil((from - likeDay) / week);
    for (let day = likeDay + weeksBefore * week; day <= to; day += week) days.push(day);
    return days;
  }
  let month = { ...dateOfDay(def, from), day: 1 };
  for (;;) {
    const start = dayOfDate(def, month);
    if (start > to) return days;
    const first = (weekday - weekdayOf(def, month)! + week) % week;
    const ownDays = monthShape(def, month.year, month.month).days;
    for (let at = first; at < ownDays; at += week) {
      if (from <= start + at && start + at <= to) days.push(start + at);
    }
    month = addMonths(def, month, 1);
  }
}

/**
 * What began after one campaign minute and up to the other, in that order. `most` leaves the last
 * ones: a century of market days is quickly looked through from its end.
 */
export function eventsStarted(
  def: CalendarDef,
  events: readonly CalEvent[],
  previous: number,
  now: number,
  most = Number.POSITIVE_INFINITY,
): EventOccurrence[] {
  if (now <= previous) return [];
  const firstDay = dayOfMinutes(previous);
  const lastDay = dayOfMinutes(now);
  for (let days = most < Number.POSITIVE_INFINITY ? 30 : lastDay - firstDay; ; days *= 4) {
    const from = Math.max(firstDay, lastDay - days);
    // What began earlier and still runs on the first of these days is only part of the rest.
    const after = from > firstDay ? from * MINUTES_PER_DAY - 1 : previous;
    const started = occurrences(def, events, from, lastDay).filter(
      ({ startMin }) => after < startMin && startMin <= now,
    );
    if (from === firstDay || started.length >= most) return started.slice(-most);
  }
}
