import { Button } from '@renderer/kit';
import { clearestSpot, type Spot } from '@renderer/kit/clearestSpot';
import { useBackToWork } from '@renderer/kit/useBackToWork';
import { phoneLayout } from '@renderer/store/phoneLayout';
import { query, useWindow } from '@renderer/store/useWindow';
import type { CalEvent } from '@shared/calendar/events';
import { type CSSProperties, type RefObject, useEffect, useRef, useState } from 'react';
import { type EventNotice, eventNotices, noticeText, withNotices } from './eventNotices';
import { openEvent } from './openEvent';

/** More than these nobody reads at the table; in a low window they would lie over its buttons. */
const firstShown = () => (phoneLayout || innerHeight < LOW_PX ? 1 : 3);
const LOW_PX = 760;
/** Long enough to read it between two turns. */
const PHONE_MS = 12_000;

const AWAY_PX = 16;
/** By then a screen that was just opened has its buttons. */
const SETTLED_MS = 400;

/** One note on the events that the campaign clock has passed, over every screen of the main window. */
export function EventNotices() {
  const [notices, setNotices] = useState<EventNotice[]>([]);
  const clockMin = useWindow((s) => s.info?.clockMin);
  const def = useWindow((s) => s.calendar?.def);
  const seen = useRef<number | undefined>(undefined);
  /** Another window has read them already, at a minute that this one hasn't heard of yet. */
  const readAhead = useRef<number | null>(null);
  useEffect(
    () =>
      window.corvane.onNoticesRead((atMin) => {
        if (atMin === seen.current) setNotices([]);
        else readAhead.current = atMin;
      }),
    [],
  );
  useEffect(() => {
    const previous = seen.current;
    seen.current = clockMin;
    const isRead = readAhead.current === clockMin;
    readAhead.current = null;
    const { calendar } = useWindow.getState();
    if (previous === undefined || clockMin === undefined || !calendar) return;
    if (clockMin < previous || isRead) setNotices([]);
    if (isRead) return;
    const added = eventNotices(calendar.def, calendar.events, previous, clockMin);
    if (added.length > 0) setNotices((held) => withNotices(held, added, clockMin));
  }, [clockMin]);

  const place = useRef<HTMLDivElement>(null);
  const [showsAll, setShowsAll] = useState(false);
  usePlace(place, notices);
  useEffect(() => {
    if (!phoneLayout || showsAll || notices.length === 0) return;
    const timer = setTimeout(() => setNotices([]), PHONE_MS);
    return () => clearTimeout(timer);
  }, [notices, showsAll]);

  const backToWork = useBackToWork(notices);
  const shown = showsAll ? notices : notices.slice(0, firstShown());
  const more = notices.length - shown.length;
  const read = () => {
    void query('calendar:noticesRead', { clockMin: clockMin! });
    setNotices([]);
    setShowsAll(false);
  };
  return (
    <div ref={place} className="event-notices" role="status" {...backToWork}>
      {def && clockMin !== undefined && notices.length > 0 && (
        <div className="parchment-note">
          <ul>
            {shown.map((notice) => (
              <li key={notice.event.id} style={{ '--ec': notice.event.colour } as CSSProperties}>
                <p className="hint">{noticeText(def, notice, clockMin)}</p>
                <Button
                  look="link"
                  title="Open"
                  onClick={() => openEvent({ event: newest(notice.event) })}
                >
                  {notice.event.title}
                </Button>
              </li>
            ))}
          </ul>
          <div className="btn-row">
            {more > 0 && (
              <Button look="link" onClick={() => setShowsAll(true)}>
                {more} more
              </Button>
            )}
            <Button onClick={read}>OK</Button>
          </div>
        </div>
      )}
    </div>
  );
}

/** At the edge of the screen, off its buttons. On a phone it has a place of its own, in the head. */
function usePlace(place: RefObject<HTMLElement | null>, notices: readonly EventNotice[]): void {
  const screen = useWindow((s) => s.screen);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another screen has its buttons elsewhere
  useEffect(() => {
    const note = place.current!.firstElementChild as HTMLElement | null;
    if (phoneLayout || !note) return;
    let settling: ReturnType<typeof setTimeout>;
    const put = () => {
      const [x, y] = clearestSpot(note, spotsFor(note));
      place.current!.style.inset = `${y}px auto auto ${x}px`;
    };
    const putSoon = () => {
      clearTimeout(settling);
      settling = setTimeout(put, SETTLED_MS);
    };
    put();
    putSoon();
    window.addEventListener('resize', putSoon);
    // What was pressed may have opened something.
    document.addEventListener('click', putSoon, true);
    return () => {
      clearTimeout(settling);
      window.removeEventListener('resize', putSoon);
      document.removeEventListener('click', putSoon, true);
    };
  }, [place, notices, screen]);
}

/** Where it lies already, as long as that is on the screen; then from the lower right corner on. */
function spotsFor(note: HTMLElement): Spot[] {
  const frames = [...document.querySelectorAll('.frame-col')];
  const frame = frames.find((frame) => frame.checkVisibility()) ?? document.body;
  const { left, right, top, bottom } = frame.getBoundingClientRect();
  const head = frame.querySelector('.screen-head')?.clientHeight ?? 0;
  const [first, last] = [left + AWAY_PX, right - note.offsetWidth - AWAY_PX];
  const [high, low] = [top + head + AWAY_PX, bottom - note.offsetHeight - AWAY_PX];
  const now = note.parentElement!.getBoundingClientRect();
  const parts = [0, 0.25, 0.5, 0.75, 1];
  const spots = [
    ...parts.map((part): Spot => [last - part * (last - first), low]),
    ...parts.map((part): Spot => [last, low - part * (low - high)]),
    ...parts.map((part): Spot => [first, low - part * (low - high)]),
  ];
  const isThere = spots.some(([x, y]) => Math.hypot(x - now.left, y - now.top) < 1);
  return isThere ? [[now.left, now.top], ...spots] : spots;
}

/** It may have been changed since it was told of. */
function newest(event: CalEvent): CalEvent {
  return useWindow.getState().calendar?.events.find(({ id }) => id === event.id) ?? event;
}
