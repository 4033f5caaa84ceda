import { timeText } from '@shared/calendar/clock';
import type { EventOccurrence } from '@shared/calendar/events';
import type { CSSProperties, MouseEvent } from 'react';
import { openEvent } from '../events/openEvent';
import type { Beat, DayItems } from './dayItems';
import { openBeat } from './go';

interface DayChipsProps {
  day: number;
  items: DayItems;
  /** Whether the day before, and the one after, stands beside this one: longer events run on there. */
  hasBefore: boolean;
  hasAfter: boolean;
}

/** The events and beats of a day in a cell or column. */
export function DayChips({ day, items, hasBefore, hasAfter }: DayChipsProps) {
  return (
    <>
      {items.occurrences.map((occurrence) => (
        <EventChip
          key={`${occurrence.event.id} ${occurrence.startDay}`}
          occurrence={occurrence}
          ranIn={hasBefore && occurrence.startDay < day}
          runsOn={hasAfter && occurrence.endDay > day}
        />
      ))}
      {items.beats.map((beat) => (
        <BeatChip key={beat.id} beat={beat} />
      ))}
    </>
  );
}

interface EventChipProps {
  occurrence: EventOccurrence;
  ranIn: boolean;
  runsOn: boolean;
}

function EventChip({ occurrence: { event, startMin }, ranIn, runsOn }: EventChipProps) {
  const { title, allDay, known, repeat, links, colour } = event;
  const time = allDay ? '' : timeText(startMin);
  const signs = [repeat !== 'none' && '↻', links.some(({ kind }) => kind === 'card') && '◆'].filter(
    Boolean,
  );
  return (
    <button
      type="button"
      className={`cal-chip${ranIn ? ' ran-in' : ''}${runsOn ? ' runs-on' : ''}`}
      style={{ '--ec': colour } as CSSProperties}
      title={[title, time, known && 'the party knows'].filter(Boolean).join(' · ')}
      onClick={(press) => {
        press.stopPropagation();
        openEvent({ event });
      }}
      onDoubleClick={keepFromCell}
    >
      {signs.length > 0 && `${signs.join(' ')} `}
      {time && <span>{time} </span>}
      {title}
      {known && '\u00a0★'}
    </button>
  );
}

function BeatChip({ beat }: { beat: Beat }) {
  return (
    <button
      type="button"
      className="cal-chip is-beat"
      title={`${beat.storyTitle}, Act ${beat.label}: ${beat.title} (opens the Timeline)`}
      onClick={(press) => {
        press.stopPropagation();
        openBeat(beat);
      }}
      onDoubleClick={keepFromCell}
    >
      <b>{beat.label}</b> {beat.title}
    </button>
  );
}

const keepFromCell = (press: MouseEvent) => press.stopPropagation();

/** What the chips mean. */
export function ChipKey() {
  const sample = (colour: string) => ({ '--ec': colour }) as CSSProperties;
  return (
    <footer className="cal-key">
      <span>
        <i className="cal-chip" style={sample('#2f6f8f')}>
          Event
        </i>{' '}
        colour the DM picks
      </span>
      <span>
        <i className="cal-chip is-beat">
          <b>II</b> Act
        </i>{' '}
        from the Timeline
      </span>
      <span>
        <i className="cal-chip" style={sample('#6b4f8f')}>
          ◆ Card
        </i>{' '}
        linked to a card
      </span>
      <span>
        <i className="cal-chip" style={sample('#2f6f8f')}>
          ↻ Repeats
        </i>{' '}
        ★ party knows
      </span>
    </footer>
  );
}
