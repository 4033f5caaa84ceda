import { about, Button, Dialog, Field, SettingsForm } from '@renderer/kit';
import { act, useWindow } from '@renderer/store/useWindow';
import { MINUTES_PER_DAY } from '@shared/calendar/clock';
import { dateOfDay, dayOfDate, formatDay } from '@shared/calendar/dates';
import type { CalendarView } from '@shared/calendar/requests';
import { useId, useState } from 'react';
import { DatePicker } from '../DatePicker';
import { relativeDay } from '../dayTexts';
import { finished, startEvent } from '../events/eventDraft';
import { openEvent } from '../events/openEvent';
import { useToday } from '../useToday';
import { type LinkedCard, sourceFrom, titleFrom } from './eventFromText';

interface DateWordDialogProps {
  word: {
    phrase: string;
    day: number;
    sentence: string;
    /** The label of the field it stands in. */
    field: string;
    /** The words that were read as a date; selected words may hold none. */
    found?: string;
  };
  card: LinkedCard;
  onClose: () => void;
}

/** Makes an event of words in a card's text. */
export function DateWordDialog(props: DateWordDialogProps) {
  const calendar = useWindow((s) => s.calendar);
  return (
    <Dialog open={calendar !== null} title="Add to the calendar?" onClose={props.onClose}>
      {calendar && <DateWordForm {...props} def={calendar.def} />}
    </Dialog>
  );
}

function DateWordForm({
  word: { phrase, day: namedDay, sentence, field, found },
  card: { entityId, entityName },
  onClose,
  def,
}: DateWordDialogProps & Pick<CalendarView, 'def'>) {
  const id = useId();
  const today = useToday();
  const [day, setDay] = useState(namedDay);
  const [title, setTitle] = useState(() => titleFrom(entityName, sentence));
  const [isTried, setTried] = useState(false);
  const problem = isTried && !title.trim() ? 'Give the event a title.' : undefined;

  const draft = {
    start: day * MINUTES_PER_DAY,
    title,
    links: [{ kind: 'card' as const, id: entityId }],
    source: sourceFrom(entityName, field, phrase),
  };
  const add = async () => {
    setTried(true);
    return title.trim() ? act('calendar:saveEvent', finished(startEvent(draft, today))) : undefined;
  };
  const showMore = () => {
    onClose();
    openEvent(draft);
  };
  return (
    <SettingsForm
      canSave
      needsButton
      saveLabel="Add"
      onSave={add}
      reset={
        found === undefined
          ? undefined
          : {
              label: 'Not a date',
              disabled: false,
              run: () => act('calendar:dateWordOff', { entityId, phrase: found }),
            }
      }
      left={<Button onClick={showMore}>More…</Button>}
      onClose={onClose}
    >
      <blockquote className="date-sentence">“{sentence.trim()}”</blockquote>
      <div className="date-picker">
        <DatePicker
          def={def}
          value={dateOfDay(def, day)}
          idPrefix={id}
          onChange={(date) => setDay(dayOfDate(def, date))}
        />
        <span className="muted">{relativeDay(day, today)}</span>
      </div>
      <Field id={`${id}-title`} label="Title" problem={problem}>
        <input
          {...about({ id: `${id}-title`, problem })}
          className="input"
          autoFocus
          maxLength={200}
          value={title}
          onChange={({ target }) => setTitle(target.value)}
        />
      </Field>
      <p className="hint">
        Read from the clock now ({formatDay(def, today)}). Linked to {entityName}. Nothing is added
        until Add.
      </p>
    </SettingsForm>
  );
}
