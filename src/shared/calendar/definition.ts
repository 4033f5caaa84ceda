import { Colour } from '@shared/basics/schemas';
import { z } from 'zod';
import { CLIMATES } from './climate';

const text = (most: number) => z.string().trim().max(most);
const name = (most: number) => text(most).min(1);
const whole = (least: number, most: number) => z.int().min(least).max(most);

export const CalDate = z.object({
  /** There is a year 0, and there are years before it. */
  year: whole(-100_000, 100_000),
  /** Counted from 0. */
  month: whole(0, 99),
  /** Counted from 1. A day past the month's own days is a festival day after it. */
  day: whole(1, 999),
});
export type CalDate = z.infer<typeof CalDate>;

const Festival = z.object({
  name: name(60),
  /** The day of the month on which it begins. Past the month's end it adds days of its own. */
  day: whole(1, 999),
  length: whole(1, 60),
  leapOnly: z.boolean().optional(),
});
export type Festival = z.infer<typeof Festival>;

const CalMonth = z.object({
  name: name(60),
  /** Without leap days, and without the festival days after its end. */
  days: whole(1, 400),
  leapDays: whole(0, 60).optional(),
  festivals: z.array(Festival).max(30).optional(),
});
export type CalMonth = z.infer<typeof CalMonth>;

const MOON_SHAPES = ['round', 'shattered', 'misshapen', 'cracked', 'eclipse'] as const;

/** How a moon looks over a stretch of nights. */
export const MoonLook = z.object({
  /** The ready look it was made from, or "own". */
  look: name(40),
  colour: Colour.nullable(),
  strength: whole(0, 100),
  shape: z.enum(MOON_SHAPES),
  /** Campaign days, both included; an open end lasts for good. */
  from: whole(-1_000_000, 10_000_000),
  to: whole(-1_000_000, 10_000_000).nullable(),
});
export type MoonLook = z.infer<typeof MoonLook>;

const CalMoon = z.object({
  name: name(60),
  colour: Colour,
  /** Days from one full moon to the next. */
  cycle: z.number().min(1).max(10_000),
  /** A date on which it is full. */
  full: CalDate,
  /** Cycle and full date were set by hand. */
  manual: z.boolean().optional(),
  /** "defunct" is in History. */
  status: z.enum(['active', 'defunct']).optional(),
  /** Which set of full-moon names it uses, and the DM's own names. */
  naming: z.enum(['real', 'fantasy', 'none']).optional(),
  names: z.array(z.string().max(40)).max(13).optional(),
  looks: z.array(MoonLook).max(100).optional(),
});
export type CalMoon = z.infer<typeof CalMoon>;

const Season = z.object({
  name: name(40),
  /** The date on which it begins each year. */
  month: whole(0, 99),
  day: whole(1, 999),
  colour: Colour,
});
export type Season = z.infer<typeof Season>;

const Months = z.array(CalMonth).min(1).max(60);
/** Of the rules whose `every` divides the year, the one with the largest decides. */
const LeapRules = z.array(z.object({ every: whole(1, 10_000), leap: z.boolean() })).max(5);

/** What the months were like before the calendar was changed during the campaign. */
const EarlierMonths = z.object({
  /** The first month that is as it is now, or as the next one in the list says. */
  until: CalDate.pick({ year: true, month: true }),
  months: Months,
  leap: LeapRules,
});
export type EarlierMonths = z.infer<typeof EarlierMonths>;

/** The calendar a campaign runs on. A definition is never changed: every change makes a new one. */
export const CalendarDef = z.object({
  /** The ready calendar it was made from. */
  preset: text(40),
  name: name(80),
  /** Written after the year: "DR" gives 1492 DR. */
  yearLabel: text(20),
  months: Months,
  weekdays: z.array(name(40)).min(1).max(20),
  /** Day 1 of every month starts a new week. Festival days between months belong to none, ever. */
  weeksRestart: z.boolean(),
  leap: LeapRules,
  /** The oldest first; each has as many months as there are now. */
  earlier: z.array(EarlierMonths).max(1_000).optional(),
  /** The weekday of the first day of year 0, when weeks run on. */
  weekdayOffset: whole(0, 19),
  /** The date of Day 1. */
  start: CalDate,
  moons: z.array(CalMoon).max(20),
  seasons: z.array(Season).max(12),
  climate: z.enum(CLIMATES),
  /** Odds of each kind of weather, one row a season. */
  weather: z.array(z.array(z.number().min(0).max(1_000)).length(6)).max(12),
  weatherSeed: whole(0, 2 ** 31),
});
export type CalendarDef = z.infer<typeof CalendarDef>;
