import { dayOfMinutes } from '@shared/calendar/clock';
import { type CalEvent, occurrences } from '@shared/calendar/events';
import type { CalendarAct, CalendarView } from '@shared/calendar/requests';
import { eventsOfCard } from './eventFromText';

/** How far ahead the next time of a repeated event is looked for. */
const DAYS_AHEAD = 2000;

/** A card's events with the day that counts now, the earliest first, and the acts it is part of. */
export function cardDates(
  { def, events, acts }: CalendarView,
  cardId: string,
  today: number,
): { events: { event: CalEvent; day: number }[]; beats: CalendarAct[] } {
  const dayOf = (event: CalEvent) => {
    const next =
      event.repeat === 'none' ? [] : occurrences(def, [event], today, today + DAYS_AHEAD);
    return next[0]?.startDay ?? dayOfMinutes(event.start);
  };
  return {
    events: eventsOfCard(events, cardId)
      .map((event) => ({ event, day: dayOf(event) }))
      .sort((a, b) => a.day - b.day),
    beats: acts.filter(({ cardIds }) => cardIds.includes(cardId)),
  };
}
