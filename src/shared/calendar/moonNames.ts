import { dateOfDay, yearLength } from './dates';
import type { CalDate, CalendarDef, CalMoon } from './definition';
import { nextPhaseDay } from './moons';
import { seasonOn } from './weather';

/** Twelve names for the year's full moons, and one for a second full moon in a month. */
const MOON_NAME_SETS = {
  real: [
    'Wolf Moon',
    'Snow Moon',
    'Worm Moon',
    'Pink Moon',
    'Flower Moon',
    'Strawberry Moon',
    'Buck Moon',
    'Sturgeon Moon',
    'Harvest Moon',
    "Hunter's Moon",
    'Beaver Moon',
    'Cold Moon',
    'Blue Moon',
  ],
  fantasy: [
    'Frostfang Moon',
    'Hearth Moon',
    'Thaw Moon',
    'Seedling Moon',
    'Blossom Moon',
    'Almiraj Moon',
    'Ember Moon',
    'Thunder Moon',
    'Reaping Moon',
    "Hunter's Moon",
    'Raven Moon',
    'Shroud Moon',
    "Wanderer's Moon",
  ],
};
export const SECOND_IN_MONTH = 12;

/** From winter to autumn, as the patterns below count the seasons. */
const SEASON_MOON_NAMES = ['Rime Moon', 'Greening Moon', 'Sunhigh Moon', 'Leaffall Moon'];
const SEASON_PATTERNS = [/winter/i, /spring/i, /summer/i, /autumn|fall/i];

function fullMoonsPerYear(def: CalendarDef, { cycle }: CalMoon): number {
  return yearLength(def, def.start.year) / cycle;
}

/** What a full moon is named after: a rare one its season, a frequent one only its month. */
export function moonNaming(def: CalendarDef, moon: CalMoon): 'season' | 'month' | 'plain' {
  const perYear = fullMoonsPerYear(def, moon);
  if (perYear < 6) return 'season';
  return perYear > 14 ? 'plain' : 'month';
}

/** The names a moon's full moons take; the DM's own come before those of the set. */
export function moonNames(def: CalendarDef, moon: CalMoon): string[] {
  const { naming = 'real', names = [] } = moon;
  const set = naming === 'none' ? [] : MOON_NAME_SETS[naming];
  const base = moonNaming(def, moon) === 'season' ? SEASON_MOON_NAMES : set;
  return base.map((name, at) => names[at]?.trim() || name);
}

/** The name of a full moon on that campaign day, unless this moon's have none. */
export function fullMoonName(def: CalendarDef, moon: CalMoon, day: number): string | undefined {
  if (moon.naming === 'none') return undefined;
  const date = dateOfDay(def, day);
  const names = moonNames(def, moon);
  switch (moonNaming(def, moon)) {
    case 'plain':
      return `${def.months[date.month]!.name} Moon`;
    case 'season':
      return names[seasonPlace(def, date)];
    case 'month': {
      const before = dateOfDay(def, day - Math.round(moon.cycle));
      const isSecond = isSameMonth(def, before, date);
      const place = Math.floor((date.month * SECOND_IN_MONTH) / def.months.length);
      return names[isSecond ? SECOND_IN_MONTH : place];
    }
  }
}

export function nextFullMoon(def: CalendarDef, moon: CalMoon, fromDay: number) {
  const day = nextPhaseDay(def, moon, fromDay);
  return { day, name: fullMoonName(def, moon, day) };
}

function seasonPlace(def: CalendarDef, date: CalDate): number {
  const season = seasonOn(def, date);
  const name = def.seasons[season]?.name ?? '';
  const place = SEASON_PATTERNS.findIndex((pattern) => pattern.test(name));
  return place < 0 ? Math.max(0, season) % SEASON_MOON_NAMES.length : place;
}

/** Both on days that the month always has. */
function isSameMonth({ months }: CalendarDef, a: CalDate, b: CalDate): boolean {
  const { days } = months[a.month]!;
  return a.year === b.year && a.month === b.month && a.day <= days && b.day <= days;
}
