import { MINUTES_PER_DAY, MINUTES_PER_HOUR, timeText } from '@shared/calendar/clock';
import { type KeyboardEvent, useState } from 'react';

interface TimeFieldProps {
  label: string;
  /** The minute of the day. */
  value: number;
  onChange: (minuteOfDay: number) => void;
}

const STEP_MIN = 15;

/** A time of day as one text, which counts when the field is left or on Enter. Arrow keys step it. */
export function TimeField({ label, value, onChange }: TimeFieldProps) {
  const [typed, setTyped] = useState<string | null>(null);
  const finish = () => {
    const minute = typed === null ? null : readTime(typed);
    setTyped(null);
    if (minute !== null && minute !== value) onChange(minute);
  };
  const onKeyDown = (event: KeyboardEvent) => {
    const step = { ArrowUp: STEP_MIN, ArrowDown: -STEP_MIN }[event.key];
    if (event.key === 'Enter') finish();
    if (event.key === 'Escape') setTyped(null);
    if (!step) return;
    event.preventDefault();
    const minute = readTime(typed ?? '') ?? value;
    setTyped(timeText(Math.max(0, Math.min(MINUTES_PER_DAY - 1, minute + step))));
  };
  return (
    <input
      className="input"
      inputMode="numeric"
      aria-label={label}
      value={typed ?? timeText(value)}
      onFocus={(event) => event.currentTarget.select()}
      onChange={(event) => setTyped(event.target.value)}
      onKeyDown={onKeyDown}
      onBlur={finish}
    />
  );
}

/** "6", "6:30" and "0630" are times; anything else, such as 25:00, is none. */
export function readTime(text: string): number | null {
  const [, hour, minute = '0'] = /^\s*(\d{1,2}?)(?:\s*[:.h]?\s*(\d{2}))?\s*$/.exec(text) ?? [];
  if (hour === undefined || Number(hour) > 23 || Number(minute) > 59) return null;
  return Number(hour) * MINUTES_PER_HOUR + Number(minute);
}
