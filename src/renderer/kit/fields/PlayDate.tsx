import { useState } from 'react';

interface PlayDateProps {
  value: string | null;
  onChange: (date: string | null) => unknown;
}

/** Reads as a date; pressed, it can be typed or picked. */
export function PlayDate({ value, onChange }: PlayDateProps) {
  const [isOpen, setOpen] = useState(false);
  if (!isOpen) {
    return (
      <button
        id="prep-date"
        type="button"
        className="fact"
        aria-label={value ? `Played on ${dayText(value)}` : 'Set a date: when it is played'}
        onClick={() => setOpen(true)}
      >
        {value ? dayText(value) : 'Set a date'}
      </button>
    );
  }
  const take = (typed: string) => {
    const isYear = /^20\d\d-|^19\d\d-/.test(typed);
    if (typed !== (value ?? '') && isYear) void onChange(typed);
  };
  return (
    <input
      id="prep-date"
      type="date"
      className="input"
      autoFocus
      defaultValue={value ?? ''}
      onChange={({ target }) => take(target.value)}
      onBlur={({ target }) => {
        // Half a date reads as an empty one.
        if (!target.value && value && !target.validity.badInput) void onChange(null);
        setOpen(false);
      }}
      onKeyDown={(event) => {
        if (event.key === 'Enter' || event.key === 'Escape') event.currentTarget.blur();
      }}
    />
  );
}

const dayText = (date: string): string =>
  new Date(`${date}T12:00:00Z`).toLocaleDateString('en-GB', {
    weekday: 'short',
    day: 'numeric',
    month: 'long',
    timeZone: 'UTC',
  });
