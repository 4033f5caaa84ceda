import { Button, type ButtonLook, IconButton, Segments } from '@renderer/kit';
import { Ellipsis, X } from 'lucide-react';
import { useState } from 'react';
import { Section } from './Section';

const LOOKS: [look: ButtonLook, use: string, label: string][] = [
  ['plain', 'Any step', 'Add link'],
  ['main', 'The main step', 'Save'],
  ['danger', 'Takes away', 'Remove'],
];
const STATES = ['Rest', 'Pointer', 'Pressed', 'Focus'];
/** The classes that freeze a button in a state. */
const FROZEN = [undefined, 'over', 'down', 'focus'];

export function ButtonSamples() {
  const [status, setStatus] = useState<'active' | 'resolved'>('active');
  const [isFocused, setFocused] = useState(true);
  return (
    <Section name="Buttons">
      <div className="w-btns">
        <span />
        {[...STATES, 'Off'].map((state) => (
          <i key={state}>{state}</i>
        ))}
        {LOOKS.map(([look, use, label]) => [
          <span key={use} className="w-lab">
            {use}
          </span>,
          ...STATES.map((state, at) => (
            <Button key={`${look} ${state}`} look={look} className={FROZEN[at]}>
              {label}
            </Button>
          )),
          <Button key={`${look} off`} look={look} disabled>
            {label}
          </Button>,
        ])}
      </div>
      <div className="btn-row w-more">
        <Segments
          label="Status"
          value={status}
          onChange={setStatus}
          choices={[
            { value: 'active', label: 'Active' },
            { value: 'resolved', label: 'Resolved' },
          ]}
        />
        <Button pressed={isFocused} onClick={() => setFocused(!isFocused)}>
          Focus
        </Button>
        <IconButton icon={Ellipsis} label="More" className="over" />
        <IconButton icon={X} label="Close" />
        <Button look="link">Open the Timeline</Button>
      </div>
    </Section>
  );
}
