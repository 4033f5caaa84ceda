import { useBoard } from '@renderer/store/useBoard';
import { MINUTES_PER_DAY } from '@shared/calendar/clock';
import { openEvent } from '../events/openEvent';
import type { Beat } from './dayItems';

export type CalendarMode = ReturnType<typeof useBoard.getState>['calendarMode'];

/** What a press in any view of the calendar does. */

export function go(day: number | null, mode?: CalendarMode): void {
  void useBoard.getState().showCalendar(day, mode);
}

/** From midnight on: an event without a time is all day. */
export const addEvent = (day: number): void => openEvent({ start: day * MINUTES_PER_DAY });

export function openBeat({ storylineId }: Pick<Beat, 'storylineId'>): void {
  useBoard.setState({ timelineFocus: storylineId });
  void useBoard.getState().goTo('timeline');
}
