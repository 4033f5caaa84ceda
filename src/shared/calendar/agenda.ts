import { dayOfMinutes, timeText } from './clock';
import { dateOfDay, festivalOn, formatDay, monthShape } from './dates';
import { endOf, occurrences } from './events';
import type { CalendarView } from './requests';

const FURTHEST_DAYS = 400;
const MOST_LINES = 20;
export const ACT_COLOUR = '#5c6b73';

/** Something that comes next in the world. */
export interface AgendaLine {
  key: string;
  title: string;
  colour: string;
  day: number;
  /** "Tomorrow · 18:00" */
  when: string;
  /** "14 Marrowtide 1123" */
  date: string;
  /** For the sign before the first line of a day: "Mar" and "14", or a festival's name. */
  sign: { name: string; number: number | null } | null;
}

/** Events and acts from the clock on, the nearest first. */
export function agenda(
  { def, events, acts }: Pick<CalendarView, 'def' | 'events' | 'acts'>,
  clockMin: number,
): AgendaLine[] {
  const today = dayOfMinutes(clockMin);
  const fromEvents = occurrences(def, events, today, today + FURTHEST_DAYS)
    .filter((occurrence) => occurrence.event.allDay || endOf(occurrence) >= clockMin)
    .map((occurrence) => {
      const { event, startDay, endDay, startMin } = occurrence;
      const { id, title, colour, allDay } = event;
      const isRunning = startDay < today || (!allDay && startMin < clockMin);
      const until = endDay > today ? formatDay(def, endDay, false) : timeText(endOf(occurrence));
      const time = allDay ? 'all day' : isRunning ? `until ${until}` : timeText(startMin);
      return { key: `${id} ${startDay}`, title, colour, minute: startMin, time, isRunning };
    });
  const fromActs = acts
    .filter(({ startMin }) => startMin >= clockMin)
    .map(({ id, title, startMin }) => ({
      key: id,
      title,
      colour: ACT_COLOUR,
      minute: startMin,
      time: timeText(startMin),
      isRunning: false,
    }));
  const lines = [...fromEvents, ...fromActs]
    .sort((a, b) => a.minute - b.minute)
    .slice(0, MOST_LINES);

  let before: number | null = null;
  return lines.map(({ minute, time, isRunning, ...line }) => {
    // What lasts since an earlier day is a thing of today.
    const day = Math.max(today, dayOfMinutes(minute));
    const isFirst = day !== before;
    before = day;
    return {
      ...line,
      day,
      when: `${isRunning ? 'Now' : dayWords(day - today)} · ${time}`,
      date: formatDay(def, day),
      sign: isFirst ? signOf(def, day) : null,
    };
  });
}

function dayWords(days: number): string {
  if (days === 0) return 'Today';
  return days === 1 ? 'Tomorrow' : `In ${days} days`;
}

function signOf(def: CalendarView['def'], day: number): AgendaLine['sign'] {
  const date = dateOfDay(def, day);
  const monthName = def.months[date.month]!.name;
  if (date.day <= monthShape(def, date.year, date.month).days) {
    return { name: monthName.slice(0, 3), number: date.day };
  }
  return { name: (festivalOn(def, date) ?? monthName).slice(0, 5), number: null };
}
