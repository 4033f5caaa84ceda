import { useSkin } from '@renderer/store/preferences/skin';
import { MINUTES_PER_HOUR } from '@shared/calendar/clock';
import { dateOfDay, festivalOn, formatDay, weekdayOf } from '@shared/calendar/dates';
import type { CalendarView } from '@shared/calendar/requests';
import { type CSSProperties, useMemo } from 'react';
import { SmallSky } from '../sky/SmallSky';
import { WeatherIcon } from '../WeatherIcon';
import { DayChips } from './chips';
import { itemsFor, NOTHING, useShown } from './dayItems';
import { useDayWeather } from './dayWeather';
import { go } from './go';
import { dayStop, useDayKeys } from './useDayKeys';
import { weekDaysOf } from './viewDays';

interface WeekViewProps {
  cal: CalendarView;
  chosen: number;
  today: number;
}

/** The hour at which one looks out of the windows of a week. */
const AFTERNOON_MIN = 13 * MINUTES_PER_HOUR;

export function WeekView({ cal, chosen, today }: WeekViewProps) {
  const { def } = cal;
  const shown = useShown();
  const days = weekDaysOf(def, chosen);
  const [first, last] = [days[0]!, days.at(-1)!];
  const items = useMemo(() => itemsFor(cal, shown, first, last), [cal, shown, first, last]);
  const keys = useDayKeys(chosen, def.weekdays.length);
  return (
    <div {...keys} className="cal-columns" style={{ '--days': days.length } as CSSProperties}>
      {days.map((day) => {
        const date = dateOfDay(def, day);
        const weekday = weekdayOf(def, date);
        const marks = [
          day === today && 'is-today',
          day < today && 'is-past',
          day === chosen && 'is-chosen',
        ].filter(Boolean);
        return (
          <div key={day} className={['cal-column', ...marks].join(' ')}>
            <button
              type="button"
              {...dayStop(day === chosen)}
              className="cal-day-head"
              title={`Day ${day + 1}`}
              onClick={() => go(day, 'day')}
            >
              <span>{weekday === undefined ? festivalOn(def, date) : def.weekdays[weekday]}</span>
              <b>{formatDay(def, day, false)}</b>
            </button>
            {shown.weather && <DayWeather cal={cal} day={day} />}
            <div>
              <DayChips
                day={day}
                items={items.get(day) ?? NOTHING}
                hasBefore={day !== first}
                hasAfter={day !== last}
              />
            </div>
          </div>
        );
      })}
    </div>
  );
}

function DayWeather({ cal, day }: { cal: CalendarView; day: number }) {
  const [skin] = useSkin();
  const { kind, word } = useDayWeather(cal, day);
  return (
    <>
      {skin === 'adventure' && (
        <figure className="cal-window">
          <SmallSky minutes={AFTERNOON_MIN} weather={kind} />
        </figure>
      )}
      <p>
        <WeatherIcon kind={kind} size={18} /> {word}
      </p>
    </>
  );
}
