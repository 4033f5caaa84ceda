import { useWindow } from '@renderer/store/useWindow';
import { dateOfDay, festivalOn, formatDay, monthShape, weekdayOf } from '@shared/calendar/dates';
import type { CalendarView } from '@shared/calendar/requests';
import { type CSSProperties, memo, useDeferredValue, useMemo } from 'react';
import { MoonIcon } from '../moons/MoonIcon';
import { becomesFull, moonsOn } from '../moons/nights';
import { WeatherIcon } from '../WeatherIcon';
import { DayChips } from './chips';
import { type DayItems, itemsFor, NOTHING, useShown } from './dayItems';
import { useDayWeather } from './dayWeather';
import { addEvent, go } from './go';
import { dayStop, useDayKeys } from './useDayKeys';
import { monthDays } from './viewDays';

interface MonthViewProps {
  cal: CalendarView;
  chosen: number;
  today: number;
}

export function MonthView({ cal, chosen, today }: MonthViewProps) {
  const { def } = cal;
  const shown = useShown();
  const { year, month } = dateOfDay(def, chosen);
  const { first, last } = monthDays(def, year, month);
  const items = useMemo(() => itemsFor(cal, shown, first, last), [cal, shown, first, last]);

  const columns = def.weekdays.length;
  const keys = useDayKeys(chosen, columns);
  const blanks = weekdayOf(def, { year, month, day: 1 }) ?? 0;
  const { days, extra } = monthShape(def, year, month);
  const cellsAfter = (columns - ((blanks + days) % columns)) % columns;
  // A full month opens with the weeks that are seen, and is whole right after.
  const isWhole = useDeferredValue(first, null) === first;
  const firstUnseen = isWhole ? Infinity : first + daysInView(items, first, blanks, columns);
  const cell = (day: number, at: number, lastAt: number) => (
    <DayCell
      key={day}
      cal={cal}
      day={day}
      items={(day < firstUnseen && items.get(day)) || NOTHING}
      isChosen={day === chosen}
      isToday={day === today}
      isPast={day < today}
      isFirst={at % columns === 0}
      isLast={at % columns === columns - 1 || at === lastAt}
    />
  );
  return (
    <div key={first} {...keys} className="cal-month" style={{ '--days': columns } as CSSProperties}>
      {def.weekdays.map((name, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two weekdays may have one name
        <span key={at} className="cal-weekday">
          {name}
        </span>
      ))}
      <BlankCells count={blanks} />
      {Array.from({ length: days }, (_, at) => cell(first + at, blanks + at, blanks + days - 1))}
      <BlankCells count={cellsAfter} />
      {extra.length > 0 && (
        <div className="cal-between">
          {extra.map((_, at) => cell(first + days + at, at, extra.length - 1))}
          <p className="hint">Days between two months: festivals and leap days</p>
        </div>
      )}
    </div>
  );
}

/** The least heights of a week's strip, and of an event or beat. */
const STRIP_PX = 29;
const CHIP_PX = 24;

/** How many days of a month lie in the weeks that its window has room for. */
function daysInView(
  items: ReadonlyMap<number, DayItems>,
  first: number,
  blanks: number,
  columns: number,
): number {
  let days = columns - blanks;
  for (let height = 0, weekAt = first - blanks; ; weekAt += columns, days += columns) {
    const counts = Array.from({ length: columns }, (_, at) => {
      const { occurrences, beats } = items.get(weekAt + at) ?? NOTHING;
      return occurrences.length + beats.length;
    });
    height += STRIP_PX + CHIP_PX * Math.max(...counts);
    if (height > innerHeight) return days;
  }
}

function BlankCells({ count }: { count: number }) {
  return Array.from({ length: count }, (_, at) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: they are all the same
    <div key={at} className="cal-cell" aria-hidden="true">
      <header />
    </div>
  ));
}

interface DayCellProps {
  cal: CalendarView;
  day: number;
  items: DayItems;
  isChosen: boolean;
  isToday: boolean;
  isPast: boolean;
  /** Of its week. */
  isFirst: boolean;
  isLast: boolean;
}

const MOST_MOONS = 3;

const DayCell = memo(function DayCell({ cal, day, items, ...is }: DayCellProps) {
  const { def } = cal;
  // Only today's cell is drawn again as the clock moves on.
  const clockMin = useWindow((s) => (is.isToday ? (s.info?.clockMin ?? null) : null));
  const shown = useShown();
  const { kind } = useDayWeather(cal, day);
  const date = dateOfDay(def, day);
  const isBetweenMonths = date.day > monthShape(def, date.year, date.month).days;
  const festival = festivalOn(def, date);
  const name = formatDay(def, day);
  const marks = [
    is.isToday && 'is-today',
    is.isPast && 'is-past',
    is.isChosen && 'is-chosen',
  ].filter(Boolean);
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the keyboard has the button with its number
    // biome-ignore lint/a11y/useKeyWithClickEvents: as above
    <div
      className={['cal-cell', ...marks].join(' ')}
      title={`${name} · Day ${day + 1}`}
      onClick={() => go(day)}
      onDoubleClick={() => addEvent(day)}
    >
      <header>
        <button
          type="button"
          {...dayStop(is.isChosen)}
          aria-label={is.isToday ? `${name}, today` : name}
        >
          {isBetweenMonths ? festival : date.day}
        </button>
        <span>
          {shown.moons &&
            moonsOn(def, day, clockMin)
              .slice(0, MOST_MOONS)
              .map(({ moon, phase, phaseName, look }, at) => (
                <MoonIcon
                  // biome-ignore lint/suspicious/noArrayIndexKey: two moons may have one name
                  key={at}
                  size={19}
                  phase={phase}
                  colour={moon.colour}
                  look={look}
                  title={`${moon.name}: ${phaseName}`}
                  className={becomesFull(def, moon, day) ? 'is-full' : undefined}
                />
              ))}
        </span>
        {shown.weather && <WeatherIcon kind={kind} size={18} />}
      </header>
      {shown.festivals && festival && !isBetweenMonths && <em>{festival}</em>}
      <DayChips day={day} items={items} hasBefore={!is.isFirst} hasAfter={!is.isLast} />
    </div>
  );
});
