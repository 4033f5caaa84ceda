import { Button } from '@renderer/kit';
import { MINUTES_PER_HOUR, minuteOfDay, twoDigits } from '@shared/calendar/clock';
import { STEPS_BACK, STEPS_ON } from './steps';
import { WholeNumberInput } from './WholeNumberInput';

interface HourMinuteInputProps {
  /** The minute of the day. */
  value: number;
  onChange: (hour: number, minute: number) => void;
  idPrefix: string;
  /** There is no time yet. */
  empty?: boolean;
}

const NOON = 12 * MINUTES_PER_HOUR;

function HourMinuteInput({ value, onChange, idPrefix, empty = false }: HourMinuteInputProps) {
  const hour = Math.floor(value / MINUTES_PER_HOUR);
  const minute = value % MINUTES_PER_HOUR;
  return (
    <span className="hour-minute">
      <WholeNumberInput
        id={`${idPrefix}-hour`}
        label="Hour"
        text={empty ? '' : String(hour)}
        min={0}
        max={23}
        placeholder="--"
        onType={(typed) => onChange(typed, empty ? 0 : minute)}
      />
      <span aria-hidden="true">:</span>
      <WholeNumberInput
        id={`${idPrefix}-minute`}
        label="Minute"
        text={empty ? '' : twoDigits(minute)}
        min={0}
        max={59}
        placeholder="--"
        onType={(typed) => onChange(empty ? 12 : hour, typed)}
      />
    </span>
  );
}

interface TimeStepperProps extends Omit<HourMinuteInputProps, 'onChange'> {
  onChange: (minuteOfDay: number) => void;
}

/** A time of day with step buttons, which stay within the day. */
export function TimeStepper({ value, onChange, idPrefix, empty = false }: TimeStepperProps) {
  const step = (deltaMin: number) => onChange(minuteOfDay((empty ? NOON : value) + deltaMin));
  return (
    <div className="time-stepper">
      <StepButtons steps={STEPS_BACK} onStep={step} />
      <HourMinuteInput
        value={value}
        empty={empty}
        idPrefix={idPrefix}
        onChange={(hour, minute) => onChange(hour * MINUTES_PER_HOUR + minute)}
      />
      <StepButtons steps={STEPS_ON} onStep={step} />
    </div>
  );
}

interface StepButtonsProps {
  steps: typeof STEPS_ON;
  onStep: (deltaMin: number) => void;
}

export function StepButtons({ steps, onStep }: StepButtonsProps) {
  return steps.map(({ deltaMin, label, name }) => (
    <Button key={name} aria-label={name} onClick={() => onStep(deltaMin)}>
      {label}
    </Button>
  ));
}
