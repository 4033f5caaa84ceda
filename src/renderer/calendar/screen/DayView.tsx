import { Button } from '@renderer/kit';
import { act, useWindow } from '@renderer/store/useWindow';
import { dayOfMinutes, timeText } from '@shared/calendar/clock';
import { formatDay } from '@shared/calendar/dates';
import { type EventOccurrence, occurrences } from '@shared/calendar/events';
import type { CalendarView } from '@shared/calendar/requests';
import { relativeDay } from '../dayTexts';
import { linkName } from '../events/linkName';
import { MoonIcon } from '../moons/MoonIcon';
import { moonsOn } from '../moons/nights';
import { DaySky } from './DaySky';
import { inOrder, itemsFor, NOTHING, useShown } from './dayItems';
import { dayWords } from './dayWords';
import { addEvent } from './go';
import { BeatButton, EventButton, startText } from './ItemButton';
import { setClockToDay } from './moveClock';
import { WeatherSetter } from './WeatherSetter';

interface DayViewProps {
  cal: CalendarView;
  chosen: number;
  today: number;
}

export function DayView({ cal, chosen: day, today }: DayViewProps) {
  const { def } = cal;
  const clockMin = useWindow((s) => s.info?.clockMin ?? 0);
  const shown = useShown();
  const items = itemsFor(cal, shown, day, day).get(day) ?? NOTHING;
  const { weekday, festival, season } = dayWords(def, day);
  const about = [weekday, festival, relativeDay(day, today), season];
  const isWeatherSet = cal.weather[day] !== undefined;
  const running = occurrences(def, cal.events, day, day).filter(
    ({ startDay, endDay }) => endDay > startDay,
  );
  return (
    <div className="cal-one-day">
      <DaySky day={day} />
      <p>{about.filter(Boolean).join(' · ')}</p>
      <div>
        <section>
          <h3 className="section">Weather</h3>
          <WeatherSetter cal={cal} day={day} />
          {!isWeatherSet && (
            <p className="hint">Rolled for {season?.toLowerCase() ?? 'the season'}.</p>
          )}
        </section>
        <section>
          <h3 className="section">Moons</h3>
          {moonsOn(def, day, clockMin).map(({ moon, phase, phaseName, look }, at) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: two moons may have one name
            <p key={at} className="cal-nights">
              <MoonIcon
                phase={phase}
                colour={moon.colour}
                look={look}
                size={20}
                title={phaseName}
              />{' '}
              {moon.name}: {phaseName}
            </p>
          ))}
          <p className="hint">Sunrise 06:00 · Sunset 18:00</p>
        </section>
      </div>
      <div>
        <section>
          <h3 className="section">On this day</h3>
          {items === NOTHING && <p className="hint">Nothing yet.</p>}
          <ul className="cal-items is-timed">
            {inOrder(items).map((item) =>
              'event' in item ? (
                <DayEvent key={`${item.event.id} ${item.startDay}`} cal={cal} occurrence={item} />
              ) : (
                <li key={item.id}>
                  <span>{timeText(item.startMin)}</span>
                  <BeatButton beat={item}>
                    <span>
                      Act, ends {formatDay(def, dayOfMinutes(item.endMin))} {timeText(item.endMin)}.
                      Opens the Timeline.
                    </span>
                  </BeatButton>
                </li>
              ),
            )}
          </ul>
        </section>
        {running.length > 0 && (
          <section>
            <h3 className="section">Running</h3>
            {running.map(({ event, startDay, endDay }) => (
              <p key={`${event.id} ${startDay}`}>
                {event.title}: {formatDay(def, startDay, false)} to {formatDay(def, endDay, false)}{' '}
                (day {day - startDay + 1} of {endDay - startDay + 1})
              </p>
            ))}
          </section>
        )}
        <div className="btn-row">
          <Button onClick={() => addEvent(day)}>+ Add event on this day</Button>
          {day !== today && (
            <Button onClick={() => void setClockToDay(day)}>Set the clock to this day</Button>
          )}
          {isWeatherSet && (
            <Button onClick={() => void act('calendar:setWeather', { day, kind: null })}>
              Weather back to rolled
            </Button>
          )}
        </div>
      </div>
    </div>
  );
}

function DayEvent({ cal, occurrence }: { cal: CalendarView; occurrence: EventOccurrence }) {
  const { event } = occurrence;
  const links = event.links.map((link) => linkName(cal, link)).join(', ');
  return (
    <li>
      <span>{startText(occurrence)}</span>
      <EventButton event={event} showsKnown>
        {event.notes && <span className="cal-notes">{event.notes}</span>}
        {links && <span>Linked: {links}</span>}
      </EventButton>
    </li>
  );
}
