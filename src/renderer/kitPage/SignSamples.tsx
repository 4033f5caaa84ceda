import { Badge, Chip, Empty, Icon, Mark, Progress, type SpriteIcon, Tabs } from '@renderer/kit';
import { useState } from 'react';
import { Section } from './Section';

const PANELS = ['Inspector', 'Links', 'Story', 'History'].map((name) => ({
  value: name,
  label: name,
}));

export function StateSamples() {
  const [panel, setPanel] = useState('Inspector');
  const [hasStoryline, setHasStoryline] = useState(true);
  return (
    <Section name="Tabs, marks, chips">
      <Tabs
        label="Panels"
        value={panel}
        choices={PANELS}
        onChange={setPanel}
        className="w-states"
      />
      <div className="btn-row w-more">
        <Mark>Resolved</Mark>
        <Mark tone="good">Party knows</Mark>
        <Mark tone="warn">Close to level 7</Mark>
        <Mark tone="bad">Not recording</Mark>
        <Mark tone="ai">AI inference</Mark>
        {hasStoryline && (
          <Chip colour="#c08a1e" name="The Ninth Bell" onRemove={() => setHasStoryline(false)} />
        )}
      </div>
    </Section>
  );
}

export function TableSample() {
  return (
    <Section name="Table">
      <table className="table">
        <thead>
          <tr>
            <th>Name</th>
            <th>Kind</th>
            <th className="r">CR</th>
            <th className="r">XP</th>
          </tr>
        </thead>
        <tbody>
          <tr>
            <td>Drowned sailor</td>
            <td>Undead</td>
            <td className="r">1/2</td>
            <td className="r">100</td>
          </tr>
          <tr className="over">
            <td>Salt hag</td>
            <td>Fey</td>
            <td className="r">5</td>
            <td className="r">1,800</td>
          </tr>
          <tr className="is-picked">
            <td>The Drowned Ringer</td>
            <td>Undead</td>
            <td className="r">7</td>
            <td className="r">2,900</td>
          </tr>
        </tbody>
      </table>
    </Section>
  );
}

export function WorkSamples() {
  return (
    <div className="w-2">
      <Section name="Long work">
        <Progress part={0.4} left="About 6 minutes left" onStop={() => {}}>
          Reading <b>Tides of Ilmar</b>: page 84 of 212
        </Progress>
        <Progress>Waiting for the AI…</Progress>
      </Section>
      <Section name="Nothing yet">
        <Empty emblem="emblem-location" title="No storylines yet">
          Add a storyline on the desk or the board, then give it acts here.
        </Empty>
      </Section>
    </div>
  );
}

const CARD_TYPES = [
  ['npc', 'NPC'],
  ['pc', 'PC'],
  ['monster', 'Monster'],
  ['location', 'Location'],
  ['quest', 'Quest'],
  ['item', 'Item'],
  ['scene', 'Scene'],
  ['clue', 'Clue'],
  ['faction', 'Faction'],
  ['handout', 'Handout'],
  ['building', 'Building'],
  ['encounter', 'Encounter'],
  ['other', 'Other'],
] as const;

export function CardTypeSamples() {
  return (
    <Section name="Card types">
      <div className="w-types">
        {CARD_TYPES.map(([type, label]) => (
          <span key={type}>
            <Icon icon={`emblem-${type}` satisfies SpriteIcon} size={34} className="emblem" />
            <Badge colour={`var(--type-${type})`}>{label}</Badge>
          </span>
        ))}
      </div>
    </Section>
  );
}
