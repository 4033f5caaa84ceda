import { timeText } from '@shared/calendar/clock';
import { type EventOccurrence, endOf } from '@shared/calendar/events';
import type { CalendarAct } from '@shared/calendar/requests';

/** What the hour says of an event or act of today: when it is, and whether it is over. */
export function whenToday(
  item: EventOccurrence | Pick<CalendarAct, 'startMin' | 'endMin'>,
  clockMin: number,
) {
  const { startMin } = item;
  if ('event' in item && item.event.allDay) return { when: 'today', isPassed: false };
  const isPassed = ('event' in item ? endOf(item) : item.endMin) < clockMin;
  return { when: startMin < clockMin && !isPassed ? 'now' : timeText(startMin), isPassed };
}
