import { calendarPlace } from '@renderer/calendar/calendarPlace';
import { Button, Empty, WindowTools } from '@renderer/kit';
import { useWindow } from '@renderer/store/useWindow';
import { type AgendaLine, agenda } from '@shared/calendar/agenda';
import { dayOfMinutes } from '@shared/calendar/clock';
import { useMemo } from 'react';

/** What comes next in the world, counted from its clock. */
export function CalendarBox() {
  return (
    <>
      <WindowTools>
        <Button
          look="bar"
          title="Open the full Calendar screen"
          onClick={() => void calendarPlace.goTo({ day: null, mode: 'month' })}
        >
          Settings
        </Button>
      </WindowTools>
      <Agenda />
    </>
  );
}

function Agenda() {
  const calendar = useWindow((s) => s.calendar);
  const clockMin = useWindow((s) => s.info?.clockMin);
  const lines = useMemo(
    () => (calendar && clockMin !== undefined ? agenda(calendar, clockMin) : null),
    [calendar, clockMin],
  );
  if (!lines || clockMin === undefined) return null;
  const today = dayOfMinutes(clockMin);
  const add = (
    <Button onClick={() => void calendarPlace.goTo({ day: today, mode: 'month' })}>
      Add an event
    </Button>
  );
  if (lines.length === 0) {
    return (
      <Empty emblem="emblem-calendar" title="Nothing coming up" actions={add}>
        Events and the acts of your storylines are listed here.
      </Empty>
    );
  }
  return (
    <div className="agenda">
      <ul aria-label="Coming up">
        {lines.map((line) => (
          <Line key={line.key} line={line} isToday={line.day === today} />
        ))}
      </ul>
      {add}
    </div>
  );
}

function Line({ line, isToday }: { line: AgendaLine; isToday: boolean }) {
  const { title, colour, day, when, date, sign } = line;
  return (
    <li>
      <button
        type="button"
        className={isToday ? 'agenda-line is-today' : 'agenda-line'}
        style={{ '--tc': colour } as React.CSSProperties}
        title={`${date}: ${title}\nOpen this day on the Calendar`}
        onClick={() => void calendarPlace.goTo({ day, mode: 'day' })}
      >
        <span className="agenda-day" aria-hidden={!sign}>
          {sign && (
            <>
              {sign.name} <b>{sign.number ?? '✦'}</b>
            </>
          )}
        </span>
        <span className="agenda-what">
          <b>{title}</b>
          <i>{when}</i>
        </span>
      </button>
    </li>
  );
}
