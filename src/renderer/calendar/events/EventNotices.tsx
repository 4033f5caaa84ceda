import { Button } from '@renderer/kit';
import { useBackToWork } from '@renderer/kit/useBackToWork';
import { useBoard } from '@renderer/store/useBoard';
import type { CalEvent } from '@shared/calendar/events';
import { type CSSProperties, useEffect, useRef, useState } from 'react';
import { type EventNotice, eventNotices, noticeText, withNotices } from './eventNotices';
import { openEvent } from './openEvent';

/** More than these nobody reads at the table. */
const FIRST_SHOWN = 3;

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

  const [showsAll, setShowsAll] = useState(false);
  const backToWork = useBackToWork(notices);
  const shown = showsAll ? notices : notices.slice(0, FIRST_SHOWN);
  const more = notices.length - shown.length;
  const read = () => {
    setNotices([]);
    setShowsAll(false);
  };
  return (
    <div className="event-notices" role="status" {...backToWork}>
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

/** It may have been changed since it was told of. */
function newest(event: CalEvent): CalEvent {
  return useBoard.getState().calendar?.events.find(({ id }) => id === event.id) ?? event;
}
