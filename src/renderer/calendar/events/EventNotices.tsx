import { Button } from '@renderer/kit';
import { clearestSpot } from '@renderer/kit/clearestSpot';
import { useBackToWork } from '@renderer/kit/useBackToWork';
import { phoneLayout } from '@renderer/store/phoneLayout';
import { useBoard } from '@renderer/store/useBoard';
import type { CalEvent } from '@shared/calendar/events';
import { type CSSProperties, type RefObject, useEffect, useRef, useState } from 'react';
import { type EventNotice, eventNotices, noticeText, withNotices } from './eventNotices';
import { openEvent } from './openEvent';

/** More than these nobody reads at the table. */
const FIRST_SHOWN = phoneLayout ? 1 : 3;
/** Long enough to read it between two turns. */
const PHONE_MS = 12_000;

const AWAY_PX = 16;
/** By then a screen that was just opened has its buttons. */
const SETTLED_MS = 400;

/** One note on the events that the campaign clock has passed, over every screen of the main window. */
export function EventNotices() {
  const [notices, setNotices] = useState<EventNotice[]>([]);
  const clockMin = useBoard((s) => s.info?.clockMin);
  const def = useBoard((s) => s.calendar?.def);
  const seen = useRef<number | undefined>(undefined);
  useEffect(() => {
    const previous = seen.current;
    seen.current = clockMin;
    const { calendar } = useBoard.getState();
    if (previous === undefined || clockMin === undefined || !calendar) return;
    if (clockMin < previous) setNotices([]);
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
  const shown = showsAll ? notices : notices.slice(0, FIRST_SHOWN);
  const more = notices.length - shown.length;
  const read = () => {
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
  const screen = useBoard((s) => s.screen);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another screen has its buttons elsewhere
  useEffect(() => {
    const note = place.current!.firstElementChild as HTMLElement | null;
    if (phoneLayout || !note) return;
    const put = () => {
      const frames = [...document.querySelectorAll('.frame-col')];
      const frame = frames.find((frame) => frame.checkVisibility());
      if (!frame) return;
      const { left, right, top, bottom } = frame.getBoundingClientRect();
      const head = frame.querySelector('.screen-head')?.clientHeight ?? 0;
      const [first, last] = [left + AWAY_PX, right - note.offsetWidth - AWAY_PX];
      const [high, low] = [top + head + AWAY_PX, bottom - note.offsetHeight - AWAY_PX];
      const along = [0, 0.25, 0.5, 0.75, 1];
      const [x, y] = clearestSpot(note, [
        ...along.map((part) => [last - part * (last - first), low] as const),
        ...along.map((part) => [last, low - part * (low - high)] as const),
        ...along.map((part) => [first, low - part * (low - high)] as const),
      ]);
      place.current!.style.inset = `${y}px auto auto ${x}px`;
    };
    put();
    const settled = setTimeout(put, SETTLED_MS);
    window.addEventListener('resize', put);
    return () => {
      clearTimeout(settled);
      window.removeEventListener('resize', put);
    };
  }, [place, notices, screen]);
}

/** It may have been changed since it was told of. */
function newest(event: CalEvent): CalEvent {
  return useBoard.getState().calendar?.events.find(({ id }) => id === event.id) ?? event;
}
