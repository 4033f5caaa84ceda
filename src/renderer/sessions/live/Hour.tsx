import { ClockDialog } from '@renderer/calendar/ClockDialog';
import { calendarPlace } from '@renderer/calendar/calendarPlace';
import { openEvent } from '@renderer/calendar/events/openEvent';
import { type Beat, inOrder, itemsFor, NOTHING } from '@renderer/calendar/screen/dayItems';
import { openBeat } from '@renderer/calendar/screen/go';
import { TownUnder } from '@renderer/calendar/sky/TownUnder';
import { useSkyOver } from '@renderer/calendar/sky/useSkyOver';
import { skyState } from '@renderer/calendar/skyState';
import { useClockNudge } from '@renderer/calendar/useClockNudge';
import { Button, IconButton } from '@renderer/kit';
import { useAnswer } from '@renderer/store/useAnswer';
import { useWindow } from '@renderer/store/useWindow';
import { upperFirst } from '@shared/basics/upperFirst';
import { ACT_COLOUR } from '@shared/calendar/agenda';
import { dayOfMinutes, MINUTES_PER_DAY, plainDayLabel, timeText } from '@shared/calendar/clock';
import { formatDayOn } from '@shared/calendar/dates';
import type { EventOccurrence } from '@shared/calendar/events';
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
  const calendar = useWindow((s) => s.calendar);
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
  // The line breaks between them, not within a name.
  const parts = [light, weatherWord, ...phases].map((said) => said.replaceAll(' ', '\u00a0'));
  return parts.join('\u00a0· ');
}

const DAYS_AHEAD = 400;
const MOST_COMING = 4;

/** Events and acts, as on the calendar and the desk. */
function Coming({ calendar }: { calendar: CalendarView }) {
  const clockMin = useWindow((s) => s.info?.clockMin ?? 0);
  const { def } = calendar;
  const today = dayOfMinutes(clockMin);
  const [onToday, coming] = useMemo(() => {
    const ahead = itemsFor(calendar, ALL, today + 1, today + DAYS_AHEAD);
    const further = [...ahead].flatMap(([day, items]) =>
      inOrder(items).filter(({ startMin }) => dayOfMinutes(startMin) === day),
    );
    return [
      inOrder(itemsFor(calendar, ALL, today, today).get(today) ?? NOTHING),
      further.sort((a, b) => a.startMin - b.startMin).slice(0, MOST_COMING),
    ];
  }, [calendar, today]);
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
        {onToday.map((item) => (
          <ItemRow
            key={`${keyOf(item)} today`}
            item={item}
            // Whether an act runs is for its storyline to say.
            {...('event' in item ? whenToday(item, clockMin) : { when: timeText(item.startMin) })}
          />
        ))}
        {coming.map((item) => (
          <ItemRow
            key={`${keyOf(item)} ${item.startMin}`}
            item={item}
            when={formatDayOn(def, today, dayOfMinutes(item.startMin))}
          />
        ))}
      </ul>
    </div>
  );
}

const ALL = { events: true, beats: true };

const keyOf = (item: EventOccurrence | Beat): string => ('event' in item ? item.event.id : item.id);

interface ItemRowProps {
  item: EventOccurrence | Beat;
  when: string;
  isPassed?: boolean;
}

function ItemRow({ item, when, isPassed = false }: ItemRowProps) {
  const { title, colour, open } =
    'event' in item
      ? { ...item.event, open: () => openEvent({ event: item.event }) }
      : { title: item.title, colour: ACT_COLOUR, open: () => openBeat(item) };
  return (
    <li className={isPassed ? 'is-done' : undefined} title={`${when}: ${title}`}>
      <i style={{ '--c': colour } as CSSProperties} />
      <Button look="link" onClick={open}>
        {title}
        {isPassed && ' (passed)'}
      </Button>
      <time>{when}</time>
    </li>
  );
}
