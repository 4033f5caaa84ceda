import { dayOfMinutes, MINUTES_PER_DAY } from '@shared/calendar/clock';
import { type CalEvent, EVENT_COLOURS } from '@shared/calendar/events';

export const REPEAT_LABELS: Record<CalEvent['repeat'], string> = {
  none: 'Never',
  weekly: 'Weekly',
  monthly: 'Monthly',
  yearly: 'Yearly',
};

export const NOON = MINUTES_PER_DAY / 2;

/** An event that is there, or what is known of a new one. */
export type EventDraft =
  | { event: CalEvent }
  | ({ event?: undefined } & Partial<
      Pick<CalEvent, 'start' | 'title' | 'colour' | 'links' | 'source'>
    >);

const newEventId = (): string => crypto.randomUUID();

/** The event to work on. A new one that starts at midnight, or at no known time, is all day. */
export function startEvent(draft: EventDraft, today: number): CalEvent {
  if (draft.event) return draft.event;
  const { start, title = '', colour = EVENT_COLOURS[0], links = [], source } = draft;
  return {
    id: newEventId(),
    title,
    start: start ?? today * MINUTES_PER_DAY + NOON,
    end: null,
    allDay: start === undefined || start % MINUTES_PER_DAY === 0,
    colour,
    notes: '',
    repeat: 'none',
    links,
    known: false,
    showNotes: false,
    source,
  };
}

/** Why the event can't be stored, by the field that is wrong. */
export function eventProblems(event: CalEvent): { title?: string; end?: string } {
  const { title, start, end, allDay } = event;
  const isWrong = end !== null && (allDay ? dayOfMinutes(end) < dayOfMinutes(start) : end <= start);
  return {
    title: title.trim() ? undefined : 'Give the event a title.',
    end: isWrong ? 'The end is before the start.' : undefined,
  };
}

/** As it is stored: an event that lasts all day begins at midnight. */
export function finished({ status: _, ...event }: CalEvent): CalEvent {
  const start = event.allDay ? dayOfMinutes(event.start) * MINUTES_PER_DAY : event.start;
  return { ...event, title: event.title.trim(), start };
}
