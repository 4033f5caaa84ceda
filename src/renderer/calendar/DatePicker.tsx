import { monthLength, monthShape } from '@shared/calendar/dates';
import type { CalDate, CalendarDef } from '@shared/calendar/definition';
import { useRef } from 'react';
import { WholeNumberInput } from './WholeNumberInput';

interface DatePickerProps {
  def: CalendarDef;
  value: CalDate;
  onChange: (date: CalDate) => void;
  /** Keeps the inputs of several pickers on one form apart. */
  idPrefix: string;
}

/** A date of the campaign's calendar as day, month and year. */
export function DatePicker({ def, value, onChange, idPrefix }: DatePickerProps) {
  // The date as it was chosen. The arrow keys may pass months and years that are too short for the
  // day, which comes back as soon as it fits.
  const chosen = useRef(value);
  const change = (part: Partial<CalDate>) => {
    const before = isSameDate(fitted(def, chosen.current), value) ? chosen.current : value;
    chosen.current = { ...before, ...part };
    onChange(fitted(def, chosen.current));
  };

  const month = Math.min(value.month, def.months.length - 1);
  const { days, extra, named } = monthShape(def, value.year, month);
  const ownDays = Array.from({ length: days }, (_, i) => i + 1);
  return (
    <span className="date-picker">
      <select
        id={`${idPrefix}-day`}
        className="select"
        aria-label="Day"
        value={value.day}
        onChange={(event) => change({ day: Number(event.target.value) })}
      >
        {ownDays.map((day) => (
          <option key={day} value={day}>
            {named.has(day) ? `${day} (${named.get(day)})` : day}
          </option>
        ))}
        {extra.map(({ day, name }) => (
          <option key={day} value={day}>
            {name}
          </option>
        ))}
      </select>
      <select
        id={`${idPrefix}-month`}
        className="select"
        aria-label="Month"
        value={month}
        onChange={(event) => change({ month: Number(event.target.value) })}
      >
        {def.months.map(({ name }, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: months are known by their place in the year
          <option key={index} value={index}>
            {name}
          </option>
        ))}
      </select>
      <WholeNumberInput
        id={`${idPrefix}-year`}
        className="year"
        label="Year"
        text={String(value.year)}
        min={-100_000}
        max={100_000}
        waits
        onType={(year) => change({ year })}
      />
      {def.yearLabel && <span>{def.yearLabel}</span>}
    </span>
  );
}

function fitted(def: CalendarDef, date: CalDate): CalDate {
  return { ...date, day: Math.min(date.day, monthLength(def, date.year, date.month)) };
}

function isSameDate(a: CalDate, b: CalDate): boolean {
  return a.year === b.year && a.month === b.month && a.day === b.day;
}
