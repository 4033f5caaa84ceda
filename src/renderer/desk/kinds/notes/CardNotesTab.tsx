import { Button, InlineField } from '@renderer/kit';
import { isBuilt } from '@renderer/store/screens';
import { useBoard } from '@renderer/store/useBoard';
import { textOf } from '@shared/cards/cards';
import { TYPE_LABELS } from '@shared/cards/typeLooks';
import { useId } from 'react';

/** A card in brief: what it is, and what the DM keeps about it. */
export function CardNotesTab({ id, name }: { id: string; name: string }) {
  const fieldId = useId();
  const card = useBoard((s) => s.view?.entities[id]);
  const { openSheet, act } = useBoard.getState();
  if (!card) {
    return (
      <p className="card-notes">
        {name} is not on the board any more.{' '}
        <Button look="link" onClick={() => void openSheet(id)}>
          Open its sheet
        </Button>
      </p>
    );
  }
  const text = (key: 'summary' | 'notes') => ({
    id: `${fieldId}-${key}`,
    multiline: true,
    value: textOf(card.attributes, key),
    onCommit: (text: string) =>
      act('entity:update', { id, patch: { attributes: { [key]: text } } }),
  });
  return (
    <div className="card-notes">
      <p className="card-notes-head">
        <b>{card.name}</b>
        <span className="muted">{TYPE_LABELS[card.type]}</span>
        {isBuilt('sheet') && <Button onClick={() => void openSheet(id)}>Open full sheet</Button>}
      </p>
      <InlineField {...text('summary')} label="One-line summary" rows={2} />
      <InlineField {...text('notes')} label="DM Notes (only you see these)" rows={8} />
    </div>
  );
}
