import type { CalEvent } from '@shared/calendar/events';

/** An event on Day 1; a test gives only what it is about. */
export function anEvent(event: Partial<CalEvent> = {}): CalEvent {
  return {
    id: 'event',
    title: 'Salt market',
    start: 0,
    end: null,
    allDay: false,
    colour: '#3f7a3a',
    notes: '',
    repeat: 'none',
    links: [],
    known: false,
    showNotes: false,
    ...event,
  };
}
