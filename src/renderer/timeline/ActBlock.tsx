import type { CalendarDef } from '@shared/calendar/definition';
import type { TimelineStoryline } from '@shared/timeline/view';
import { actName } from '@shared/timeline/words';
import { memo } from 'react';
import { actLook, spanWords, stateWords } from './actWords';
import { shortMoment, spanText } from './days';
import { type ActBlock as Block, type DayScale, minuteToPx } from './laneLayout';

interface ActBlockProps {
  block: Block;
  storyline: TimelineStoryline;
  calendar: CalendarDef | undefined;
  scale: DayScale;
  isSelected: boolean;
  onSelect: (actId: string) => void;
}

const WIDE_ENOUGH_FOR_TIMES = 160;

/** An act in its lane; where a trigger moved it, an outline stands where it was planned. */
export const ActBlock = memo(function ActBlock({
  block: { act, left, width, top, height },
  storyline,
  calendar,
  scale,
  isSelected,
  onSelect,
}: ActBlockProps) {
  const { id, number, title, startMin, endMin, plannedStartMin, plannedEndMin } = act;
  const words = stateWords(act);
  const name = `${actName(number)} · ${title}`;
  const plannedLeft = minuteToPx(plannedStartMin, scale);
  return (
    <>
      {act.shiftedBy !== 0 && (
        <i
          className="act-was"
          style={{
            left: plannedLeft,
            width: Math.max(28, minuteToPx(plannedEndMin, scale) - plannedLeft - 4),
            top,
            height,
          }}
        />
      )}
      <button
        type="button"
        className={`act act-${actLook(act, storyline)}${isSelected ? ' is-selected' : ''}`}
        style={{ left, width, top, height }}
        title={`${name}\n${spanWords(act)}\n${words}`}
        aria-label={`Act ${number}, ${title}, ${spanWords(act).replace(' → ', ' to ')}, ${words}`}
        aria-pressed={isSelected}
        onClick={() => onSelect(id)}
      >
        <span className="act-text">
          <b>{name}</b>
          {width >= WIDE_ENOUGH_FOR_TIMES && (
            <span className="act-when">
              {spanText(shortMoment(calendar, startMin), shortMoment(calendar, endMin))}
            </span>
          )}
          <em>{words}</em>
        </span>
      </button>
    </>
  );
});
