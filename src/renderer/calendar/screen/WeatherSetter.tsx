import { Button, IconButton } from '@renderer/kit';
import { edit } from '@renderer/store/edit';
import { act } from '@renderer/store/useWindow';
import { timeText } from '@shared/calendar/clock';
import type { CalendarView } from '@shared/calendar/requests';
import {
  WEATHER_TYPE_IDS,
  WEATHER_TYPES,
  type WeatherSpan,
  type WeatherType,
  weatherSpansOn,
} from '@shared/calendar/weather';
import { X } from 'lucide-react';
import { TimeField } from '../TimeField';
import { WeatherIcon } from '../WeatherIcon';
import { useDayWeather } from './dayWeather';

interface WeatherSetterProps {
  cal: CalendarView;
  day: number;
}

/** The last hour in which the weather can change once more, and how long it lasts before. */
const LAST_CHANGE_MIN = 23 * 60;
const NEXT_CHANGE_MIN = 3 * 60;
const MOST_ROLLS = 30;

/** The weather of one day, as it was rolled or as the game master wants it. */
export function WeatherSetter({ cal, day }: WeatherSetterProps) {
  const { spans, set } = weatherSpansOn(cal.def, cal.weather, day);
  const { kind, word } = useDayWeather(cal, day);

  const store = (spans: WeatherSpan[] | null) => act('calendar:setWeatherSpans', { day, spans });
  const change = (next: (spans: WeatherSpan[]) => WeatherSpan[]) =>
    void edit(`weather:${day}`, ({ calendar }) => {
      const { def, weather } = calendar!;
      return store(next(weatherSpansOn(def, weather, day).spans));
    });
  const changeSpan = (at: number, part: Partial<WeatherSpan>) =>
    change((spans) => spans.with(at, { ...spans[at]!, ...part }));
  const add = () =>
    change((spans) => {
      const from = Math.min(LAST_CHANGE_MIN, spans.at(-1)!.from + NEXT_CHANGE_MIN);
      return [...spans, { from, type: 'overcast' }];
    });
  // The kind of weather stays: only its hours are rolled. Most fair days are alike, so until one differs.
  const reroll = () => {
    const roll = () =>
      weatherSpansOn(cal.def, {}, day, 1 + Math.floor(Math.random() * 1_000)).spans;
    const isShown = (rolled: WeatherSpan[]) => JSON.stringify(rolled) === JSON.stringify(spans);
    let rolled = roll();
    for (let rolls = 1; rolls < MOST_ROLLS && isShown(rolled); rolls++) rolled = roll();
    return store(rolled);
  };

  return (
    <div className="cal-weather">
      <p className="cal-now">
        <WeatherIcon kind={kind} size={26} />
        <b>{word}</b>
        <Button title="The weather changes at a time of day" onClick={add}>
          + Change
        </Button>
        <Button title="New random weather for this day" onClick={() => void reroll()}>
          Reroll
        </Button>
      </p>
      <ul>
        {spans.map((span, at) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a change is known by its place in the day
          <li key={at}>
            {at === 0 ? (
              <span>{timeText(0)}</span>
            ) : (
              <TimeField
                label="From"
                value={span.from}
                onChange={(from) => changeSpan(at, { from })}
              />
            )}
            <select
              className="select"
              aria-label={`Weather from ${timeText(span.from)}`}
              value={span.type}
              onChange={({ target }) => changeSpan(at, { type: target.value as WeatherType })}
            >
              {WEATHER_TYPE_IDS.map((id) => (
                <option key={id} value={id}>
                  {WEATHER_TYPES[id].day}
                </option>
              ))}
            </select>
            {at > 0 && (
              <IconButton
                icon={X}
                label="Remove this change"
                onClick={() => change((spans) => spans.toSpliced(at, 1))}
              />
            )}
          </li>
        ))}
      </ul>
      {set && (
        <p className="hint">
          set by the DM ·{' '}
          <Button look="link" onClick={() => void store(null)}>
            Back to rolled
          </Button>
        </p>
      )}
    </div>
  );
}
