import { timeText } from '@shared/calendar/clock';
import { type EventOccurrence, endOf } from '@shared/calendar/events';

/** What the hour says of an event of today: when it is, and whether it is over. */
export function whenToday(occurrence: EventOccurrence, clockMin: number) {
  const { event, startMin } = occurrence;
  if (event.allDay) return { when: 'today', isPassed: false };
  const isPassed = endOf(occurrence) < clockMin;
  return { when: startMin < clockMin && !isPassed ? 'now' : timeText(startMin), isPassed };
}
