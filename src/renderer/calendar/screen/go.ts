import { useWindow } from '@renderer/store/useWindow';
import { MINUTES_PER_DAY } from '@shared/calendar/clock';
import { type CalendarMode, calendarPlace } from '../calendarPlace';
import { openEvent } from '../events/openEvent';
import type { Beat } from './dayItems';

/* What a press in any view of the calendar does. */

export function go(day: number | null, mode?: CalendarMode): void {
  void calendarPlace.goTo(mode ? { day, mode } : { day });
}

/** From midnight on: an event without a time is all day. */
export const addEvent = (day: number): void => openEvent({ start: day * MINUTES_PER_DAY });

export function openBeat({ storylineId }: Pick<Beat, 'storylineId'>): void {
  useWindow.setState({ timelineFocus: storylineId });
  void useWindow.getState().goTo('timeline');
}
