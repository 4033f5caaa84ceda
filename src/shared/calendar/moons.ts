import { MINUTES_PER_DAY } from './clock';
import { absOf } from './dates';
import type { CalendarDef, CalMoon } from './definition';

const PHASE_NAMES = [
  'New moon',
  'Waxing crescent',
  'First quarter',
  'Waxing gibbous',
  'Full moon',
  'Waning gibbous',
  'Last quarter',
  'Waning crescent',
] as const;

const FULL = 0.5;

export interface MoonState {
  /** From 0, the new moon, over 0.5, the full moon, up to 1. */
  phase: number;
  name: (typeof PHASE_NAMES)[number];
  /** The lit part, 0 to 1. */
  illumination: number;
  nightsUntilFull: number;
}

/** Days from full moon to full moon where no calendar says otherwise. */
export const DEFAULT_MOON_CYCLE = 29.5;

export function moonFrom(daysSinceFull: number, cycle: number): MoonState {
  const phase = fraction(daysSinceFull / cycle + FULL);
  const name = PHASE_NAMES[Math.round(phase * 8) % 8]!;
  const daysUntilFull = (phase <= FULL ? FULL - phase : FULL + 1 - phase) * cycle;
  return {
    phase,
    name,
    illumination: (1 - Math.cos(2 * Math.PI * phase)) / 2,
    // The nights right after it still count as the full moon.
    nightsUntilFull: name === 'Full moon' && phase >= FULL ? 0 : Math.round(daysUntilFull),
  };
}

export function moonAt(def: CalendarDef, moon: CalMoon, minutes: number): MoonState {
  const startDay = absOf(def, def.start) - absOf(def, moon.full);
  return moonFrom(startDay + minutes / MINUTES_PER_DAY, moon.cycle);
}

/** The moons that are not in History. */
export function activeMoons(def: CalendarDef): CalMoon[] {
  return def.moons.filter((moon) => moon.status !== 'defunct');
}

/** A moon without a calendar, full so many days before Day 1. */
export function plainMoonAt(minutes: number, offsetDays = 0): MoonState {
  return moonFrom(minutes / MINUTES_PER_DAY + offsetDays, DEFAULT_MOON_CYCLE);
}

/** The campaign day, from `fromDay` on, in which the moon becomes full or new. */
export function nextPhaseDay(
  def: CalendarDef,
  moon: CalMoon,
  fromDay: number,
  which: 'full' | 'new' = 'full',
): number {
  const phaseOn = (day: number) => moonAt(def, moon, day * MINUTES_PER_DAY).phase;
  const lastDay = fromDay + Math.ceil(moon.cycle) + 1;
  for (let day = fromDay; day <= lastDay; day++) {
    if (turningPoint(phaseOn(day), phaseOn(day + 1)) === which) return day;
  }
  return fromDay;
}

/** What the moon becomes between two phases that lie close together. */
export function turningPoint(phase: number, next: number): 'full' | 'new' | null {
  if (next < phase) return 'new';
  return phase <= FULL && FULL < next ? 'full' : null;
}

/** The part past the whole number, 0 or more also for values below 0. */
function fraction(value: number): number {
  return value - Math.floor(value);
}
