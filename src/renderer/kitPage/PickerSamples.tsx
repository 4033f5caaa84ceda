import { Field, GroupedPicker } from '@renderer/kit';
import { useState } from 'react';
import { Section } from './Section';

const TYPES = ['NPC', 'Location', 'Quest', 'Item', 'Clue'];

/** As many cards as a long campaign has. */
const CARDS = TYPES.map((type) => ({
  title: type,
  items: Array.from({ length: 1000 }, (_, at) => ({
    value: `${type}-${at + 1}`,
    label: `${type} ${at + 1}`,
    hint: at % 10 === 0 ? '(from map)' : undefined,
  })),
}));

export function PickerSamples({ skin }: { skin: string }) {
  const [card, setCard] = useState('Quest-400');
  return (
    <Section name="Pickers">
      <div className="w-fields">
        <Field id={`${skin}-card`} label="One of 5,000 cards">
          <GroupedPicker
            id={`${skin}-card`}
            button={card.replace('-', ' ')}
            label="Search cards"
            groups={CARDS}
            value={card}
            onPick={setCard}
          />
        </Field>
      </div>
    </Section>
  );
}
