import { Button, cardColour, Dialog, DialogFoot, Select, useTypeColour } from '@renderer/kit';
import { textOf } from '@shared/board/cards';
import { TYPE_CHOICES, TYPE_LABELS } from '@shared/board/typeLooks';
import { carryLostFields, type LostField, lostFieldsOnTypeChange } from '@shared/stats/typeChange';
import type { EntityType } from '@shared/store/cardTypes';
import { type CSSProperties, type ReactNode, useState } from 'react';
import { useSheet } from './useSheet';

/** Changes the card's type; it asks first where texts would no longer be shown. */
export function TypeSelect({ part, label }: { part: string; label: ReactNode }) {
  const { card, fieldId, newest, update } = useSheet();
  const colourOf = useTypeColour();
  const [ask, setAsk] = useState<TypeChange | null>(null);

  const change = async (to: EntityType) => {
    const card = await newest();
    if (!card || card.type === to) return;
    const lost = lostFieldsOnTypeChange(card.type, to, card.attributes);
    if (lost.length > 0) setAsk({ to, lost });
    else await update({ type: to });
  };
  return (
    <div className="type-select" style={{ '--tc': cardColour(card, colourOf) } as CSSProperties}>
      <Select
        id={fieldId(part)}
        label={label}
        value={card.type}
        options={TYPE_CHOICES}
        onChange={(to) => void change(to)}
      />
      {ask && <TypeChangeAsk {...ask} onClose={() => setAsk(null)} />}
    </div>
  );
}

interface TypeChange {
  to: EntityType;
  lost: LostField[];
}

const LONGEST_SHOWN = 120;

function TypeChangeAsk({ to, lost, onClose }: TypeChange & { onClose: () => void }) {
  const { update, updateFromNewest } = useSheet();
  const article = /^([AEIOU]|NPC)/.test(TYPE_LABELS[to]) ? 'An' : 'A';
  const answer = async (stored: Promise<unknown>) => {
    if ((await stored) !== undefined) onClose();
  };
  const saveAndChange = () =>
    updateFromNewest(({ type, attributes }) => {
      const stillLost = lostFieldsOnTypeChange(type, to, attributes);
      const notes = carryLostFields(textOf(attributes, 'notes'), TYPE_LABELS[type], stillLost);
      return { type: to, attributes: { notes } };
    });
  return (
    <Dialog open title={`Change to ${TYPE_LABELS[to]}?`} kind="ask-box" onClose={onClose}>
      <p>
        {article} {TYPE_LABELS[to]} card has no box for these, so they will no longer show:
      </p>
      <ul className="lost-fields">
        {lost.map(({ key, label, text }) => (
          <li key={key}>
            <b>{label}:</b>{' '}
            {text.length > LONGEST_SHOWN ? `${text.slice(0, LONGEST_SHOWN)}…` : text}
          </li>
        ))}
      </ul>
      <p className="hint">
        Save to DM notes copies them into this card's DM Notes first. Undo brings the type back.
      </p>
      <DialogFoot>
        <Button onClick={onClose}>Cancel</Button>
        <Button onClick={() => void answer(update({ type: to }))}>Change</Button>
        <Button look="main" autoFocus onClick={() => void answer(saveAndChange())}>
          Save to DM notes and change
        </Button>
      </DialogFoot>
    </Dialog>
  );
}
