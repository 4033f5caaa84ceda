import { Button, cardColour, Dialog, DialogFoot, Select, useTypeColour } from '@renderer/kit';
import { newestCard, updateCard, updateFromNewest } from '@renderer/store/editCard';
import { shortened } from '@shared/basics/shortened';
import { type EntityView, textOf } from '@shared/cards/cards';
import { TYPE_CHOICES, TYPE_LABELS } from '@shared/cards/typeLooks';
import { carryLostFields, type LostField, lostFieldsOnTypeChange } from '@shared/stats/typeChange';
import type { EntityType } from '@shared/store/cardTypes';
import { type CSSProperties, type ReactNode, useState } from 'react';

interface TypeSelectProps {
  id: string;
  card: EntityView;
  label: ReactNode;
}

/** Changes the card's type; it asks first where texts would no longer be shown. */
export function TypeSelect({ id, card, label }: TypeSelectProps) {
  const colourOf = useTypeColour();
  const [ask, setAsk] = useState<TypeChange | null>(null);

  const change = async (to: EntityType) => {
    const newest = await newestCard(card.id);
    if (!newest || newest.type === to) return;
    const lost = lostFieldsOnTypeChange(newest.type, to, newest.attributes);
    if (lost.length > 0) setAsk({ to, lost });
    else await updateCard(card.id, { type: to });
  };
  return (
    <div className="type-select" style={{ '--tc': cardColour(card, colourOf) } as CSSProperties}>
      <Select
        id={id}
        label={label}
        value={card.type}
        options={TYPE_CHOICES}
        onChange={(to) => void change(to)}
      />
      {ask && <TypeChangeAsk cardId={card.id} {...ask} onClose={() => setAsk(null)} />}
    </div>
  );
}

interface TypeChange {
  to: EntityType;
  lost: LostField[];
}

interface TypeChangeAskProps extends TypeChange {
  cardId: string;
  onClose: () => void;
}

function TypeChangeAsk({ cardId, to, lost, onClose }: TypeChangeAskProps) {
  const article = /^([AEIOU]|NPC)/.test(TYPE_LABELS[to]) ? 'An' : 'A';
  const answer = async (stored: Promise<unknown>) => {
    if ((await stored) !== undefined) onClose();
  };
  const saveAndChange = () =>
    updateFromNewest(cardId, ({ type, attributes }) => {
      const stillLost = lostFieldsOnTypeChange(type, to, attributes);
      const notes = carryLostFields(textOf(attributes, 'notes'), TYPE_LABELS[type], stillLost);
      return { type: to, attributes: { notes } };
    });
  return (
    <Dialog open title={`Change to ${TYPE_LABELS[to]}?`} kind="ask-box" onClose={onClose}>
      <p>
        {article} {TYPE_LABELS[to]} card has no place for this, so it will no longer show:
      </p>
      <ul className="lost-fields">
        {lost.map(({ key, label, text }) => (
          <li key={key}>
            <b>{label}:</b> {shortened(text, 120)}
          </li>
        ))}
      </ul>
      <p className="hint">The card’s DM notes can keep a copy of it. Undo brings the type back.</p>
      <DialogFoot>
        <Button onClick={onClose}>Cancel</Button>
        <Button onClick={() => void answer(updateCard(cardId, { type: to }))}>Change</Button>
        <Button look="main" autoFocus onClick={() => void answer(saveAndChange())}>
          Save to DM notes and change
        </Button>
      </DialogFoot>
    </Dialog>
  );
}
