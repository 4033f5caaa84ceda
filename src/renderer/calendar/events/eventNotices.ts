import { dayOfMinutes, durationText, MINUTES_PER_HOUR, timeText } from '@shared/calendar/clock';
import { formatDayOn } from '@shared/calendar/dates';
import type { CalendarDef } from '@shared/calendar/definition';
import { type CalEvent, eventsStarted, occurrences } from '@shared/calendar/events';

/** What the game master is told of an event: that it lies ahead, or has begun. */
export interface EventNotice {
  event: CalEvent;
  startMin: number;
}

/**
 * What the game master is told when the clock moves on from one minute to another: what is to be
 * remembered of what lies ahead, then what has begun since. What repeats is told once, by its last time.
 */
export function eventNotices(
  def: CalendarDef,
  events: readonly CalEvent[],
  previous: number,
  now: number,
): EventNotice[] {
  if (now <= previous) return [];
  const begun = events
    .filter(({ notify }) => notify !== false)
    .flatMap((event) => eventsStarted(def, [event], previous, now, 1));

  const longest = Math.max(0, ...events.map(({ remindBefore }) => remindBefore ?? 0));
  const ahead = longest
    ? occurrences(def, events, dayOfMinutes(now), dayOfMinutes(now + longest))
    : [];
  const isDue = ({ event: { remindBefore }, startMin }: EventNotice) => {
    const at = startMin - (remindBefore ?? 0);
    return at < startMin && startMin > now && previous < at && at <= now;
  };
  return [...ahead.filter(isDue), ...begun].map(({ event, startMin }) => ({ event, startMin }));
}

/** All there is to tell since it was read last: what lies ahead, what happens once, then the newest. */
export function withNotices(
  held: readonly EventNotice[],
  added: readonly EventNotice[],
  now: number,
): EventNotice[] {
  const isToldAnew = ({ event }: EventNotice) =>
    added.some((notice) => notice.event.id === event.id);
  const rank = ({ event, startMin }: EventNotice) =>
    startMin > now ? 0 : event.repeat === 'none' ? 1 : 2;
  return [...held.filter((notice) => !isToldAnew(notice)), ...added].sort(
    (a, b) => rank(a) - rank(b) || b.startMin - a.startMin,
  );
}

/** "In 1 h · 23:10", "Starting now · 23:10", "14 Marrowtide · 23:10" */
export function noticeText(
  def: CalendarDef,
  { event: { allDay }, startMin }: EventNotice,
  now: number,
): string {
  const day = dayOfMinutes(startMin);
  const isNow = day === dayOfMinutes(now) && (allDay || now - startMin < MINUTES_PER_HOUR);
  const when =
    startMin > now
      ? `In ${durationText(startMin - now)}`
      : isNow
        ? 'Starting now'
        : formatDayOn(def, dayOfMinutes(now), day);
  return allDay ? when : `${when} · ${timeText(startMin)}`;
}
