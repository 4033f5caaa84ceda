import {
  ColourInput,
  Field,
  ScoreInput,
  ScrollBox,
  SideMenu,
  TextSizeControl,
  TitleField,
  useSidePanel,
} from '@renderer/kit';
import { useState } from 'react';
import { Section } from './Section';

const ROLLS = Array.from({ length: 24 }, (_, at) => `Roll ${at + 1}`);

export function PanelSamples({ skin }: { skin: string }) {
  const [title, setTitle] = useState('Mother Oriel Thax');
  const [score, setScore] = useState(14);
  const [colour, setColour] = useState('#2f5d8a');
  const panel = useSidePanel(`sample-${skin}`, 'left', 220);
  const rolls = (
    <ScrollBox label="Recent rolls">
      {ROLLS.map((roll) => (
        <p key={roll} data-row={roll}>
          {roll}
        </p>
      ))}
    </ScrollBox>
  );
  return (
    <Section name="Titles, scores, panels">
      <div className="w-fields">
        <div className="field">
          <span className="field-label">Title</span>
          <TitleField value={title} label="Name" onCommit={setTitle} className="w-title" />
        </div>
        <ScoreInput
          id={`${skin}-score`}
          label="Wisdom"
          value={score}
          min={1}
          max={30}
          commit={setScore}
        />
        <Field id={`${skin}-colour`} label="Colour">
          <ColourInput id={`${skin}-colour`} value={colour} onCommit={setColour} />
        </Field>
        <div className="field">
          <span className="field-label">Text size</span>
          <TextSizeControl />
        </div>
      </div>
      <div className="w-panels">
        <SideMenu label="Rolls" style={panel.style} grip={panel.grip}>
          {rolls}
        </SideMenu>
        <div className="w-narrow">
          <SideMenu label="Rolls">{rolls}</SideMenu>
        </div>
      </div>
    </Section>
  );
}
