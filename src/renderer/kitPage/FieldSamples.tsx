import { Button, CheckBox, Field, PlainTextField, Radio, Select, Slider } from '@renderer/kit';
import { type CSSProperties, useState } from 'react';
import { Section } from './Section';
import { LinkingSample } from './TextSamples';

const TYPES = [
  { value: 'LOCATION', label: 'Location' },
  { value: 'NPC', label: 'NPC' },
] as const;

/** `skin` keeps the ids of the two columns apart. */
export function FieldSamples({ skin }: { skin: string }) {
  const [name, setName] = useState('Tidewarden’s Lantern');
  const [type, setType] = useState<'LOCATION' | 'NPC'>('LOCATION');
  const [solid, setSolid] = useState(60);
  const [macro, setMacro] = useState('/roll 1d20+6');
  return (
    <Section name="Fields">
      <div className="w-fields">
        <PlainTextField
          id={`${skin}-rest`}
          label="Rest"
          value=""
          placeholder="A short name for the table"
          onCommit={() => {}}
        />
        <PlainTextField
          id={`${skin}-filled`}
          label="Filled"
          value={name}
          onCommit={setName}
          required
          wraps
          maxLength={40}
        />
        <Field id={`${skin}-focus`} label="Focus">
          <input id={`${skin}-focus`} className="input focus" defaultValue="Gullhallow Light" />
        </Field>
        <Field id={`${skin}-wrong`} label="Wrong" problem="The end must come after the start.">
          <input id={`${skin}-wrong`} className="input" aria-invalid defaultValue="3" />
        </Field>
        <PlainTextField
          id={`${skin}-off`}
          label="Off"
          value="From the level"
          onCommit={() => {}}
          disabled
        />
        <Select
          id={`${skin}-choice`}
          label="Choice"
          value={type}
          options={TYPES}
          onChange={setType}
        />
        <LinkingSample skin={skin} />
        <ChoiceSamples skin={skin} />
        <Slider
          id={`${skin}-solid`}
          label={`How solid (${solid}%)`}
          value={solid}
          onChange={setSolid}
        />
        <PlainTextField
          id={`${skin}-macro`}
          label="Macro script"
          value={macro}
          onCommit={setMacro}
          mono
        />
        <div className="field">
          <span className="field-label">Colour</span>
          <div className="btn-row">
            <span className="swatch" style={{ '--c': '#2f5d8a' } as CSSProperties} />
            <Button look="link">Use the NPC colour</Button>
          </div>
        </div>
      </div>
    </Section>
  );
}

function ChoiceSamples({ skin }: { skin: string }) {
  const [isKnown, setKnown] = useState(true);
  const [isShown, setShown] = useState(false);
  const [outcome, setOutcome] = useState('default');
  return (
    <div className="w-choices">
      <CheckBox checked={isKnown} onChange={setKnown}>
        The players know this
      </CheckBox>
      <CheckBox checked={isShown} onChange={setShown}>
        Show it now
      </CheckBox>
      <Radio
        name={`${skin}-outcome`}
        checked={outcome === 'default'}
        onChange={() => setOutcome('default')}
      >
        Default if ignored
      </Radio>
      <Radio
        name={`${skin}-outcome`}
        checked={outcome === 'printed'}
        onChange={() => setOutcome('printed')}
      >
        Printed
      </Radio>
    </div>
  );
}
