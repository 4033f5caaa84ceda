import { cardDates } from '@renderer/calendar/dateWords/cardDates';
import { relativeDay } from '@renderer/calendar/dayTexts';
import { REPEAT_LABELS } from '@renderer/calendar/events/eventDraft';
import { openEvent } from '@renderer/calendar/events/openEvent';
import { go, openBeat } from '@renderer/calendar/screen/go';
import { useToday } from '@renderer/calendar/useToday';
import { Button } from '@renderer/kit';
import { useWindow } from '@renderer/store/useWindow';
import { dayOfMinutes, MINUTES_PER_DAY } from '@shared/calendar/clock';
import { formatDay } from '@shared/calendar/dates';
import type { CalendarDef } from '@shared/calendar/definition';
import type { CalEvent } from '@shared/calendar/events';
import { type CSSProperties, useMemo } from 'react';
import { useSheet } from '../useSheet';
import { Panel } from './Panel';

/** When something happens that the card is part of. */
export function CardDates() {
  const { id, name } = useSheet().card;
  const calendar = useWindow((s) => s.calendar);
  const today = useToday();
  const dates = useMemo(() => calendar && cardDates(calendar, id, today), [calendar, id, today]);
  if (!calendar || !dates) return null;
  const { def } = calendar;
  const { events, beats } = dates;
  const add = () =>
    openEvent({ links: [{ kind: 'card', id }], title: name, start: today * MINUTES_PER_DAY });
  return (
    <Panel title="Dates" end={<Button onClick={add}>+ Add a date</Button>}>
      {events.length + beats.length === 0 && (
        <p className="hint">
          No dates yet. Add one, or click a dotted date word in this card’s text.
        </p>
      )}
      <ul className="card-dates">
        {events.map(({ event, day }) => (
          <li key={event.id} style={{ '--ec': event.colour } as CSSProperties}>
            <b>{dateOf(def, event, day)}</b>{' '}
            <span className="hint">{whenText(event, day, today)}</span>
            <p>
              {event.title}
              {event.known && ' · ★ party knows'}
            </p>
            <Button look="link" onClick={() => openEvent({ event })}>
              Edit
            </Button>
            <Button look="link" onClick={() => go(day, 'day')}>
              Open in calendar
            </Button>
          </li>
        ))}
        {beats.map((beat) => (
          <li key={beat.id} style={{ '--ec': 'var(--beat-item)' } as CSSProperties}>
            <b>{formatDay(def, dayOfMinutes(beat.startMin))}</b> <span className="hint">Act</span>
            <p>
              {beat.title} <span className="hint">(edit it on the Timeline)</span>
            </p>
            <Button look="link" onClick={() => openBeat(beat)}>
              Open the act
            </Button>
          </li>
        ))}
      </ul>
    </Panel>
  );
}

const dateOf = (def: CalendarDef, { repeat }: CalEvent, day: number): string =>
  repeat === 'yearly' ? `Every ${formatDay(def, day, false)}` : formatDay(def, day);

function whenText({ repeat }: CalEvent, day: number, today: number): string {
  const when = repeat === 'none' ? relativeDay(day, today) : REPEAT_LABELS[repeat].toLowerCase();
  return day < 0 ? `${when} · before Day 1` : when;
}
