import { dateOfDay } from '@shared/calendar/dates';
import type { CalendarDef, CalMoon } from '@shared/calendar/definition';
import { DEFAULT_MOON_CYCLE } from '@shared/calendar/moons';
import { presetCalendar } from '@shared/calendar/presets';

export const MOST_MOONS = 20;

/** Changes a list of moons from its newest state. */
export type ChangeMoons = (change: (moons: CalMoon[]) => CalMoon[]) => void;

/** The same moon in the ready calendar that this one was made from. */
export const readyMoon = ({ preset }: CalendarDef, at: number): CalMoon | undefined =>
  presetCalendar(preset)?.moons[at];

export function aNewMoon(def: CalendarDef, today: number): CalMoon {
  return fullToday(def, today, {
    name: 'New moon',
    colour: '#9cc3e0',
    cycle: DEFAULT_MOON_CYCLE,
  });
}

/** White, red and black. */
const THREE_MOONS = [
  { name: 'Solinari', colour: '#e8ecf2', cycle: 36 },
  { name: 'Lunitari', colour: '#d4523f', cycle: 28 },
  { name: 'Nuitari', colour: '#3a3a44', cycle: 8 },
];

export const threeMoons = (def: CalendarDef, today: number): CalMoon[] =>
  THREE_MOONS.map((moon) => fullToday(def, today, moon));

function fullToday(
  def: CalendarDef,
  today: number,
  moon: Pick<CalMoon, 'name' | 'colour' | 'cycle'>,
): CalMoon {
  return { ...moon, full: dateOfDay(def, today), manual: true };
}

/** In History nobody can mend what was left half typed. */
export const putAway = (moon: CalMoon): CalMoon => ({
  ...moon,
  status: 'defunct',
  name: moon.name.trim() ? moon.name : 'Nameless moon',
  cycle: isCycle(moon) ? moon.cycle : DEFAULT_MOON_CYCLE,
});

const isCycle = ({ cycle }: CalMoon): boolean => cycle >= 1 && cycle <= 10_000;

/** Why a list of moons can't be stored. */
export function moonProblem(moons: readonly CalMoon[]): string | undefined {
  if (moons.some(({ name }) => !name.trim())) return 'Give every moon a name.';
  if (!moons.every(isCycle)) return 'A moon is full every 1 to 10,000 days.';
}
