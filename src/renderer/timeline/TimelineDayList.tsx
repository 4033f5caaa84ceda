import { Button, GroupedPicker, ScreenHeader } from '@renderer/kit';
import { useOnNew } from '@renderer/kit/useOnNew';
import { useWindow } from '@renderer/store/useWindow';
import { groupBy } from '@shared/basics/groupBy';
import { dayOfMinutes } from '@shared/calendar/clock';
import type { ActView, TimelineView } from '@shared/timeline/view';
import { actName, momentText } from '@shared/timeline/words';
import { type CSSProperties, Fragment, useRef, useState } from 'react';
import { actLook, stateWords } from './actWords';
import { dayName, moonNote, spanText } from './days';
import { NoStorylines } from './NoStorylines';
import { AddActButton } from './TimelineTools';
import { ActDialog, useTimelineDialogs } from './useTimelineDialogs';

interface TimelineDayListProps {
  view: TimelineView;
  /** A storyline to begin with. */
  focusId: string | null;
}

/** The timeline where there is no room for lanes: one day below the other. */
export function TimelineDayList({ view, focusId }: TimelineDayListProps) {
  const calendar = useWindow((s) => s.calendar?.def);
  const { selected, select, addAct, editStoryline, dialogs } = useTimelineDialogs(view);
  const [pickedId, setPicked] = useState(focusId ?? '');
  const { storylines, nowMin } = view;
  const picked = storylines.find(({ storylineId }) => storylineId === pickedId);
  const all = { value: '', label: `All storylines (${storylines.length})` };

  const acts = view.acts
    .filter(({ storylineId }) => !picked || storylineId === picked.storylineId)
    .sort((a, b) => a.startMin - b.startMin || a.number - b.number);
  const today = dayOfMinutes(nowMin);
  const actsOn = groupBy(acts, ({ startMin }) => dayOfMinutes(startMin));
  const days = [...new Set([...actsOn.keys(), today])].sort((a, b) => a - b);

  const now = useRef<HTMLParagraphElement>(null);
  // Another storyline has other days.
  useOnNew(`${pickedId} ${nowMin}`, () => now.current?.scrollIntoView({ block: 'center' }));

  return (
    <>
      <ScreenHeader title="Timeline" />
      <div className="tl-bar">
        {storylines.length > 0 && (
          <>
            <GroupedPicker
              id="day-list-storyline"
              title="Storyline"
              label="Search storylines"
              groups={[
                {
                  items: [
                    all,
                    ...storylines.map(({ storylineId, title }) => ({
                      value: storylineId,
                      label: title,
                    })),
                  ],
                },
              ]}
              value={picked?.storylineId ?? ''}
              onPick={setPicked}
            />
            {picked && (
              <Button look="bar" onClick={() => editStoryline(picked.storylineId)}>
                Edit
              </Button>
            )}
          </>
        )}
        <AddActButton
          hasStorylines={storylines.length > 0}
          tip="A new act"
          onClick={() => addAct((picked ?? storylines[0]!).storylineId)}
        />
      </div>
      {storylines.length === 0 ? (
        <main className="tl-days">
          <NoStorylines onAdded={addAct} />
        </main>
      ) : (
        <main className="tl-days">
          {days.map((day) => {
            const ofDay = actsOn.get(day) ?? [];
            const moon = moonNote(calendar, day, view.moonOffsetDays);
            const next = ofDay.findIndex(({ startMin }) => startMin > nowMin);
            const nowAt = day !== today ? -1 : next < 0 ? ofDay.length : next;
            const marker = (
              <p ref={now} className="tl-now">
                Now · {momentText(nowMin)}
              </p>
            );
            return (
              <section key={day} className={day < today ? 'tl-day is-past' : 'tl-day'}>
                <h2>
                  {dayName(calendar, day, true)}
                  {moon && (
                    <span className={moon === 'New moon' ? 'moon is-new' : 'moon'}>{moon}</span>
                  )}
                </h2>
                {ofDay.map((act, at) => (
                  <Fragment key={act.id}>
                    {at === nowAt && marker}
                    <DayAct view={view} act={act} onOpen={select} />
                  </Fragment>
                ))}
                {nowAt === ofDay.length && marker}
              </section>
            );
          })}
          {acts.length === 0 && (
            <p className="hint">No acts yet: + Add act gives this storyline its first.</p>
          )}
        </main>
      )}
      <ActDialog view={view} act={selected} onClose={() => select(null)} />
      {dialogs}
    </>
  );
}

interface DayActProps {
  view: TimelineView;
  act: ActView;
  onOpen: (actId: string) => void;
}

function DayAct({ view, act, onOpen }: DayActProps) {
  const storyline = view.storylines.find(({ storylineId }) => storylineId === act.storylineId);
  return (
    <button
      type="button"
      className={`tl-act act-${actLook(act, storyline)}`}
      style={{ '--sc': storyline?.colour ?? undefined } as CSSProperties}
      onClick={() => onOpen(act.id)}
    >
      <span>
        {storyline?.title ?? '?'} · {actName(act.number)}
      </span>
      <b>{act.title || 'Act'}</b>
      <span>{spanText(momentText(act.startMin), momentText(act.endMin))}</span>
      <em>{stateWords(act)}</em>
    </button>
  );
}
