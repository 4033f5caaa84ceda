import { Button, useOnce } from '@renderer/kit';
import { OldName } from '@renderer/reference/OldName';
import { useUnits } from '@renderer/store/useWindow';
import { metricText } from '@shared/basics/units';
import { withCommas } from '@shared/basics/withCommas';
import type { MonsterRow } from '@shared/rulebooks/srd';
import { xpForCr } from '@shared/stats/challengeRatings';
import { memo } from 'react';
import { readCount } from './browserRows';

/** What was done with a monster since the dialog opened. */
export interface Picked {
  /** How many the next press takes, as typed. */
  count: string;
  added: number;
}

export const NOTHING_PICKED: Picked = { count: '1', added: 0 };

interface MonsterLineProps {
  monster: MonsterRow;
  search: string;
  action: string;
  justOne: boolean;
  isOpen: boolean;
  picked: Picked;
  onOpen: (key: string | null) => void;
  onPicked: (key: string, change: (before: Picked) => Picked) => void;
  onPick: (key: string, count: number, name: string) => Promise<number>;
}

export const MonsterLine = memo(function MonsterLine({
  monster,
  search,
  action,
  justOne,
  isOpen,
  picked,
  onOpen,
  onPicked,
  onPick,
}: MonsterLineProps) {
  const { key, name, size, type, cr, ac, hp, legendary } = monster;
  const [pick, isBusy] = useOnce(async () => {
    const count = readCount(picked.count);
    onPicked(key, (before) => ({ ...before, count: String(count) }));
    const done = await onPick(key, count, name);
    onPicked(key, (before) => ({ ...before, added: before.added + done }));
  });
  return (
    <>
      <tr>
        <th scope="row">
          <button
            type="button"
            className="monster-name"
            data-row-name
            aria-expanded={isOpen}
            onClick={() => onOpen(isOpen ? null : key)}
          >
            {name}
          </button>
          {legendary && <span className="beside-name"> · legendary</span>}
          <OldName name={name} search={search} />
        </th>
        <td title={size}>{size}</td>
        <td title={type}>{type}</td>
        <td className="n cr">{cr}</td>
        <td className="n xp">{withCommas(xpForCr(cr))}</td>
        <td className="n">{ac}</td>
        <td className="n">{hp}</td>
        <td className="how-many">
          {!justOne && (
            <input
              className="input"
              type="number"
              min={1}
              max={50}
              aria-label={`How many of ${name}`}
              value={picked.count}
              onChange={({ target }) => onPicked(key, (now) => ({ ...now, count: target.value }))}
              onFocus={(event) => event.currentTarget.select()}
              onBlur={() =>
                onPicked(key, (now) => ({ ...now, count: String(readCount(now.count)) }))
              }
              onKeyDown={(event) => {
                if (event.key === 'Enter') void pick();
              }}
            />
          )}
          <Button
            aria-label={justOne ? `${action} ${name}` : undefined}
            disabled={isBusy}
            onClick={() => void pick()}
          >
            {action}
          </Button>
          <output>{picked.added > 0 && `+${picked.added}`}</output>
        </td>
      </tr>
      {isOpen && <Detail monster={monster} />}
    </>
  );
});

function Detail({ monster }: { monster: MonsterRow }) {
  const units = useUnits();
  const { alignment, speed, senses, actions } = monster;
  const facts = [alignment, `Speed ${metricText(speed, units)}`, metricText(senses, units)];
  return (
    <tr className="monster-detail">
      <td colSpan={8}>
        <p>{facts.filter(Boolean).join(' · ')}</p>
        {actions.length > 0 && <p>Actions: {actions.join(', ')}</p>}
      </td>
    </tr>
  );
}
