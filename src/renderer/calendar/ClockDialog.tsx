import { Button, Dialog, DialogFoot } from '@renderer/kit';
import { isBuilt } from '@renderer/store/screens';
import { act, useWindow } from '@renderer/store/useWindow';
import { MINUTES_PER_HOUR, minuteOfDay, twoDigits } from '@shared/calendar/clock';
import { type FormEvent, useState } from 'react';
import { calendarPlace } from './calendarPlace';
import { dateTimeText } from './dayTexts';
import { STEPS_BACK, STEPS_ON } from './steps';
import { StepButtons } from './TimeInputs';

interface ClockDialogProps {
  open: boolean;
  onClose: () => void;
}

/** Sets the campaign clock to the minute. */
export function ClockDialog({ open, onClose }: ClockDialogProps) {
  return (
    <Dialog title="Clock" open={open} onClose={onClose}>
      <ClockEditor onClose={onClose} />
    </Dialog>
  );
}

function ClockEditor({ onClose }: { onClose: () => void }) {
  const clockMin = useWindow((s) => s.info?.clockMin ?? 0);
  // Until something is changed here, it follows the clock: a last step may still be on its way.
  const [changed, setChanged] = useState<{ working: number; typed: TimeTexts } | null>(null);
  const { working, typed } = changed ?? { working: clockMin, typed: fieldTexts(clockMin) };
  const typedMin = readTime(typed);
  const chosen = typedMin === null ? working : working - minuteOfDay(working) + typedMin;

  const step = (deltaMin: number) => {
    const next = Math.max(0, chosen + deltaMin);
    setChanged({ working: next, typed: fieldTexts(next) });
  };
  const save = async (event: FormEvent) => {
    event.preventDefault();
    if (typedMin === null) return;
    const isSet = chosen === clockMin || (await act('clock:set', { minutes: chosen }));
    if (isSet !== undefined) onClose();
  };

  const field = (part: keyof TimeTexts, label: string) => (
    <input
      className="input"
      inputMode="numeric"
      aria-label={label}
      aria-invalid={typedMin === null}
      value={typed[part]}
      onFocus={(event) => event.currentTarget.select()}
      onChange={({ target }) => setChanged({ working, typed: { ...typed, [part]: target.value } })}
    />
  );
  return (
    <form className="clock-editor" data-nothing-lost onSubmit={save}>
      <output>{dateTimeText(chosen)}</output>
      <fieldset>
        <legend className="field-label">Time of day</legend>
        <div className="time-stepper">
          <StepButtons steps={STEPS_BACK} onStep={step} />
          <span className="hour-minute">
            {field('hour', 'Hour')}
            <span aria-hidden="true">:</span>
            {field('minute', 'Minute')}
          </span>
          <StepButtons steps={STEPS_ON} onStep={step} />
        </div>
        {typedMin === null && <p className="problem">Hour 0 to 23, minute 0 to 59.</p>}
        <p className="hint">
          Going past midnight moves to the next day.{' '}
          {isBuilt('calendar') && (
            <Button
              look="link"
              onClick={() => {
                onClose();
                void calendarPlace.goTo({ day: null, mode: 'month' });
              }}
            >
              Change the date on the calendar
            </Button>
          )}
        </p>
      </fieldset>
      <DialogFoot>
        <Button onClick={onClose}>Cancel</Button>
        <Button look="main" submit disabled={typedMin === null}>
          Set the clock
        </Button>
      </DialogFoot>
    </form>
  );
}

interface TimeTexts {
  hour: string;
  minute: string;
}

function fieldTexts(minutes: number): TimeTexts {
  const dayMin = minuteOfDay(minutes);
  return {
    hour: String(Math.floor(dayMin / MINUTES_PER_HOUR)),
    minute: twoDigits(dayMin % MINUTES_PER_HOUR),
  };
}

/** The minute of the day; null while the fields hold no time. */
function readTime({ hour, minute }: TimeTexts): number | null {
  const isTime = (text: string, most: number) => /^\s*\d*\s*$/.test(text) && Number(text) <= most;
  if (!isTime(hour, 23) || !isTime(minute, 59)) return null;
  return Number(hour) * MINUTES_PER_HOUR + Number(minute);
}
