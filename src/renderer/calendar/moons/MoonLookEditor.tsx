import { Button, ColourInput, Radio, Segments, Slider } from '@renderer/kit';
import { MINUTES_PER_DAY } from '@shared/calendar/clock';
import { formatDay } from '@shared/calendar/dates';
import type { CalendarDef, CalMoon, MoonLook } from '@shared/calendar/definition';
import { LOOK_COLOURS, MOON_LOOKS } from '@shared/calendar/moonLooks';
import { moonAt } from '@shared/calendar/moons';
import { type CSSProperties, useMemo, useState } from 'react';
import { useToday } from '../useToday';
import { MoonPicture } from './MoonPicture';
import { wearing } from './moonLookDraft';
import { NightRangePicker } from './NightRangePicker';
import { TEN_PM } from './nights';

interface MoonLookEditorProps {
  def: CalendarDef;
  moon: CalMoon;
  draft: MoonLook;
  onChange: (draft: MoonLook) => void;
  /** Keeps the inputs of several editors on one page apart. */
  idp: string;
}

const NATURAL = 'none';
const COLOUR_CHOICES = LOOK_COLOURS.map(({ colour, label }) => ({
  value: colour ?? NATURAL,
  title: label,
  label: (
    <span style={{ '--c': colour ?? 'var(--moonlight)' } as CSSProperties}>
      <span className="sr">{label}</span>
    </span>
  ),
}));
/** What a colour shows at when the look had none before. */
const COLOUR_STRENGTH = 55;
const OWN_COLOUR = '#b3261e';

/** How a moon looks, and over which nights. */
export function MoonLookEditor({ def, moon, draft, onChange, idp }: MoonLookEditorProps) {
  const { look, colour, strength, from } = draft;
  const change = (part: Partial<MoonLook>) => onChange({ ...draft, ...part });
  const { phase } = moonAt(def, moon, from * MINUTES_PER_DAY + TEN_PM);
  const looks = useMemo(
    () =>
      MOON_LOOKS.map((ready) => ({
        value: ready.id,
        label: (
          <>
            <MoonPicture phase={phase} name="" look={wearing(ready)} />
            {ready.name}
          </>
        ),
      })),
    [phase],
  );
  return (
    <div className="moon-look">
      <Segments
        label="Looks"
        className="moon-looks"
        value={look}
        choices={looks}
        onChange={(id) => change(wearing(MOON_LOOKS.find((ready) => ready.id === id)!))}
      />
      <div className="field">
        <span className="field-label">Colour</span>
        <div className="btn-row">
          <Segments
            label="Colour"
            className="look-colours"
            value={colour ?? NATURAL}
            choices={COLOUR_CHOICES}
            onChange={(picked) => {
              const next = picked === NATURAL ? null : picked;
              const isFirst = next !== null && strength === 0;
              change({ look: 'own', colour: next, strength: isFirst ? COLOUR_STRENGTH : strength });
            }}
          />
          <ColourInput
            label="Own colour"
            value={colour ?? OWN_COLOUR}
            onCommit={(colour) => change({ look: 'own', colour })}
          />
        </div>
      </div>
      <Slider
        id={`${idp}-strength`}
        label={
          <>
            Strength <output>{strength}%</output>
          </>
        }
        value={strength}
        onChange={(strength) => change({ strength })}
      />
      <Nights def={def} draft={draft} onChange={change} idp={idp} />
    </div>
  );
}

interface NightsProps {
  def: CalendarDef;
  draft: MoonLook;
  onChange: (part: Partial<MoonLook>) => void;
  idp: string;
}

function Nights({ def, draft: { from, to }, onChange, idp }: NightsProps) {
  const today = useToday();
  const [isOpen, setOpen] = useState(false);
  const isTonight = from === today && to === today;
  const radio = (label: string, checked: boolean, choose: () => void) => (
    <Radio name={`${idp}-nights`} checked={checked} onChange={choose}>
      {label}
    </Radio>
  );
  return (
    <fieldset className="field">
      <legend className="field-label">How long</legend>
      <div className="btn-row">
        {radio('Tonight only', isTonight, () => onChange({ from: today, to: today }))}
        {radio('Dates', to !== null && !isTonight, () => {
          onChange({ to: Math.max(from, today) + 2 });
          setOpen(true);
        })}
        {radio('For good (until changed)', to === null, () => onChange({ to: null }))}
      </div>
      {to !== null && !isTonight && (
        <>
          <Button aria-expanded={isOpen} onClick={() => setOpen(!isOpen)}>
            {formatDay(def, from, false)} – {formatDay(def, to, false)} ▾
          </Button>
          {isOpen && (
            <NightRangePicker
              def={def}
              from={from}
              to={to}
              onChange={(from, to) => onChange({ from, to })}
              onDone={() => setOpen(false)}
            />
          )}
        </>
      )}
    </fieldset>
  );
}
