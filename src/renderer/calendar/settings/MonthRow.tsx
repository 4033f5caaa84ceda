import { Button, CheckBox, IconButton } from '@renderer/kit';
import { typeIntoNew } from '@renderer/kit/fields/typeIntoNew';
import type { CalMonth, Festival } from '@shared/calendar/definition';
import { ArrowDown, ArrowUp, X } from 'lucide-react';
import { memo, useId } from 'react';
import { WholeNumberInput } from '../WholeNumberInput';
import { addFestival, MOST } from './calendarEdits';

interface MonthRowProps {
  /** Its place in the year. */
  i: number;
  m: CalMonth;
  count: number;
  set: (at: number, part: Partial<CalMonth>) => void;
  /** One place up, −1, or down, 1. */
  move: (at: number, by: number) => void;
  remove: (at: number) => void;
}

export const MonthRow = memo(function MonthRow({ i, m, count, set, move, remove }: MonthRowProps) {
  const id = useId();
  const { name, days, leapDays, festivals = [] } = m;
  const setFestival = (at: number, part: Partial<Festival>) =>
    set(i, { festivals: festivals.with(at, { ...festivals[at]!, ...part }) });
  return (
    <tbody>
      <tr>
        <td>{i + 1}</td>
        <td>
          <input
            id={`calendar-month-${i}`}
            className="input"
            aria-label={`Month ${i + 1} name`}
            maxLength={60}
            value={name}
            onChange={({ target }) => set(i, { name: target.value })}
          />
        </td>
        <td>
          <WholeNumberInput
            id={`${id}-days`}
            className="num"
            label={`Days in ${name}`}
            text={String(days)}
            min={1}
            max={400}
            onType={(days) => set(i, { days })}
          />{' '}
          days{leapDays ? ` (+${leapDays} in leap years)` : ''}
        </td>
        <td>
          <Button
            disabled={festivals.length >= MOST.festivals}
            onClick={() => {
              set(i, addFestival(m));
              void typeIntoNew(async () => `${id}-festival-${festivals.length}`);
            }}
          >
            + Festival
          </Button>
          <IconButton
            icon={ArrowUp}
            label={`Move ${name} up`}
            disabled={i === 0}
            onClick={() => move(i, -1)}
          />
          <IconButton
            icon={ArrowDown}
            label={`Move ${name} down`}
            disabled={i === count - 1}
            onClick={() => move(i, 1)}
          />
          <IconButton
            icon={X}
            label={`Remove ${name}`}
            disabled={count === 1}
            onClick={() => remove(i)}
          />
        </td>
      </tr>
      {festivals.map((festival, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a festival is known by its place
        <tr key={at}>
          <td>↳</td>
          <td>
            <input
              id={`${id}-festival-${at}`}
              className="input"
              aria-label="Festival name"
              maxLength={60}
              value={festival.name}
              onChange={({ target }) => setFestival(at, { name: target.value })}
            />
          </td>
          <td>
            on day{' '}
            <WholeNumberInput
              id={`${id}-on-${at}`}
              className="num"
              label="On day"
              text={String(festival.day)}
              min={1}
              max={999}
              onType={(day) => setFestival(at, { day })}
            />{' '}
            lasting{' '}
            <WholeNumberInput
              id={`${id}-lasting-${at}`}
              className="num"
              label="Lasting days"
              text={String(festival.length)}
              min={1}
              max={60}
              onType={(length) => setFestival(at, { length })}
            />{' '}
            {festival.length === 1 ? 'day' : 'days'}
          </td>
          <td>
            <CheckBox
              checked={festival.leapOnly === true}
              onChange={(isOn) => setFestival(at, { leapOnly: isOn || undefined })}
            >
              leap years only
            </CheckBox>
            <IconButton
              icon={X}
              label={`Remove ${festival.name}`}
              onClick={() => set(i, { festivals: festivals.toSpliced(at, 1) })}
            />
          </td>
        </tr>
      ))}
    </tbody>
  );
});
