import { about, CheckBox, Dialog, Field, LinkingTextField, SettingsForm } from '@renderer/kit';
import { act, useWindow } from '@renderer/store/useWindow';
import { findById } from '@shared/basics/findById';
import { type CalEvent, EVENT_COLOURS, NOTES_LENGTH } from '@shared/calendar/events';
import type { CalendarView } from '@shared/calendar/requests';
import { type CSSProperties, useId, useState } from 'react';
import { useToday } from '../useToday';
import { EventLinks } from './EventLinks';
import { EventTimes } from './EventTimes';
import { type EventDraft, eventProblems, finished, startEvent } from './eventDraft';
import { NoticeFields } from './NoticeFields';

interface EventDialogProps {
  /** Null while it is closed. */
  draft: EventDraft | null;
  onClose: () => void;
}

/** Adds a calendar event, or changes one. */
export function EventDialog({ draft, onClose }: EventDialogProps) {
  const calendar = useWindow((s) => s.calendar);
  return (
    <Dialog wide kind="event" title="Event" open={draft !== null} onClose={onClose}>
      {calendar && draft && <EventEditor calendar={calendar} draft={draft} onClose={onClose} />}
    </Dialog>
  );
}

interface EventEditorProps {
  calendar: CalendarView;
  draft: EventDraft;
  onClose: () => void;
}

function EventEditor({ calendar, draft, onClose }: EventEditorProps) {
  const id = useId();
  const today = useToday();
  const [opened] = useState(() => startEvent(draft, today));
  const [changed, setChanged] = useState<Partial<CalEvent>>({});
  // What another window changes of it meanwhile stays.
  const event = { ...(findById(calendar.events, opened.id) ?? opened), ...changed };
  const [isTried, setTried] = useState(false);
  const change = (part: Partial<CalEvent>) => setChanged((before) => ({ ...before, ...part }));

  const problems = eventProblems(event);
  const titleProblem = isTried ? problems.title : undefined;
  const save = async () => {
    setTried(true);
    if (problems.title || problems.end) return undefined;
    return act('calendar:saveEvent', finished(event));
  };
  return (
    <SettingsForm
      canSave
      onSave={save}
      onRemove={
        draft.event && (() => act('calendar:setEventRemoved', { id: event.id, removed: true }))
      }
      onClose={onClose}
    >
      <div className="event-cols">
        <div>
          <Field id={`${id}-title`} label="Title" problem={titleProblem}>
            <input
              {...about({ id: `${id}-title`, problem: titleProblem })}
              className="input event-title"
              maxLength={200}
              value={event.title}
              onChange={({ target }) => change({ title: target.value })}
            />
          </Field>
          <EventTimes
            id={id}
            def={calendar.def}
            event={event}
            today={today}
            problem={problems.end}
            onChange={change}
          />
          <NoticeFields id={id} event={event} onChange={change} />
          <EventColours value={event.colour} onChange={(colour) => change({ colour })} />
        </div>
        <div>
          <LinkingTextField
            id={`${id}-notes`}
            label="Notes"
            className="event-notes"
            maxLength={NOTES_LENGTH}
            value={event.notes}
            onCommit={(notes) => change({ notes })}
          />
          <EventLinks
            id={`${id}-links`}
            calendar={calendar}
            links={event.links}
            onChange={(links) => change({ links })}
          />
          <div className="event-known">
            <CheckBox checked={event.known} onChange={(known) => change({ known })}>
              <b>The party knows this</b>
            </CheckBox>
            <CheckBox
              checked={event.showNotes}
              disabled={!event.known}
              onChange={(showNotes) => change({ showNotes })}
            >
              Show the notes too
            </CheckBox>
          </div>
          {event.source && <p className="hint">Added from: {event.source}</p>}
        </div>
      </div>
    </SettingsForm>
  );
}

interface EventColoursProps {
  value: string;
  onChange: (colour: string) => void;
}

function EventColours({ value, onChange }: EventColoursProps) {
  return (
    <fieldset className="field event-colours">
      <legend className="field-label">Colour</legend>
      {EVENT_COLOURS.map((colour) => (
        <button
          key={colour}
          type="button"
          style={{ '--c': colour } as CSSProperties}
          title={colour}
          aria-label={`Colour ${colour}`}
          aria-pressed={colour === value}
          onClick={() => onChange(colour)}
        />
      ))}
    </fieldset>
  );
}
