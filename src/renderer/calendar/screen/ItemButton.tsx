import { timeText } from '@shared/calendar/clock';
import type { CalEvent, EventOccurrence } from '@shared/calendar/events';
import type { CSSProperties, ReactNode } from 'react';
import { openEvent } from '../events/openEvent';
import type { Beat } from './dayItems';
import { openBeat } from './go';

interface ItemButtonProps {
  colour: string;
  title: string;
  onClick: () => void;
  children: ReactNode;
}

function ItemButton({ colour, title, onClick, children }: ItemButtonProps) {
  return (
    <button
      type="button"
      className="cal-item"
      style={{ '--ec': colour } as CSSProperties}
      onClick={onClick}
    >
      <b>{title}</b>
      {children}
    </button>
  );
}

interface EventButtonProps {
  event: CalEvent;
  /** Where the party's knowledge matters, a star says so. */
  showsKnown?: boolean;
  children: ReactNode;
}

/** An event in a list; a press opens it. */
export function EventButton({ event, showsKnown = false, children }: EventButtonProps) {
  const repeats = event.repeat === 'none' ? '' : '↻ ';
  const known = showsKnown && event.known ? ' ★' : '';
  return (
    <ItemButton
      colour={event.colour}
      title={repeats + event.title + known}
      onClick={() => openEvent({ event })}
    >
      {children}
    </ItemButton>
  );
}

/** An act of a storyline in a list; a press leads to the timeline. */
export function BeatButton({ beat, children }: { beat: Beat; children: ReactNode }) {
  return (
    <ItemButton
      colour="var(--beat-item)"
      title={`${beat.label} · ${beat.title}`}
      onClick={() => openBeat(beat)}
    >
      {children}
    </ItemButton>
  );
}

export const startText = ({ event, startMin }: EventOccurrence): string =>
  event.allDay ? 'All day' : timeText(startMin);
