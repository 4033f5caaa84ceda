import { dayOfMinutes, MINUTES_PER_DAY } from '@shared/calendar/clock';
import type { CalendarDef, CalMoon } from '@shared/calendar/definition';
import { lookOn } from '@shared/calendar/moonLooks';
import { activeMoons, moonAt } from '@shared/calendar/moons';

/** A night is shown as it is at ten in the evening. */
export const TEN_PM = 22 * 60;

/** The moons of a campaign day: today's as they are now, those of other days as at night. */
export function moonsOn(def: CalendarDef, day: number, clockMin: number | null) {
  const isToday = clockMin !== null && dayOfMinutes(clockMin) === day;
  const minutes = isToday ? clockMin : day * MINUTES_PER_DAY + TEN_PM;
  return activeMoons(def).map((moon) => {
    const { phase, name } = moonAt(def, moon, minutes);
    return { moon, phase, phaseName: name, look: lookOn(moon.looks, day) };
  });
}

/** Whether the moon becomes full in the course of that day. */
export function becomesFull(def: CalendarDef, moon: CalMoon, day: number): boolean {
  const phaseOn = (day: number) => moonAt(def, moon, day * MINUTES_PER_DAY).phase;
  return phaseOn(day) <= 0.5 && 0.5 < phaseOn(day + 1);
}
