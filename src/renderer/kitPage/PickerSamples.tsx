import { Button, CardLinkPicker, Field, GroupedPicker, LocationPicker } from '@renderer/kit';
import { TYPE_LABELS } from '@shared/cards/typeLooks';
import { ENTITY_TYPES } from '@shared/store/cardTypes';
import { useState } from 'react';
import { Section } from './Section';

/** As many cards as a long campaign has. */
const CARDS = Array.from({ length: 5000 }, (_, at) => {
  const type = ENTITY_TYPES[at % ENTITY_TYPES.length]!;
  return { id: `card-${at}`, type, name: `${TYPE_LABELS[type]} ${at}` };
});

const GROUPS = ENTITY_TYPES.map((type) => ({
  title: TYPE_LABELS[type],
  items: CARDS.filter((card) => card.type === type).map(({ id, name }) => ({
    value: id,
    label: name,
  })),
}));

const nameOf = (id: string) => CARDS.find((card) => card.id === id)?.name ?? 'A new card';

export function PickerSamples({ skin }: { skin: string }) {
  const [cardId, setCardId] = useState('card-400');
  const [place, setPlace] = useState('Vessary');
  const [isLinking, setLinking] = useState(false);
  return (
    <Section name="Pickers">
      <div className="w-fields">
        <Field id={`${skin}-card`} label="One of 5,000 cards">
          <GroupedPicker
            id={`${skin}-card`}
            button={nameOf(cardId)}
            label="Search cards"
            groups={GROUPS}
            value={cardId}
            onPick={setCardId}
          />
        </Field>
        <LocationPicker id={`${skin}-place`} value={place} onChange={setPlace} />
        <div className="field">
          <span className="field-label">In a dialog</span>
          <Button onClick={() => setLinking(true)}>Link to a card…</Button>
        </div>
      </div>
      {isLinking && (
        <CardLinkPicker
          words="harbour bell"
          cards={CARDS}
          onClose={() => setLinking(false)}
          onPick={(id) => {
            setCardId(id);
            setLinking(false);
          }}
        />
      )}
    </Section>
  );
}
