import { Button, ColourInput, Segments } from '@renderer/kit';
import { typeIntoNew } from '@renderer/kit/fields/typeIntoNew';
import { useWindow } from '@renderer/store/useWindow';
import { formatDate, formatDay } from '@shared/calendar/dates';
import type { CalendarDef, CalMoon } from '@shared/calendar/definition';
import { lookOn } from '@shared/calendar/moonLooks';
import { nextFullMoon } from '@shared/calendar/moonNames';
import { moonAt } from '@shared/calendar/moons';
import { memo, useId } from 'react';
import { DatePicker } from '../DatePicker';
import { useToday } from '../useToday';
import { MoonIcon } from './MoonIcon';
import { MoonLookList } from './MoonLookList';
import { MoonNamesEditor } from './MoonNamesEditor';
import {
  aNewMoon,
  type ChangeMoons,
  MOST_MOONS,
  putAway,
  readyMoon,
  threeMoons,
} from './moonEdits';

interface MoonRowsProps {
  def: CalendarDef;
  /** The list that is worked on. */
  moons: readonly CalMoon[];
  onChange: ChangeMoons;
}

/** The calendars whose moons nobody has given exact cycles. */
const INEXACT = ['galifar', 'exandria'];

/** The moons of a calendar, to be changed. Those in History stay in the list, unseen. */
export function MoonRows({ def, moons, onChange }: MoonRowsProps) {
  const today = useToday();
  const room = MOST_MOONS - moons.length;
  return (
    <div className="moon-rows">
      {moons.map((moon, at) =>
        moon.status === 'defunct' ? null : (
          // biome-ignore lint/suspicious/noArrayIndexKey: a moon keeps its place
          <MoonRow key={at} def={def} moon={moon} at={at} onChange={onChange} />
        ),
      )}
      {INEXACT.includes(def.preset) && (
        <p className="hint">
          The published books give no exact cycles for these moons, so these are a starting point:
          set your own with Manual Lunar Dates.
        </p>
      )}
      <div className="btn-row">
        <Button
          disabled={room < 1}
          onClick={() => {
            onChange((moons) => [...moons, aNewMoon(def, today)]);
            void typeIntoNew(async () => `moon-name-${moons.length}`);
          }}
        >
          + Add a moon
        </Button>
        <Button
          disabled={room < 3}
          title="Solinari (white, 36 days), Lunitari (red, 28 days) and Nuitari (black, 8 days), all full tonight"
          onClick={() => onChange((moons) => [...moons, ...threeMoons(def, today)])}
        >
          + Add Krynn’s moons
        </Button>
      </div>
      {room < 1 && <p className="hint">More than {MOST_MOONS} moons don’t fit into one sky.</p>}
    </div>
  );
}

interface MoonRowProps {
  def: CalendarDef;
  moon: CalMoon;
  at: number;
  onChange: ChangeMoons;
}

const MoonRow = memo(function MoonRow({ def, moon, at, onChange }: MoonRowProps) {
  const id = useId();
  const today = useToday();
  const clockMin = useWindow((s) => s.info?.clockMin ?? 0);
  // Its cycle may be half typed.
  const now = moonAt(def, { ...moon, cycle: Math.max(1, moon.cycle || 1) }, clockMin);
  const ready = readyMoon(def, at);
  const change = (part: Partial<CalMoon>) =>
    onChange((moons) => moons.with(at, { ...moons[at]!, ...part }));
  const isManual = moon.manual === true;
  return (
    <section className="moon-row" aria-label={moon.name}>
      <header>
        <MoonIcon
          phase={now.phase}
          colour={moon.colour}
          size={26}
          title={now.name}
          look={lookOn(moon.looks, today)}
        />
        <input
          id={`moon-name-${at}`}
          className="input"
          aria-label="Moon name"
          maxLength={60}
          value={moon.name}
          onChange={({ target }) => change({ name: target.value })}
        />
        <ColourInput label="Colour" value={moon.colour} onCommit={(colour) => change({ colour })} />
        <Button look="danger" onClick={() => change(putAway(moon))}>
          Move to History
        </Button>
      </header>
      <Segments
        label="Cycle"
        className="is-quiet"
        value={isManual ? 'manual' : 'calendar'}
        choices={[
          {
            value: 'calendar',
            label: 'From the calendar',
            disabled: !ready,
            title: ready ? `${def.name}: ${ready.cycle} days` : 'This calendar has no moon here',
          },
          { value: 'manual', label: 'Manual Lunar Dates' },
        ]}
        onChange={(kind) =>
          change(
            kind === 'manual'
              ? { manual: true }
              : { manual: undefined, cycle: ready!.cycle, full: ready!.full },
          )
        }
      />
      {isManual ? (
        <div className="moon-cycle">
          <div className="field">
            <label htmlFor={`${id}-full-day`}>Full on</label>
            <DatePicker
              def={def}
              value={moon.full}
              idPrefix={`${id}-full`}
              onChange={(full) => change({ full })}
            />
          </div>
          <div className="field">
            <label htmlFor={`${id}-cycle`}>Cycle (days)</label>
            <input
              id={`${id}-cycle`}
              className="input num"
              type="number"
              min={1}
              max={10_000}
              step="any"
              defaultValue={moon.cycle}
              aria-invalid={!(moon.cycle >= 1)}
              onChange={({ target }) => change({ cycle: Number(target.value) })}
            />
          </div>
        </div>
      ) : (
        <p className="hint">
          {def.name}: cycle {moon.cycle} days, full on {formatDate(def, moon.full)}.
        </p>
      )}
      {moon.cycle >= 1 && <p className="hint">{nextFullText(def, moon, today)}</p>}
      <MoonNamesEditor def={def} m={moon} set={change} />
      <MoonLookList
        def={def}
        moon={moon}
        idp={`${id}-look`}
        onChange={(looks) => change({ looks })}
      />
    </section>
  );
});

function nextFullText(def: CalendarDef, moon: CalMoon, today: number): string {
  const { day, name } = nextFullMoon(def, moon, today);
  return `Next full: ${formatDay(def, day)}${name ? `, the ${name}` : ''}.`;
}
