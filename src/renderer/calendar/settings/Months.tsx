import { Button } from '@renderer/kit';
import { typeIntoNew } from '@renderer/kit/fields/typeIntoNew';
import { yearLength } from '@shared/calendar/dates';
import type { CalMonth } from '@shared/calendar/definition';
import { useCallback } from 'react';
import type { CalendarPartProps } from './CalendarSettingsDialog';
import { addMonth, MOST, moveMonth, removeMonth } from './calendarEdits';
import { MonthRow } from './MonthRow';

/** The months of a calendar with the festivals in and after them. */
export function Months({ def, isPlayed, onChange }: CalendarPartProps & { isPlayed: boolean }) {
  const { months } = def;
  const set = useCallback(
    (at: number, part: Partial<CalMonth>) =>
      onChange(({ months }) => ({ months: months.with(at, { ...months[at]!, ...part }) })),
    [onChange],
  );
  const move = useCallback(
    (at: number, by: number) => onChange((def) => moveMonth(def, at, by)),
    [onChange],
  );
  const remove = useCallback((at: number) => onChange((def) => removeMonth(def, at)), [onChange]);
  return (
    <section>
      <h3 className="section">Months, with their festival days</h3>
      <table className="calendar-months">
        <thead>
          <tr>
            <th scope="col">#</th>
            <th scope="col">Name</th>
            <th scope="col">Days / when</th>
            <th scope="col">
              <span className="sr">Move or remove</span>
            </th>
          </tr>
        </thead>
        {months.map((month, at) => (
          <MonthRow
            // biome-ignore lint/suspicious/noArrayIndexKey: months are known by their place in the year
            key={at}
            i={at}
            m={month}
            count={months.length}
            set={set}
            move={move}
            remove={remove}
          />
        ))}
      </table>
      <div className="btn-row">
        <Button
          disabled={months.length >= MOST.months}
          onClick={() => {
            onChange(addMonth);
            void typeIntoNew(async () => `calendar-month-${months.length}`);
          }}
        >
          + Month
        </Button>
        <span className="hint">
          Year: {yearLength(def, def.start.year)} days. A festival on a day past the month’s length
          (31 of 30) is an extra day outside the month and its weeks.
          {isPlayed && ' Months that are over keep their days.'}
        </span>
      </div>
    </section>
  );
}
