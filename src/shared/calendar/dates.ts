import { setDateFormatter } from './clock';
import type { CalDate, CalendarDef, CalMonth } from './definition';

/*
 * Dates are worked out through absolute days: whole days since day 1 of month 0 of year 0. Campaign
 * days count from the calendar's start date.
 */

export interface MonthShape {
  /** The month's own days that year, leap days included. */
  readonly days: number;
  /** Festival days that follow them, with their number in the month. */
  readonly extra: readonly { day: number; name: string }[];
  /** Festivals on the month's own days. */
  readonly named: ReadonlyMap<number, string>;
}

export function monthShape(def: CalendarDef, year: number, month: number): MonthShape {
  const { months } = yearShape(eraOf(def, year, month).reckoning, year);
  return months[month] ?? months.at(-1)!;
}

/** All its days, festival days after its end included. */
export function monthLength(def: CalendarDef, year: number, month: number): number {
  return lengthOf(monthShape(def, year, month));
}

export function yearLength(def: CalendarDef, year: number): number {
  return yearStart(def, year + 1) - yearStart(def, year);
}

/** The absolute day on which the year begins. */
export const yearStart = (def: CalendarDef, year: number): number => monthStart(def, year, 0);

/** The absolute day of a date. A day past the month's end counts on into the months after it. */
export function absOf(def: CalendarDef, { year, month, day }: CalDate): number {
  return monthStart(def, year, month) + day - 1;
}

/** The absolute day on which a month begins; past the last one, that is the next year. */
function monthStart(def: CalendarDef, year: number, month: number): number {
  if (month >= def.months.length) return monthStart(def, year + 1, 0);
  const { reckoning, shift } = eraOf(def, year, month);
  return monthStartIn(reckoning, year, month) + shift;
}

/** Beyond these, numbers are too rough to count days with. */
const LAST_DAY = 1e12;

export function dateOfAbs(def: CalendarDef, day: number): CalDate {
  const abs = Math.max(-LAST_DAY, Math.min(day, LAST_DAY)) || 0;
  const { reckoning, shift } = erasOf(def).findLast(({ firstDay }) => firstDay <= abs)!;
  const year = yearOfAbs(reckoning, abs - shift);
  const { starts } = yearShape(reckoning, year);
  const dayOfYear = abs - shift - yearStartIn(reckoning, year);
  const month = starts.findLastIndex((start) => start <= dayOfYear);
  return { year, month, day: dayOfYear - starts[month]! + 1 };
}

export function dayOfDate(def: CalendarDef, date: CalDate): number {
  return absOf(def, date) - absOf(def, def.start);
}

export function dateOfDay(def: CalendarDef, day: number): CalDate {
  return dateOfAbs(def, absOf(def, def.start) + day);
}

/** The date so many months later or, below 0, earlier. A day the month doesn't have becomes its last. */
export function addMonths(def: CalendarDef, date: CalDate, months: number): CalDate {
  const monthCount = date.year * def.months.length + date.month + months;
  const year = Math.floor(monthCount / def.months.length);
  const month = monthCount - year * def.months.length;
  return { year, month, day: Math.min(date.day, monthShape(def, year, month).days) };
}

/** "1492 DR" */
export function yearText(def: CalendarDef, year: number): string {
  return def.yearLabel ? `${year} ${def.yearLabel}` : String(year);
}

/** "1 Hammer 1492 DR", or "Midwinter 1492 DR" on a day between two months. */
export function formatDate(def: CalendarDef, date: CalDate, withYear = true): string {
  const monthName = (def.months[date.month] ?? def.months.at(-1)!).name;
  const { days, extra } = monthShape(def, date.year, date.month);
  const text =
    date.day <= days ? `${date.day} ${monthName}` : (extra[date.day - days - 1]?.name ?? monthName);
  return withYear ? `${text} ${yearText(def, date.year)}` : text;
}

export function formatDay(def: CalendarDef, day: number, withYear = true): string {
  return formatDate(def, dateOfDay(def, day), withYear);
}

/** A day as it is told on another one: of another year, it says which. */
export const formatDayOn = (def: CalendarDef, today: number, day: number): string =>
  formatDay(def, day, dateOfDay(def, day).year !== dateOfDay(def, today).year);

/** From now on every clock text of this process shows this calendar's dates. */
export function useCalendar(def: CalendarDef): void {
  setDateFormatter((day) => formatDay(def, day));
}

/** The index of the date's weekday; festival days between months have none. */
export function weekdayOf(def: CalendarDef, date: CalDate): number | undefined {
  if (date.day > monthShape(def, date.year, date.month).days) return undefined;
  const weekLength = def.weekdays.length;
  return def.weeksRestart
    ? (date.day - 1) % weekLength
    : remainder(absOf(withoutFestivals(def), date) + def.weekdayOffset, weekLength);
}

const ownDays = new WeakMap<CalendarDef, CalendarDef>();

/** The calendar with nothing but the months' own days: those that weeks are made of. */
export function withoutFestivals(def: CalendarDef): CalendarDef {
  let bare = ownDays.get(def);
  if (!bare) {
    const strip = <T extends Pick<CalendarDef, 'months'>>(part: T): T => ({
      ...part,
      months: part.months.map(({ festivals: _, ...month }) => month),
    });
    bare = { ...strip(def), earlier: def.earlier?.map(strip) };
    ownDays.set(def, bare);
  }
  return bare;
}

export function festivalOn(def: CalendarDef, date: CalDate): string | undefined {
  const { days, extra, named } = monthShape(def, date.year, date.month);
  return date.day <= days ? named.get(date.day) : extra[date.day - days - 1]?.name;
}

/** The value within 0 to `size`, also for values below 0. */
function remainder(value: number, size: number): number {
  return ((value % size) + size) % size;
}

interface YearShape {
  months: MonthShape[];
  /** The day of the year, from 0, on which each month begins. */
  starts: number[];
  length: number;
}

/** What the years have in common as long as nobody changes the months. */
interface Reckoning {
  /** The leap rules, the one that decides first. */
  rules: CalendarDef['leap'];
  common: YearShape;
  leap: YearShape;
  leapCounts: LeapCount[];
}

/** Summed up, sign × the multiples of `every` between year 0 and a year are the leap years there. */
interface LeapCount {
  every: number;
  sign: number;
}

/** The time from one change of the months to the next. */
interface Era {
  reckoning: Reckoning;
  /** Its first month, counted from year 0, and its first absolute day. */
  firstMonth: number;
  firstDay: number;
  /** What its days are off when they are counted as if the months had always been so. */
  shift: number;
}

const eras = new WeakMap<CalendarDef, Era[]>();

/** The oldest first. They are worked out once for each definition. */
function erasOf(def: CalendarDef): Era[] {
  let found = eras.get(def);
  if (!found) {
    const earlier = (def.earlier ?? []).filter(({ months }) => months.length === def.months.length);
    const first = reckoningOf(earlier[0] ?? def);
    found = [{ reckoning: first, firstMonth: -Infinity, firstDay: -Infinity, shift: 0 }];
    for (const [at, { until }] of earlier.entries()) {
      const before = found.at(-1)!;
      const reckoning = reckoningOf(earlier[at + 1] ?? def);
      const startIn = (reckoning: Reckoning) => monthStartIn(reckoning, until.year, until.month);
      const firstDay = startIn(before.reckoning) + before.shift;
      const firstMonth = until.year * def.months.length + until.month;
      found.push({ reckoning, firstMonth, firstDay, shift: firstDay - startIn(reckoning) });
    }
    eras.set(def, found);
  }
  return found;
}

function eraOf(def: CalendarDef, year: number, month: number): Era {
  const all = erasOf(def);
  if (all.length === 1) return all[0]!;
  const at = year * def.months.length + Math.min(month, def.months.length - 1);
  return all.findLast(({ firstMonth }) => firstMonth <= at)!;
}

function reckoningOf({ months, leap }: Pick<CalendarDef, 'months' | 'leap'>): Reckoning {
  const rules = leap.toSorted((a, b) => b.every - a.every);
  return {
    rules,
    common: shapeYear(months, false),
    leap: shapeYear(months, true),
    leapCounts: leapCountsOf(rules),
  };
}

const isLeap = ({ rules }: Reckoning, year: number): boolean =>
  rules.find(({ every }) => year % every === 0)?.leap ?? false;

const yearShape = (reckoning: Reckoning, year: number): YearShape =>
  isLeap(reckoning, year) ? reckoning.leap : reckoning.common;

function yearStartIn({ common, leap, leapCounts }: Reckoning, year: number): number {
  let leapYears = 0;
  for (const { every, sign } of leapCounts) leapYears += sign * Math.ceil(year / every);
  return year * common.length + leapYears * (leap.length - common.length);
}

const monthStartIn = (reckoning: Reckoning, year: number, month: number): number =>
  yearStartIn(reckoning, year) + yearShape(reckoning, year).starts[month]!;

function shapeYear(all: CalMonth[], isLeap: boolean): YearShape {
  const months = all.map((month) => shapeMonth(month, isLeap));
  const starts: number[] = [];
  let length = 0;
  for (const month of months) {
    starts.push(length);
    length += lengthOf(month);
  }
  return { months, starts, length };
}

function shapeMonth(month: CalMonth, isLeap: boolean): MonthShape {
  const days = month.days + (isLeap ? (month.leapDays ?? 0) : 0);
  const extra: { day: number; name: string }[] = [];
  const named = new Map<number, string>();
  const festivals = (month.festivals ?? [])
    .filter((festival) => isLeap || !festival.leapOnly)
    .toSorted((a, b) => a.day - b.day);
  for (const { name, day, length } of festivals) {
    if (day > days) {
      for (let i = 0; i < length; i++) extra.push({ day: days + extra.length + 1, name });
    } else {
      for (let d = day; d < day + length && d <= days; d++) named.set(d, name);
    }
  }
  return { days, extra, named };
}

function lengthOf(month: MonthShape): number {
  return month.days + month.extra.length;
}

/**
 * A rule decides the years it divides, except those that a rule before it divides too. Those are taken
 * off, years taken off twice are given back, and so on: at most 31 terms for five rules, however far
 * away the year is.
 */
function leapCountsOf(rules: CalendarDef['leap']): LeapCount[] {
  const counts: LeapCount[] = [];
  rules.forEach((rule, index) => {
    if (!rule.leap) return;
    let terms: LeapCount[] = [{ every: rule.every, sign: 1 }];
    for (const before of rules.slice(0, index)) {
      terms = terms.flatMap((term) => [
        term,
        { every: commonMultiple(term.every, before.every), sign: -term.sign },
      ]);
    }
    counts.push(...terms);
  });
  return counts;
}

function commonMultiple(a: number, b: number): number {
  let [rest, divisor] = [a, b];
  while (rest > 0) [rest, divisor] = [divisor % rest, rest];
  return (a / divisor) * b;
}

/** The last year that begins at or before the day, found between the bounds its length allows. */
function yearOfAbs(reckoning: Reckoning, abs: number): number {
  const { common, leap } = reckoning;
  const bounds = [Math.floor(abs / common.length), Math.floor(abs / leap.length)];
  let first = Math.min(...bounds);
  let last = Math.max(...bounds);
  while (first < last) {
    const middle = Math.ceil((first + last) / 2);
    if (yearStartIn(reckoning, middle) <= abs) first = middle;
    else last = middle - 1;
  }
  return first;
}
