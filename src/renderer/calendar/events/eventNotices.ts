import { dayOfMinutes } from '@shared/calendar/clock';
import type { CalendarDef } from '@shared/calendar/definition';
import { type CalEvent, eventsStarted, occurrences } from '@shared/calendar/events';

export interface EventNotice {
  event: CalEvent;
  startMin: number;
  /** 0 when it starts; for a reminder, the minutes it lies ahead. */
  before: number;
}

/** More than these nobody reads. */
const MOST_NOTICES = 6;

/**
 * What the game master is told when the clock moves on from one minute to another: what started, and
 * what is to be remembered of what still lies ahead. Of a long move only the last notices.
 */
export function eventNotices(
  def: CalendarDef,
  events: readonly CalEvent[],
  previous: number,
  now: number,
): EventNotice[] {
  if (now <= previous) return [];
  const told = events.filter(({ notify }) => notify !== false);
  const started = eventsStarted(def, told, previous, now, MOST_NOTICES).map(
    ({ event, startMin }) => ({ event, startMin, before: 0 }),
  );

  const longest = Math.max(0, ...events.map(({ remindBefore }) => remindBefore ?? 0));
  const ahead = longest
    ? occurrences(def, events, dayOfMinutes(now), dayOfMinutes(now + longest))
    : [];
  const reminders = ahead.flatMap(({ event, startMin }) => {
    const before = event.remindBefore ?? 0;
    const at = startMin - before;
    const isDue = before > 0 && startMin > now && previous < at && at <= now;
    return isDue ? [{ event, startMin, before }] : [];
  });
  return [...started, ...reminders].slice(-MOST_NOTICES);
}

/** Those that are shown, with new ones: what starts takes the place of its reminder. */
export function withNotices(
  held: readonly EventNotice[],
  added: readonly EventNotice[],
): EventNotice[] {
  const isToldAnew = (old: EventNotice) =>
    added.some(({ event, startMin }) => event.id === old.event.id && startMin === old.startMin);
  return [...held.filter((notice) => !isToldAnew(notice)), ...added].slice(-MOST_NOTICES);
}
