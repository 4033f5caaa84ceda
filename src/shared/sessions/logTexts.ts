import { shortened } from '@shared/basics/shortened';
import {
  dayOfMinutes,
  formatDayName,
  MINUTES_PER_HOUR,
  minuteOfDay,
  timeText,
  twoDigits,
} from '@shared/calendar/clock';
import { LOG_KIND_LABELS, type LogView } from './sessionLog';

/** "9:05": the time of day of a campaign minute, as the session log writes it. */
export function logTimeText(minute: number): string {
  const dayMin = minuteOfDay(minute);
  return `${Math.floor(dayMin / MINUTES_PER_HOUR)}:${twoDigits(dayMin % MINUTES_PER_HOUR)}`;
}

/** "12 min" or "1 h 05": how long a log has been recording. */
export function elapsedText(ms: number): string {
  const minutes = Math.max(0, Math.round(ms / 60_000));
  if (minutes < MINUTES_PER_HOUR) return `${minutes} min`;
  return `${Math.floor(minutes / MINUTES_PER_HOUR)} h ${twoDigits(minutes % MINUTES_PER_HOUR)}`;
}

/** What a line says; a line without words of its own says what kind of thing happened, and with whom. */
export function logLineText({
  kind,
  text,
  entityName,
}: Pick<LogView, 'kind' | 'text' | 'entityName'>): string {
  if (kind !== 'meeting') return text || LOG_KIND_LABELS[kind];
  // "Party met Mira" says it all.
  if (text && entityName && text.includes(entityName)) return text;
  return `Met ${entityName ?? 'someone'}${text && `: ${text}`}`;
}

/** What a recap can hold, in characters. */
export const MOST_RECAP = 50_000;

/** The draft of a recap, as much of it as can be kept. */
export const asRecap = (draft: string): string => shortened(draft, MOST_RECAP - 1);

/** What happened, a line each with its time, under the date of each day. */
export function datedText(lines: readonly { atMin: number; text: string }[]): string {
  return lines
    .flatMap(({ atMin, text }, at) => {
      const day = dayOfMinutes(atMin);
      const before = lines[at - 1];
      const isNewDay = !before || dayOfMinutes(before.atMin) !== day;
      return [...(isNewDay ? [formatDayName(day)] : []), `${timeText(atMin)}: ${text}`];
    })
    .join('\n');
}
