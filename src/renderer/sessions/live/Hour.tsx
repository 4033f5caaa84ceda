import { ClockDialog } from '@renderer/calendar/ClockDialog';
import { calendarPlace } from '@renderer/calendar/calendarPlace';
import { openEvent } from '@renderer/calendar/events/openEvent';
import { TownUnder } from '@renderer/calendar/sky/TownUnder';
import { useSkyOver } from '@renderer/calendar/sky/useSkyOver';
import { skyState } from '@renderer/calendar/skyState';
import { useClockNudge } from '@renderer/calendar/useClockNudge';
import { Button, IconButton } from '@renderer/kit';
import { useAnswer } from '@renderer/store/useAnswer';
import { useBoard } from '@renderer/store/useBoard';
import { upperFirst } from '@shared/basics/upperFirst';
import { dayOfMinutes, MINUTES_PER_DAY, plainDayLabel, timeText } from '@shared/calendar/clock';
import { formatDay } from '@shared/calendar/dates';
import { type EventOccurrence, occurrences } from '@shared/calendar/events';
import type { CalendarView } from '@shared/calendar/requests';
import { skyAt } from '@shared/calendar/sky';
import { Plus } from 'lucide-react';
import { type CSSProperties, useMemo, useState } from 'react';
import { whenToday } from './whenToday';

const STEPS = [
  { minutes: -60, text: '−1 h', name: 'Clock back one hour' },
  { minutes: -15, text: '−15 min', name: 'Clock back 15 minutes' },
  { minutes: 15, text: '+15 min', name: 'Clock forward 15 minutes' },
  { minutes: 60, text: '+1 h', name: 'Clock forward one hour' },
];

/** What time it is, what the sky looks like, and what the calendar holds ready. */
export function Hour() {
  const { shown, nudge } = useClockNudge();
  const calendar = useBoard((s) => s.calendar);
  const sky = useSkyOver(shown);
  const isOnRoad = useAnswer('live:where')?.isOnRoad;
  const [isSetting, setSetting] = useState(false);
  const steps = STEPS.map(({ minutes, text, name }) => (
    <button
      key={text}
      type="button"
      title={name}
      aria-label={`${text}: ${name}`}
      onClick={() => nudge(minutes)}
    >
      {text}
    </button>
  ));
  return (
    <section className="live-sheet on-paper hour" aria-label="The hour">
      <figure className="town">{sky && <TownUnder sky={sky} isOnRoad={isOnRoad} />}</figure>
      <div className="stepper">
        {steps.slice(0, 2)}
        <button
          type="button"
          className="value"
          title={`${plainDayLabel(shown)}. Set the time of day`}
          onClick={() => setSetting(true)}
        >
          {timeText(shown)}
        </button>
        {steps.slice(2)}
      </div>
      <p className="hour-line">{skyWords(calendar, shown)}</p>
      {calendar && <Coming calendar={calendar} />}
      <ClockDialog open={isSetting} onClose={() => setSetting(false)} />
    </section>
  );
}

const MOST_MOONS = 3;

/** "Night · Clear · Selûne: full moon" */
function skyWords(calendar: CalendarView | null, minutes: number): string {
  const light = upperFirst(skyAt(minutes).light);
  if (!calendar) return light;
  const { weatherWord, moons } = skyState(calendar, minutes);
  const phases = moons
    .slice(0, MOST_MOONS)
    .map(({ moon, state }) => `${moon.name}: ${state.name.toLowerCase()}`);
  return [light, weatherWord, ...phases].join(' · ');
}

const DAYS_AHEAD = 400;
const MOST_COMING = 4;

function Coming({ calendar: { def, events } }: { calendar: CalendarView }) {
  const clockMin = useBoard((s) => s.info?.clockMin ?? 0);
  const today = dayOfMinutes(clockMin);
  const [onToday, coming] = useMemo(
    () => [
      occurrences(def, events, today, today),
      occurrences(def, events, today + 1, today + DAYS_AHEAD)
        .filter(({ startDay }) => startDay > today)
        .slice(0, MOST_COMING),
    ],
    [def, events, today],
  );
  return (
    <div className="coming">
      <h3>
        <button
          type="button"
          title="Open calendar"
          onClick={() => void calendarPlace.goTo({ day: null, mode: 'month' })}
        >
          Today and coming up
        </button>
        <IconButton
          icon={Plus}
          label="Add event today"
          onClick={() => openEvent({ start: today * MINUTES_PER_DAY })}
        />
      </h3>
      <ul>
        {onToday.length === 0 && <li className="muted">Nothing today.</li>}
        {onToday.map((item) => {
          const { when, isPassed } = whenToday(item, clockMin);
          return (
            <EventRow key={`${item.event.id} today`} item={item} isPassed={isPassed}>
              {when}
            </EventRow>
          );
        })}
        {coming.map((item) => (
          <EventRow key={`${item.event.id} ${item.startDay}`} item={item}>
            {formatDay(def, item.startDay, false)}
          </EventRow>
        ))}
      </ul>
    </div>
  );
}

interface EventRowProps {
  item: EventOccurrence;
  isPassed?: boolean;
  children: string;
}

function EventRow({ item: { event }, isPassed = false, children }: EventRowProps) {
  return (
    <li className={isPassed ? 'is-done' : undefined} title={`${children}: ${event.title}`}>
      <i style={{ '--c': event.colour } as CSSProperties} />
      <Button look="link" onClick={() => openEvent({ event })}>
        {event.title}
        {isPassed && ' (passed)'}
      </Button>
      <time>{children}</time>
    </li>
  );
}
