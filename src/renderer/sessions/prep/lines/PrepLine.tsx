import { CheckBox, IconButton, type MenuItem, useMenu } from '@renderer/kit';
import { act } from '@renderer/store/useWindow';
import { formatClock } from '@shared/calendar/clock';
import { playDateText } from '@shared/calendar/playDate';
import type { PrepLineView } from '@shared/sessions/prep';
import { ArrowDown, ArrowUp, Ellipsis } from 'lucide-react';
import type { ReactNode } from 'react';
import { useIsOpen } from '../openLine';
import type { LineProps } from './lineProps';

interface PrepLineProps extends LineProps {
  /** What a tick says of it; without one it has no box. */
  tick?: { word: string; set: (isDone: boolean) => void };
  menu?: MenuItem[];
  className?: string;
  children: ReactNode;
}

/** A line reads as print. While it is worked on it shows its tools, and all its fields. */
export function PrepLine({ tick, menu, className = '', children, ...place }: PrepLineProps) {
  const { line } = place;
  const isOpen = useIsOpen(line.id);
  return (
    <li
      className={`prep-line ${className}`}
      data-row={line.id}
      data-tab-leads-on
      data-open={isOpen || undefined}
      data-done={line.done || undefined}
      data-archived={line.archived || undefined}
    >
      {tick ? (
        <CheckBox checked={line.done} title={tickedWhen(line) ?? tick.word} onChange={tick.set}>
          <span className="sr">
            {tick.word}: {line.encounter?.name || line.title || line.body || `line ${place.at + 1}`}
          </span>
        </CheckBox>
      ) : (
        <span />
      )}
      <div className="line-body">{children}</div>
      {isOpen && <LineTools {...place} menu={menu} />}
    </li>
  );
}

function tickedWhen({ done, doneAtMin, played }: PrepLineView): string | undefined {
  if (!done) return undefined;
  if (played) return `Session ${played.number} · ${playDateText(played.startedAt)}`;
  return doneAtMin === null ? undefined : formatClock(doneAtMin);
}

export function LineTools({
  line: { id },
  at,
  count,
  menu = [],
  children,
}: LineProps & { menu?: MenuItem[]; children?: ReactNode }) {
  const move = (direction: -1 | 1) => void act('prepItem:move', { id, direction });
  const more = useMenu('More', () => [
    ...menu,
    {
      label: 'Remove',
      hint: 'Moves to History',
      danger: true,
      onClick: () => void act('prepItem:setStatus', { id, status: 'defunct' }),
    },
  ]);
  return (
    <span className="prep-tools">
      {children}
      <IconButton icon={ArrowUp} label="Move up" disabled={at === 0} onClick={() => move(-1)} />
      <IconButton
        icon={ArrowDown}
        label="Move down"
        disabled={at === count - 1}
        onClick={() => move(1)}
      />
      <IconButton icon={Ellipsis} label="More" {...more.button} />
      {more.menu}
    </span>
  );
}
