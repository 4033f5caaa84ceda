import { CheckBox } from '@renderer/kit';
import { MINUTES_PER_HOUR } from '@shared/calendar/clock';
import { type CalEvent, LAST_REMINDER } from '@shared/calendar/events';
import { WholeNumberInput } from '../WholeNumberInput';

interface NoticeFieldsProps {
  id: string;
  event: CalEvent;
  onChange: (part: Partial<CalEvent>) => void;
}

/** When the game master is told of an event. */
export function NoticeFields({ id, event, onChange }: NoticeFieldsProps) {
  const before = event.remindBefore ?? 0;
  const hours = Math.floor(before / MINUTES_PER_HOUR);
  const minutes = before % MINUTES_PER_HOUR;
  const remind = (hours: number, minutes: number) =>
    onChange({ remindBefore: hours * MINUTES_PER_HOUR + minutes || null });
  return (
    <fieldset className="field">
      <legend className="field-label">Notices</legend>
      <div className="event-notice">
        <CheckBox checked={event.notify !== false} onChange={(notify) => onChange({ notify })}>
          Tell me when it starts
        </CheckBox>
        <span>
          <CheckBox checked={before > 0} onChange={(isOn) => remind(isOn ? 1 : 0, 0)}>
            Tell me before:
          </CheckBox>
          <WholeNumberInput
            id={`${id}-hours-before`}
            label="Hours before"
            text={before ? String(hours) : ''}
            placeholder="0"
            min={0}
            max={LAST_REMINDER / MINUTES_PER_HOUR - 1}
            emptyMeans={0}
            onType={(hours) => remind(hours, minutes)}
          />{' '}
          h{' '}
          <WholeNumberInput
            id={`${id}-minutes-before`}
            label="Minutes before"
            text={before ? String(minutes) : ''}
            placeholder="0"
            min={0}
            max={59}
            emptyMeans={0}
            onType={(minutes) => remind(hours, minutes)}
          />{' '}
          min
        </span>
      </div>
      <span className="hint">
        The notice shows on every screen when the clock gets there. The event’s notes go into the
        session notes when it starts.
      </span>
    </fieldset>
  );
}
