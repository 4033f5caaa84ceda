import { DatePicker } from '@renderer/calendar/DatePicker';
import { TimeStepper } from '@renderer/calendar/TimeInputs';
import { MINUTES_PER_HOUR } from '@shared/calendar/clock';
import { presetCalendar } from '@shared/calendar/presets';
import { useState } from 'react';
import { Section } from './Section';

const harptos = presetCalendar('harptos')!;

export function TimeSamples({ skin }: { skin: string }) {
  const [date, setDate] = useState({ year: 1492, month: 6, day: 32 });
  const [time, setTime] = useState<number | null>(null);
  return (
    <Section name="Dates and times">
      <div className="btn-row">
        <DatePicker def={harptos} value={date} onChange={setDate} idPrefix={`${skin}-date`} />
      </div>
      <div className="btn-row w-more">
        <TimeStepper
          value={time ?? 12 * MINUTES_PER_HOUR}
          empty={time === null}
          onChange={setTime}
          idPrefix={`${skin}-time`}
        />
      </div>
    </Section>
  );
}
