import { WholeNumberInput } from '@renderer/calendar/WholeNumberInput';
import { useWindow } from '@renderer/store/useWindow';
import {
  dayOfMinutes,
  fromClockParts,
  MINUTES_PER_HOUR,
  minuteOfDay,
  twoDigits,
} from '@shared/calendar/clock';
import { LAST_DAY } from '@shared/calendar/dateWords';
import { dayName } from './days';

interface ActTimesProps {
  id: string;
  label: string;
  /** A campaign minute. */
  value: number;
  onChange: (minutes: number) => void;
}

/** A campaign minute as a day and an hour. */
export function ActTimes({ id, label, value, onChange }: ActTimesProps) {
  const calendar = useWindow((s) => s.calendar?.def);
  const day = dayOfMinutes(value) + 1;
  const hour = Math.floor(minuteOfDay(value) / MINUTES_PER_HOUR);
  const minute = value - fromClockParts({ day, hour, minute: 0 });
  return (
    <fieldset className="field act-times">
      <legend className="field-label">{label}</legend>
      <div className="btn-row">
        <span>Day</span>
        <WholeNumberInput
          id={`${id}-day`}
          className="num day-number"
          label={`${label}: day`}
          text={String(day)}
          min={-LAST_DAY}
          max={LAST_DAY}
          onType={(day) => onChange(fromClockParts({ day, hour, minute }))}
        />
        <span>at</span>
        <WholeNumberInput
          id={`${id}-hour`}
          className="num"
          label={`${label}: hour`}
          text={String(hour)}
          min={0}
          max={23}
          onType={(hour) => onChange(fromClockParts({ day, hour, minute }))}
        />
        <span>:{twoDigits(minute)}</span>
      </div>
      {calendar && (
        <p className="hint">
          {dayName(calendar, day - 1, true)}
          {day < 1 && ' · before Day 1'}
        </p>
      )}
    </fieldset>
  );
}
