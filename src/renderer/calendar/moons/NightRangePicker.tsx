import { Button, IconButton } from '@renderer/kit';
import {
  addMonths,
  dateOfDay,
  dayOfDate,
  formatDay,
  monthShape,
  weekdayOf,
  yearText,
} from '@shared/calendar/dates';
import type { CalendarDef } from '@shared/calendar/definition';
import { ChevronLeft, ChevronRight } from 'lucide-react';
import { type CSSProperties, useState } from 'react';

interface NightRangePickerProps {
  def: CalendarDef;
  /** Campaign days, both included. */
  from: number;
  to: number;
  onChange: (from: number, to: number) => void;
  onDone: () => void;
}

/** A month in which the first and the last night are clicked, in either order. */
export function NightRangePicker({ def, from, to, onChange, onDone }: NightRangePickerProps) {
  const [shown, setShown] = useState(() => ({ ...dateOfDay(def, from), day: 1 }));
  const [clicked, setClicked] = useState<number | null>(null);
  const { days, extra } = monthShape(def, shown.year, shown.month);
  const first = dayOfDate(def, shown);

  const click = (day: number) => {
    const other = clicked ?? day;
    setClicked(clicked === null ? day : null);
    onChange(Math.min(day, other), Math.max(day, other));
  };
  const step = (by: number) => setShown(addMonths(def, shown, by));
  return (
    <fieldset className="night-picker" aria-label="Pick the nights">
      <header>
        <IconButton icon={ChevronLeft} label="Month before" onClick={() => step(-1)} />
        <b>
          {def.months[shown.month]!.name} {yearText(def, shown.year)}
        </b>
        <IconButton icon={ChevronRight} label="Month after" onClick={() => step(1)} />
      </header>
      <div style={{ '--days': def.weekdays.length } as CSSProperties}>
        {def.weekdays.map((name, at) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: two weekdays may have one name
          <span key={at} title={name}>
            {name.slice(0, 2)}
          </span>
        ))}
        {Array.from({ length: weekdayOf(def, shown) ?? 0 }, (_, at) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: they are all the same
          <i key={at} />
        ))}
        {Array.from({ length: days + extra.length }, (_, at) => {
          const day = first + at;
          const isChosen = from <= day && day <= to;
          return (
            <button
              key={day}
              type="button"
              title={formatDay(def, day)}
              aria-pressed={isChosen}
              className={day === from || day === to ? 'is-end' : undefined}
              onClick={() => click(day)}
            >
              {at < days ? at + 1 : '★'}
            </button>
          );
        })}
      </div>
      <footer>
        <span className="hint">
          {clicked === null ? 'Click the first night, then the last.' : 'Now click the last night.'}
        </span>
        <Button onClick={onDone}>Done</Button>
      </footer>
    </fieldset>
  );
}
