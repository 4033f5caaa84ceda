import { dateOfDay, formatDay, monthShape } from '@shared/calendar/dates';
import type { CalendarDef } from '@shared/calendar/definition';
import { activeMoons } from '@shared/calendar/moons';
import type { CalendarView } from '@shared/calendar/requests';
import { seasonOn } from '@shared/calendar/weather';
import { type CSSProperties, memo, useMemo } from 'react';
import { becomesFull } from '../moons/nights';
import { type DayItems, itemsFor, useShown } from './dayItems';
import { go } from './go';
import { dayStop, useDayKeys } from './useDayKeys';
import { monthDays } from './viewDays';

interface YearViewProps {
  cal: CalendarView;
  chosen: number;
  today: number;
}

export function YearView({ cal, chosen, today }: YearViewProps) {
  const { def } = cal;
  const shown = useShown();
  const { year, month: chosenMonth } = dateOfDay(def, chosen);
  const first = monthDays(def, year, 0).first;
  const last = monthDays(def, year, def.months.length - 1).last;
  const items = useMemo(() => itemsFor(cal, shown, first, last), [cal, shown, first, last]);
  const keys = useDayKeys(chosen, def.weekdays.length);
  return (
    <div {...keys} className="cal-year">
      {def.months.map((_, month) => (
        <MonthBlock
          // biome-ignore lint/suspicious/noArrayIndexKey: months are known by their place in the year
          key={month}
          def={def}
          year={year}
          month={month}
          today={today}
          chosen={month === chosenMonth ? chosen : null}
          items={items}
        />
      ))}
    </div>
  );
}

interface MonthBlockProps {
  def: CalendarDef;
  year: number;
  month: number;
  today: number;
  /** Null when it lies in another month. */
  chosen: number | null;
  items: ReadonlyMap<number, DayItems>;
}

const MOST_COLUMNS = 10;

const MonthBlock = memo(function MonthBlock({
  def,
  year,
  month,
  today,
  chosen,
  items,
}: MonthBlockProps) {
  const { first, last } = monthDays(def, year, month);
  const { days, extra } = monthShape(def, year, month);
  const season = def.seasons[seasonOn(def, { year, month, day: 1 })];
  const [moon] = activeMoons(def);
  const columns = Math.min(def.weekdays.length, MOST_COLUMNS);
  return (
    <section className={first <= today && today <= last ? 'cal-block is-now' : 'cal-block'}>
      <button type="button" className="cal-month-name" onClick={() => go(first, 'month')}>
        {def.months[month]!.name}
      </button>
      {season && (
        <i
          className="cal-season"
          style={{ '--ec': season.colour } as CSSProperties}
          title={season.name}
        />
      )}
      <div style={{ '--days': columns } as CSSProperties}>
        {Array.from({ length: days }, (_, at) => {
          const day = first + at;
          const onDay = items.get(day);
          const marks = [
            day === today && 'now',
            day < today && 'was',
            day === chosen && 'chosen',
            onDay && 'busy',
            moon && becomesFull(def, moon, day) && 'full',
          ].filter(Boolean);
          return (
            <button
              key={day}
              type="button"
              {...dayStop(day === chosen)}
              className={marks.join(' ')}
              title={dayTip(def, day, onDay)}
              onClick={() => go(day, 'day')}
            >
              {at + 1}
            </button>
          );
        })}
      </div>
      {extra.length > 0 && <p className="hint">Then: {extra.map(({ name }) => name).join(', ')}</p>}
    </section>
  );
});

function dayTip(def: CalendarDef, day: number, items: DayItems | undefined): string {
  const titles = items && [
    ...items.occurrences.map(({ event }) => event.title),
    ...items.beats.map(({ title }) => title),
  ];
  return [formatDay(def, day), `Day ${day + 1}`, titles?.join(', ')].filter(Boolean).join(' · ');
}
