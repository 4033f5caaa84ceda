import { dateOfDay } from '@shared/calendar/dates';
import { CalendarDef, type CalMoon } from '@shared/calendar/definition';
import { DEFAULT_MOON_CYCLE } from '@shared/calendar/moons';
import { DEFAULT_CALENDAR_PRESET, presetCalendar } from '@shared/calendar/presets';

/**
 * The calendar as a campaign stores it. One that does not read gives way to the default as a whole,
 * whose moon was then full so many days before Day 1, where older campaigns say so.
 */
export function campaignCalendar(stored: unknown, moonOffsetDays: unknown): CalendarDef {
  const read = CalendarDef.safeParse(stored);
  if (read.success) return read.data;

  const def = presetCalendar(DEFAULT_CALENDAR_PRESET)!;
  const offsetDays = Number(moonOffsetDays ?? 0);
  if (!Number.isFinite(offsetDays) || offsetDays === 0) return def;
  const [{ name, colour }, ...others] = def.moons as [CalMoon, ...CalMoon[]];
  const full = dateOfDay(def, -Math.round(offsetDays));
  const moon = { name, colour, cycle: DEFAULT_MOON_CYCLE, full, manual: true };
  return { ...def, moons: [moon, ...others] };
}
