import { Button, CheckBox } from '@renderer/kit';
import { typeIntoNew } from '@renderer/kit/fields/typeIntoNew';
import type { CalendarDef } from '@shared/calendar/definition';
import { useId } from 'react';
import { WholeNumberInput } from '../WholeNumberInput';
import type { CalendarPartProps } from './CalendarSettingsDialog';
import { leapEvery, MOST, setLeapEvery } from './calendarEdits';

export function Week({ def, onChange }: CalendarPartProps) {
  const id = useId();
  const { weekdays, weeksRestart } = def;
  return (
    <section>
      <h3 className="section">Week</h3>
      <div className="calendar-week">
        {weekdays.map((name, at) => (
          <input
            // biome-ignore lint/suspicious/noArrayIndexKey: weekdays are known by their place
            key={at}
            id={`${id}-${at}`}
            className="input"
            aria-label={`Weekday ${at + 1}`}
            maxLength={40}
            value={name}
            onChange={({ target }) =>
              onChange(({ weekdays }) => ({ weekdays: weekdays.with(at, target.value) }))
            }
          />
        ))}
        <div className="btn-row">
          <Button
            aria-label="Add a weekday"
            disabled={weekdays.length >= MOST.weekdays}
            onClick={() => {
              onChange(({ weekdays }) => ({
                weekdays: [...weekdays, `Day ${weekdays.length + 1}`],
              }));
              void typeIntoNew(async () => `${id}-${weekdays.length}`);
            }}
          >
            +
          </Button>
          {weekdays.length > 1 && (
            <Button
              aria-label="Remove the last weekday"
              onClick={() => onChange(({ weekdays }) => ({ weekdays: weekdays.slice(0, -1) }))}
            >
              −
            </Button>
          )}
        </div>
      </div>
      <CheckBox
        checked={weeksRestart}
        onChange={(weeksRestart) => onChange(() => ({ weeksRestart }))}
      >
        Weeks restart each month
      </CheckBox>
    </section>
  );
}

export function LeapYears({ def, onChange }: CalendarPartProps) {
  const id = useId();
  return (
    <section>
      <h3 className="section">Leap years</h3>
      <p>
        <label htmlFor={id}>Every</label>{' '}
        <WholeNumberInput
          id={id}
          className="num"
          label="Leap year every N years"
          text={String(leapEvery(def))}
          min={0}
          max={10_000}
          emptyMeans={0}
          waits
          onType={(every) => onChange((def) => setLeapEvery(def, every))}
        />{' '}
        years (0 = none)
      </p>
      {def.leap
        .filter(({ leap }) => !leap)
        .map(({ every }) => (
          <p key={every} className="hint">
            …except every {every} years{unlessText(def, every)}.
          </p>
        ))}
      <p className="hint">
        A leap day is an extra day of a month, or a festival marked “leap years only”.
      </p>
    </section>
  );
}

function unlessText({ leap }: CalendarDef, every: number): string {
  const larger = leap.find((rule) => rule.leap && rule.every > every);
  return larger ? `, unless every ${larger.every}` : '';
}
