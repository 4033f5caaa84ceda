import { timeText } from '@shared/calendar/clock';
import type { EventOccurrence } from '@shared/calendar/events';

/** What the hour says of an event of today: when it is, and whether it is over. */
export function whenToday({ event, startMin }: EventOccurrence, clockMin: number) {
  if (event.allDay) return { when: 'today', isPassed: false };
  const endMin = startMin + Math.max(0, (event.end ?? event.start) - event.start);
  const isPassed = endMin < clockMin;
  return { when: startMin < clockMin && !isPassed ? 'now' : timeText(startMin), isPassed };
}
