import { Dialog, SettingsForm } from '@renderer/kit';
import { act, useWindow } from '@renderer/store/useWindow';
import { counted } from '@shared/basics/counted';
import { formatDay } from '@shared/calendar/dates';
import type { CalendarDef } from '@shared/calendar/definition';
import { keepPast } from '@shared/calendar/keepPast';
import { CALENDAR_PRESETS } from '@shared/calendar/presets';
import { useCallback, useDeferredValue, useId, useState } from 'react';
import { DatePicker } from '../DatePicker';
import { MoonRows } from '../moons/MoonRows';
import type { ChangeMoons } from '../moons/moonEdits';
import { useToday } from '../useToday';
import {
  calendarProblem,
  fromPreset,
  withCalendarChanges,
  withFittingStart,
} from './calendarEdits';
import { Months } from './Months';
import { SeasonsAndWeather } from './SeasonsAndWeather';
import { LeapYears, Week } from './WeekAndLeap';

interface CalendarSettingsDialogProps {
  open: boolean;
  onClose: () => void;
}

/** The campaign's whole calendar: months, weeks, moons, seasons and weather. */
export function CalendarSettingsDialog({ open, onClose }: CalendarSettingsDialogProps) {
  const calendar = useWindow((s) => s.calendar);
  return (
    <Dialog wide kind="calendar" title="Calendar settings" open={open} onClose={onClose}>
      {calendar && (
        <CalendarSettingsEditor
          stored={calendar.def}
          isPlayed={calendar.isPlayed}
          onClose={onClose}
        />
      )}
    </Dialog>
  );
}

/** Changes the calendar from its newest state. */
export type ChangeCalendar = (change: (def: CalendarDef) => Partial<CalendarDef>) => void;

interface CalendarSettingsEditorProps {
  stored: CalendarDef;
  isPlayed: boolean;
  onClose: () => void;
}

function CalendarSettingsEditor({ stored, isPlayed, onClose }: CalendarSettingsEditorProps) {
  const [opened] = useState(stored);
  const [def, setDef] = useState(stored);
  // With sixty months all that names them takes a while to draw: typing doesn't wait for it.
  const settled = useDeferredValue(def);
  const change = useCallback<ChangeCalendar>(
    (change) => setDef((def) => withFittingStart({ ...def, ...change(def) })),
    [],
  );
  const changeMoons = useCallback<ChangeMoons>(
    (moons) => change((def) => ({ moons: moons(def.moons) })),
    [change],
  );
  const problem = calendarProblem(def);
  const save = () =>
    act('calendar:set', {
      calendar: withFittingStart(withCalendarChanges(stored, opened, def)),
      label: `Calendar settings: ${def.name.trim()}`,
    });
  return (
    <SettingsForm canSave={!problem} whyNot={problem} onSave={save} onClose={onClose}>
      <div className="calendar-cols">
        <div>
          <ReadyCalendars def={settled} onChange={change} />
          <DayOne def={settled} stored={isPlayed ? stored : null} onChange={change} />
        </div>
        <div>
          <Names def={def} onChange={change} />
          <Months def={def} isPlayed={isPlayed} onChange={change} />
          <Week def={def} onChange={change} />
          <LeapYears def={def} onChange={change} />
        </div>
        <div>
          <section>
            <h3 className="section">Moons</h3>
            <MoonRows def={settled} moons={def.moons} onChange={changeMoons} />
          </section>
          <SeasonsAndWeather def={def} onChange={change} />
        </div>
      </div>
      <p className="hint">
        Switching calendars keeps every event, act and card date on the same campaign day; only the
        names change.
      </p>
    </SettingsForm>
  );
}

export interface CalendarPartProps {
  def: CalendarDef;
  onChange: ChangeCalendar;
}

function ReadyCalendars({ def, onChange }: CalendarPartProps) {
  return (
    <fieldset className="field ready-calendars">
      <legend className="section">Start from a calendar</legend>
      {CALENDAR_PRESETS.map(({ preset, name, months, weekdays, moons }) => (
        <button
          key={preset}
          type="button"
          aria-pressed={preset === def.preset}
          onClick={() => onChange((def) => fromPreset(def, preset))}
        >
          <b>{name}</b>
          <span>
            {months.length} months, {weekdays.length}-day week
            {moons.length > 0 && `, ${counted(moons.length, 'moon')}`}
          </span>
        </button>
      ))}
      <p className="hint">
        Picking one replaces these settings (Save to keep, Cancel to drop). Every part below can be
        changed.
      </p>
    </fieldset>
  );
}

interface DayOneProps extends CalendarPartProps {
  /** The calendar that days were played in. */
  stored: CalendarDef | null;
}

function DayOne({ def, stored, onChange }: DayOneProps) {
  const id = useId();
  const today = useToday();
  const date = formatDay(stored ? keepPast(stored, def, today) : def, today);
  return (
    <section>
      <h3 className="section">Day 1 of the campaign</h3>
      <DatePicker
        def={def}
        value={def.start}
        idPrefix={id}
        onChange={(start) => onChange(() => ({ start }))}
      />
      <p className="hint">
        Today is {date} (Day {today + 1}). Events stay on their campaign day; their dates follow.
      </p>
    </section>
  );
}

function Names({ def, onChange }: CalendarPartProps) {
  const id = useId();
  return (
    <div className="calendar-names">
      <div className="field">
        <label htmlFor={`${id}-name`}>Name</label>
        <input
          id={`${id}-name`}
          className="input"
          maxLength={80}
          value={def.name}
          onChange={({ target }) => onChange(() => ({ name: target.value }))}
        />
      </div>
      <div className="field">
        <label htmlFor={`${id}-year`}>Year label</label>
        <input
          id={`${id}-year`}
          className="input"
          maxLength={20}
          value={def.yearLabel}
          onChange={({ target }) => onChange(() => ({ yearLabel: target.value }))}
        />
      </div>
    </div>
  );
}
