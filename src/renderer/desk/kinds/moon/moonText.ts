import { dayOfMinutes } from '@shared/calendar/clock';
import { formatDay } from '@shared/calendar/dates';
import type { CalendarDef, CalMoon } from '@shared/calendar/definition';
import { lookLabel, lookOn } from '@shared/calendar/moonLooks';
import { fullMoonName, nextFullMoon } from '@shared/calendar/moonNames';
import { moonAt } from '@shared/calendar/moons';

export interface MoonText {
  /** "Full moon" */
  phase: string;
  /** "Full in 3 nights" */
  full: string;
  /** Its look, or the name of its next full moon. */
  next?: string;
}

/** What hangs over a calendar without moons. */
export const ONLY_MOON: MoonText = { phase: 'Full moon', full: 'Full tonight' };

export function moonText(def: CalendarDef, moon: CalMoon, minutes: number): MoonText {
  const today = dayOfMinutes(minutes);
  const { name, nightsUntilFull: nights } = moonAt(def, moon, minutes);
  const look = lookOn(moon.looks, today);
  return { phase: name, full: fullText(nights), next: look ? lookText() : fullName() };

  function lookText(): string {
    return lookLabel(look!, today, (day) => formatDay(def, day, false));
  }

  function fullName(): string | undefined {
    const tonight = nights === 0;
    const full = tonight ? fullMoonName(def, moon, today) : nextFullMoon(def, moon, today).name;
    return full && `${tonight ? 'Tonight' : 'Next'}: ${full}`;
  }
}

function fullText(nights: number): string {
  if (nights === 0) return 'Full tonight';
  return nights === 1 ? 'Full in 1 night' : `Full in ${nights} nights`;
}
