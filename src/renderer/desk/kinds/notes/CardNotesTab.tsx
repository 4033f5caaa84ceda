import { Button, InlineField } from '@renderer/kit';
import { useAnswer, useAnswerOrFailure } from '@renderer/store/useAnswer';
import { act, useWindow } from '@renderer/store/useWindow';
import { findById } from '@shared/basics/findById';
import { type EntityView, textOf } from '@shared/cards/cards';
import { TYPE_LABELS } from '@shared/cards/typeLooks';
import { useId } from 'react';
import { PartyRow } from '../party/PartyRow';

interface CardNotesTabProps {
  id: string;
  /** What it was called when the tab was opened. */
  name: string;
}

/** A card in brief: what it is, how a character fares, and what the DM keeps about it. */
export function CardNotesTab(props: CardNotesTabProps) {
  const card = useWindow((s) => findById(s.view?.entities ?? [], props.id));
  return card ? <CardNotes card={card} /> : <FromElsewhere {...props} />;
}

/** A card that isn't on the board in hand. */
function FromElsewhere({ id, name }: CardNotesTabProps) {
  const { answer, failure } = useAnswerOrFailure('sheet:view', { entityId: id });
  const card = answer?.entity;
  if (card && card.status !== 'defunct') return <CardNotes card={card} />;
  if (!card && !failure) return null;
  return (
    <p className="card-notes">
      {name} is not on the board any more.{' '}
      {card && (
        <Button look="link" onClick={() => void useWindow.getState().openSheet(id)}>
          Open its sheet
        </Button>
      )}
    </p>
  );
}

function CardNotes({ card }: { card: EntityView }) {
  const { id } = card;
  const fieldId = useId();
  const member = useAnswer('desk:view')?.party.find((member) => member.id === id);
  const openSheet = () => void useWindow.getState().openSheet(id);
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
        <Button onClick={openSheet}>Open full sheet</Button>
      </p>
      {member && (
        <ul className="party">
          <PartyRow member={member} openInNotes={openSheet} />
        </ul>
      )}
      <InlineField {...text('summary')} label="One-line summary" rows={2} />
      <InlineField {...text('notes')} label="DM Notes (only you see these)" rows={8} />
    </div>
  );
}
