import { dayOfMinutes, MINUTES_PER_DAY } from '../calendar/clock';

/** What every new act ends with, unless the game master adds more. */
export const DEFAULT_OUTCOME = 'If nobody intervenes';

/** Fails unless an act can run from one campaign minute to the other. */
export function checkSpan(startMin: number, endMin: number): void {
  if (endMin <= startMin) throw new Error('An act must end after it starts');
}

/** A new act lasts a day. It follows the last one that is planned, and doesn't begin before today. */
export function newActTimes(
  planned: readonly { plannedEndMin: number }[],
  nowMin: number,
): { startMin: number; endMin: number } {
  const today = dayOfMinutes(nowMin) * MINUTES_PER_DAY;
  const startMin = Math.max(today, ...planned.map(({ plannedEndMin }) => plannedEndMin));
  return { startMin, endMin: startMin + MINUTES_PER_DAY };
}
