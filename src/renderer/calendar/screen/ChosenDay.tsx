import { Button, openDialog, SideMenu, useOnce, useSidePanel } from '@renderer/kit';
import { useWindow } from '@renderer/store/useWindow';
import { timeText } from '@shared/calendar/clock';
import { dateOfDay, dayOfDate, formatDay, formatDayOn } from '@shared/calendar/dates';
import type { CalDate } from '@shared/calendar/definition';
import type { CalendarView } from '@shared/calendar/requests';
import { useId, useMemo, useState } from 'react';
import { ClockDialog } from '../ClockDialog';
import { DatePicker } from '../DatePicker';
import { relativeDay } from '../dayTexts';
import { MoonIcon } from '../moons/MoonIcon';
import { moonsOn } from '../moons/nights';
import { MoveDatesDialog } from '../settings/MoveDatesDialog';
import { DaySky } from './DaySky';
import { inOrder, itemsFor, NOTHING, useShown } from './dayItems';
import { dayWords } from './dayWords';
import { addEvent } from './go';
import { BeatButton, EventButton, startText } from './ItemButton';
import { goToDate, setClockToDay } from './moveClock';
import { WeatherSetter } from './WeatherSetter';

interface ChosenDayProps {
  cal: CalendarView;
  day: number;
  today: number;
  /** The view beside it is of this day, and has its sky, its weather and its events. */
  isShownWide: boolean;
}

const DAYS_AHEAD = 30;
const MOST_COMING = 6;

/** The chosen day beside every view of the calendar, and the clock. */
export function ChosenDay({ cal, day, today, isShownWide }: ChosenDayProps) {
  const { def } = cal;
  const clockMin = useWindow((s) => s.info?.clockMin ?? 0);
  const { style, grip } = useSidePanel('calendar-side', 'right', 340, 290);
  const shown = useShown();
  const items = useMemo(() => itemsFor(cal, shown, day, day + DAYS_AHEAD), [cal, shown, day]);
  const { weekday, festival, season } = dayWords(def, day);
  const about = [weekday ?? festival, season, `Day ${day + 1}`, relativeDay(day, today)];
  const onDay = items.get(day) ?? NOTHING;
  return (
    <SideMenu label="The chosen day" className="cal-side" style={style} grip={grip}>
      {!isShownWide && (
        <>
          <DaySky day={day} />
          <div className="cal-day">
            <p>{about.filter(Boolean).join(' · ')}</p>
            <h3>{formatDay(def, day)}</h3>
          </div>
        </>
      )}
      <ClockRow cal={cal} />
      {day !== today && (
        <Button onClick={() => void setClockToDay(day)}>Set the clock to this day</Button>
      )}
      <GoToDate cal={cal} today={today} />
      {!isShownWide && (
        <>
          <section>
            <h4 className="section">Weather</h4>
            <WeatherSetter cal={cal} day={day} />
            <p className="hint cal-nights">
              {moonsOn(def, day, clockMin).map(({ moon, phase, phaseName, look }, at) => (
                // biome-ignore lint/suspicious/noArrayIndexKey: two moons may have one name
                <span key={at}>
                  <MoonIcon phase={phase} colour={moon.colour} look={look} title={phaseName} />{' '}
                  {moon.name}: {phaseName}
                </span>
              ))}
              <span>Sunrise 06:00 · Sunset 18:00</span>
            </p>
          </section>
          <section>
            <h4 className="section">On this day</h4>
            <ul className="cal-items">
              {inOrder(onDay).map((item) =>
                'event' in item ? (
                  <li key={`${item.event.id} ${item.startDay}`}>
                    <EventButton event={item.event} showsKnown>
                      <span>{startText(item)}</span>
                    </EventButton>
                  </li>
                ) : (
                  <li key={item.id}>
                    <BeatButton beat={item}>
                      <span>Act · {timeText(item.startMin)}</span>
                    </BeatButton>
                  </li>
                ),
              )}
            </ul>
            <Button onClick={() => addEvent(day)}>+ Add an event on this day</Button>
          </section>
        </>
      )}
      <ComingUp cal={cal} day={day} items={items} />
    </SideMenu>
  );
}

function ClockRow({ cal }: Pick<ChosenDayProps, 'cal'>) {
  const clockMin = useWindow((s) => s.info?.clockMin ?? 0);
  const [isOpen, setOpen] = useState(false);
  return (
    <div className="cal-clock">
      <b>{timeText(clockMin)}</b>
      <Button onClick={() => setOpen(true)}>Set time…</Button>
      <Button
        title="The campaign starts on another date: acts, events and the clock move with it"
        onClick={() => openDialog((close) => <MoveDatesDialog cal={cal} onClose={close} />)}
      >
        Move dates…
      </Button>
      <ClockDialog open={isOpen} onClose={() => setOpen(false)} />
    </div>
  );
}

/** A date is picked whole before the clock goes there: on the way lie days that nobody lived through. */
function GoToDate({ cal: { def }, today }: Pick<ChosenDayProps, 'cal' | 'today'>) {
  const id = useId();
  const [picked, setPicked] = useState<CalDate | null>(null);
  const day = picked ? dayOfDate(def, picked) : today;
  const [go, isGoing] = useOnce(async () => {
    if ((await goToDate(day)) !== undefined) setPicked(null);
  });
  return (
    <form
      className="field"
      onSubmit={(event) => {
        event.preventDefault();
        if (day !== today) void go();
      }}
    >
      <label htmlFor={`${id}-day`}>Go to a date</label>
      <DatePicker
        def={def}
        value={picked ?? dateOfDay(def, today)}
        idPrefix={id}
        onChange={setPicked}
      />
      {day !== today && (
        <Button submit disabled={isGoing}>
          Set the clock to {formatDayOn(def, today, day)}
        </Button>
      )}
    </form>
  );
}

interface ComingUpProps {
  cal: CalendarView;
  day: number;
  items: ReturnType<typeof itemsFor>;
}

function ComingUp({ cal: { def }, day, items }: ComingUpProps) {
  const coming = [...items]
    .filter(([onDay]) => onDay > day)
    .sort(([a], [b]) => a - b)
    .flatMap(([onDay, onDayItems]) => {
      const date = formatDayOn(def, day, onDay);
      const beginning = inOrder(onDayItems).filter(
        (item) => !('event' in item) || item.startDay === onDay,
      );
      return beginning.map((item) =>
        'event' in item
          ? {
              key: `${item.event.id} ${onDay}`,
              button: (
                <EventButton event={item.event}>
                  <span>{date}</span>
                </EventButton>
              ),
            }
          : {
              key: item.id,
              button: (
                <BeatButton beat={item}>
                  <span>{date}</span>
                </BeatButton>
              ),
            },
      );
    })
    .slice(0, MOST_COMING);
  return (
    <section>
      <h4 className="section">Coming up</h4>
      {coming.length === 0 ? (
        <p className="hint">Nothing in the next 30 days.</p>
      ) : (
        <ul className="cal-items is-short">
          {coming.map(({ key, button }) => (
            <li key={key}>{button}</li>
          ))}
        </ul>
      )}
    </section>
  );
}
