import { Button, CheckBox, Dialog, SettingsForm } from '@renderer/kit';
import { act } from '@renderer/store/useWindow';
import { counted } from '@shared/basics/counted';
import { dayOfMinutes } from '@shared/calendar/clock';
import { absOf, formatDate, formatDay } from '@shared/calendar/dates';
import type { CalendarView } from '@shared/calendar/requests';
import { useId, useState } from 'react';
import { DatePicker } from '../DatePicker';

interface MoveDatesDialogProps {
  cal: CalendarView;
  onClose: () => void;
}

/** Gives the campaign another first day. What is ticked moves along, the rest keeps its date. */
export function MoveDatesDialog({ cal, onClose }: MoveDatesDialogProps) {
  const { def, acts, events } = cal;
  const id = useId();
  const [start, setStart] = useState(def.start);
  const [unticked, setUnticked] = useState<ReadonlySet<string>>(new Set());
  const [festivals, setFestivals] = useState(false);
  const [isTried, setTried] = useState(false);
  const shift = absOf(def, start) - absOf(def, def.start);

  const kept = (things: readonly { id: string }[]) =>
    things.flatMap(({ id }) => (unticked.has(id) ? [id] : []));
  const move = async () => {
    setTried(true);
    if (shift === 0) return undefined;
    const keep = { keepActs: kept(acts), keepEvents: kept(events) };
    return act('calendar:moveStart', { start, festivals, ...keep });
  };
  const tick = (id: string, isTicked: boolean) => {
    const next = new Set(unticked);
    if (isTicked) next.delete(id);
    else next.add(id);
    setUnticked(next);
  };
  const shared = { cal, shift, unticked, onTick: tick };
  return (
    <Dialog open wide kind="move-dates" title="Move campaign dates" onClose={onClose}>
      <SettingsForm canSave needsButton saveLabel="Move" onSave={move} onClose={onClose}>
        <p>
          The campaign starts on {formatDate(def, def.start)}. Pick its new first day: everything
          ticked below moves the same number of days, and so do trips, sessions and the clock.
        </p>
        <div className="field">
          <label htmlFor={`${id}-day`}>New first day</label>
          <DatePicker def={def} value={start} idPrefix={id} onChange={setStart} />
        </div>
        <p role="status" className={shift === 0 && isTried ? 'problem' : undefined}>
          {shiftText(cal, shift, isTried)}
        </p>
        <div className="btn-row">
          <CheckBox
            checked={festivals}
            title="Festivals between months and leap-day festivals keep their place in the calendar"
            onChange={setFestivals}
          >
            Festivals too
          </CheckBox>
          <span className="hint">
            festivals on a month’s own days move; those between months stay
          </span>
        </div>
        {acts.length + events.length > 0 && (
          <div className="move-list">
            <div className="btn-row">
              <Button look="link" onClick={() => setUnticked(new Set())}>
                Tick all
              </Button>
              <Button
                look="link"
                onClick={() => setUnticked(new Set([...acts, ...events].map(({ id }) => id)))}
              >
                Untick all
              </Button>
            </div>
            <Movables
              {...shared}
              title="Acts"
              things={acts.map(({ id, storyTitle, title, startMin }) => ({
                id,
                name: `${storyTitle} · ${title}`,
                start: startMin,
              }))}
            />
            <Movables
              {...shared}
              title="Events"
              things={events.map(({ id, title, start }) => ({ id, name: title, start }))}
            />
          </div>
        )}
      </SettingsForm>
    </Dialog>
  );
}

function shiftText({ def }: CalendarView, shift: number, isTried: boolean): string {
  if (shift !== 0) {
    const direction = shift > 0 ? 'later' : 'earlier';
    return `Everything ticked moves ${counted(Math.abs(shift), 'day')} ${direction}.`;
  }
  return isTried
    ? `The calendar already starts on ${formatDate(def, def.start)}. Pick another day to move it.`
    : 'Same day: nothing moves yet.';
}

interface MovablesProps {
  title: string;
  things: { id: string; name: string; start: number }[];
  cal: CalendarView;
  shift: number;
  unticked: ReadonlySet<string>;
  onTick: (id: string, isTicked: boolean) => void;
}

/** What moves along, with its date before and after. */
function Movables({ title, things, cal: { def }, shift, unticked, onTick }: MovablesProps) {
  if (things.length === 0) return null;
  return (
    <section>
      <h3 className="section">{title}</h3>
      <ul>
        {things
          .toSorted((a, b) => a.start - b.start)
          .map(({ id, name, start }) => {
            const day = dayOfMinutes(start);
            const isTicked = !unticked.has(id);
            return (
              <li key={id}>
                <CheckBox checked={isTicked} onChange={(isTicked) => onTick(id, isTicked)}>
                  {name}
                </CheckBox>
                <span className="muted">
                  {formatDay(def, day)}
                  {shift !== 0 && isTicked && ` → ${formatDay(def, day + shift)}`}
                </span>
              </li>
            );
          })}
      </ul>
    </section>
  );
}
