import { useWindow } from '@renderer/store/useWindow';
import { dayOfMinutes, timeText } from '@shared/calendar/clock';
import { formatDay } from '@shared/calendar/dates';

/** "today", "tomorrow", "3 days ago" */
export function relativeDay(day: number, today: number): string {
  const days = day - today;
  if (days === 0) return 'today';
  if (Math.abs(days) === 1) return days > 0 ? 'tomorrow' : 'yesterday';
  return days > 0 ? `in ${days} days` : `${-days} days ago`;
}

/** "1 Hammer 1492 DR · 09:00" */
export function dateTimeText(minutes: number): string {
  const def = useWindow.getState().calendar?.def;
  const time = timeText(minutes);
  return def ? `${formatDay(def, dayOfMinutes(minutes))} · ${time}` : time;
}
