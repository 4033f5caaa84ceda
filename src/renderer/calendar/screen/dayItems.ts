import { windowStore } from '@renderer/store/stores';
import { romanNumeral } from '@shared/board/storylineLooks';
import { dayOfMinutes } from '@shared/calendar/clock';
import { type EventOccurrence, occurrences } from '@shared/calendar/events';
import type { CalendarAct, CalendarView } from '@shared/calendar/requests';

export const SHOW_LABELS = {
  events: 'Events',
  beats: 'Acts',
  moons: 'Moons',
  weather: 'Weather',
  festivals: 'Festivals',
};
type Shown = Record<keyof typeof SHOW_LABELS, boolean>;

/** What the calendar shows. Holds until the window closes. */
export const useShown = windowStore<Shown>(() => ({
  events: true,
  beats: true,
  moons: true,
  weather: true,
  festivals: true,
}));

/** An act of a storyline on the calendar; `label` is its numeral there. */
export type Beat = CalendarAct & { label: string };

export interface DayItems {
  occurrences: EventOccurrence[];
  beats: Beat[];
}

export const NOTHING: DayItems = { occurrences: [], beats: [] };

/** What stands on each of these campaign days, both included; a day without anything has no entry. */
export function itemsFor(
  { def, events, acts }: Pick<CalendarView, 'def' | 'events' | 'acts'>,
  shown: Pick<Shown, 'events' | 'beats'>,
  first: number,
  last: number,
): Map<number, DayItems> {
  const items = new Map<number, DayItems>();
  const on = (day: number) => {
    const found = items.get(day) ?? { occurrences: [], beats: [] };
    items.set(day, found);
    return found;
  };
  if (shown.events) {
    for (const occurrence of occurrences(def, events, first, last)) {
      const lastDay = Math.min(occurrence.endDay, last);
      for (let day = Math.max(occurrence.startDay, first); day <= lastDay; day++) {
        on(day).occurrences.push(occurrence);
      }
    }
  }
  if (shown.beats) {
    for (const act of acts) {
      const day = dayOfMinutes(act.startMin);
      if (first <= day && day <= last) {
        on(day).beats.push({ ...act, label: romanNumeral(act.number) });
      }
    }
  }
  return items;
}

/** What stands on a day, in the order in which it begins. */
export function inOrder({ occurrences, beats }: DayItems): (EventOccurrence | Beat)[] {
  return [...occurrences, ...beats].sort((a, b) => a.startMin - b.startMin);
}
