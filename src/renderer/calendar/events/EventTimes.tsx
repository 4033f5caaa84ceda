import { CheckBox, optionsOf, Segments } from '@renderer/kit';
import { dayOfMinutes, MINUTES_PER_DAY, minuteOfDay } from '@shared/calendar/clock';
import { dateOfDay, dayOfDate, weekdayOf } from '@shared/calendar/dates';
import type { CalendarDef } from '@shared/calendar/definition';
import type { CalEvent } from '@shared/calendar/events';
import { DatePicker } from '../DatePicker';
import { relativeDay } from '../dayTexts';
import { TimeStepper } from '../TimeInputs';
import { NOON, REPEAT_LABELS } from './eventDraft';

interface EventTimesProps {
  id: string;
  def: CalendarDef;
  event: CalEvent;
  today: number;
  /** What is wrong with the end. */
  problem: string | undefined;
  onChange: (part: Partial<CalEvent>) => void;
}

const ENDS = [
  { value: 'same', label: 'Same day' },
  { value: 'later', label: 'Later' },
] as const;

const REPEATS = optionsOf(REPEAT_LABELS);

/** When an event begins and ends, and whether it comes again. */
export function EventTimes({ id, def, event, today, problem, onChange }: EventTimesProps) {
  const { start, end, allDay } = event;
  const startDay = dayOfMinutes(start);
  const startDate = dateOfDay(def, startDay);
  const midnight = startDay * MINUTES_PER_DAY;
  const weekday = weekdayOf(def, startDate);

  // It keeps its times and its length.
  const moveTo = (day: number) => {
    const by = (day - startDay) * MINUTES_PER_DAY;
    onChange({ start: start + by, end: end === null ? null : end + by });
  };
  return (
    <>
      <div className="field">
        <label htmlFor={`${id}-start-day`}>Starts</label>
        <DatePicker
          def={def}
          value={startDate}
          idPrefix={`${id}-start`}
          onChange={(date) => moveTo(dayOfDate(def, date))}
        />
        <span className="hint">
          {weekday !== undefined && `${def.weekdays[weekday]} · `}
          {relativeDay(startDay, today)} · Day {startDay + 1}
        </span>
      </div>
      <div className="field">
        <label htmlFor={`${id}-time-hour`}>Time</label>
        <div className="event-time">
          <TimeStepper
            value={minuteOfDay(start)}
            empty={allDay}
            idPrefix={`${id}-time`}
            onChange={(minute) => onChange({ start: midnight + minute, allDay: false })}
          />
          <CheckBox
            checked={allDay}
            onChange={(allDay) => onChange({ allDay, start: allDay ? midnight : midnight + NOON })}
          >
            All day
          </CheckBox>
        </div>
      </div>
      <div className="event-pair">
        <div className="field">
          <span className="field-label">Ends</span>
          <Segments
            label="Ends"
            className="is-quiet"
            value={end === null ? 'same' : 'later'}
            choices={ENDS}
            onChange={(ends) => onChange({ end: ends === 'same' ? null : start + MINUTES_PER_DAY })}
          />
        </div>
        <div className="field">
          <span className="field-label">Repeats</span>
          <Segments
            label="Repeats"
            className="is-quiet"
            value={event.repeat}
            choices={REPEATS}
            onChange={(repeat) => onChange({ repeat })}
          />
        </div>
      </div>
      {end !== null && (
        <div className="field">
          <label htmlFor={`${id}-end-day`}>Last day</label>
          <DatePicker
            def={def}
            value={dateOfDay(def, dayOfMinutes(end))}
            idPrefix={`${id}-end`}
            onChange={(date) =>
              onChange({ end: dayOfDate(def, date) * MINUTES_PER_DAY + minuteOfDay(end) })
            }
          />
          {!allDay && (
            <TimeStepper
              value={minuteOfDay(end)}
              idPrefix={`${id}-end-time`}
              onChange={(minute) => onChange({ end: end - minuteOfDay(end) + minute })}
            />
          )}
          {problem && <span className="problem">{problem}</span>}
        </div>
      )}
    </>
  );
}
