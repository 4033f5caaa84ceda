import { act, useWindow } from '@renderer/store/useWindow';
import { TYPE_CHOICES } from '@shared/cards/typeLooks';
import type { EntityType } from '@shared/store/cardTypes';
import { type FormEvent, type RefObject, useId, useMemo, useRef, useState } from 'react';
import { Button } from '../buttons/Button';
import { Field } from '../fields/Field';
import { Select } from '../fields/Select';
import { Dialog, DialogFoot } from '../layers/Dialog';
import { useOnce } from '../useOnce';
import { PickList } from './PickList';
import type { PickGroup } from './pickRows';

interface CardLinkPickerProps {
  /** The words to link; a new card's name begins with them. */
  words: string;
  cards: readonly { id: string; type: EntityType; name: string }[];
  title?: string;
  /** Notes that can be picked as well; what is picked is "note:" and the note's id then. */
  notes?: readonly { id: string; title: string }[];
  /** What else can be picked, below the cards. */
  others?: PickGroup;
  onPick: (cardId: string) => void;
  /** With what was searched for. */
  onClose: (searched: string) => void;
}

const NONE: readonly never[] = [];

/** Asks for a card: one of the campaign's, or a new one. */
export function CardLinkPicker({
  words,
  cards,
  title = `Link “${words}” to a card`,
  notes = NONE,
  others,
  onPick,
  onClose,
}: CardLinkPickerProps) {
  const groups = useMemo(
    () => [
      ...TYPE_CHOICES.map(({ value, label }) => ({
        title: label,
        isCounted: true,
        items: cards
          .filter((card) => card.type === value)
          .map(({ id, name }) => ({ value: id, label: name })),
      })),
      {
        title: 'Notes',
        isCounted: true,
        items: notes.map(({ id, title }) => ({ value: `note:${id}`, label: title })),
      },
      ...(others ? [others] : []),
    ],
    [cards, notes, others],
  );
  const [searched, setSearched] = useState('');
  const close = () => onClose(searched);
  const newCard = useRef<HTMLFormElement>(null);
  return (
    <Dialog open title={title} kind="card-picker" onClose={close}>
      <PickList
        label="Search cards"
        placeholder="Search cards…"
        groups={groups}
        onPick={onPick}
        takesFirst="searched"
        onSearch={setSearched}
        // One more Enter makes the card: a slip of the keys makes none.
        onNone={() => newCard.current!.querySelector<HTMLElement>('[type="submit"]')?.focus()}
        none="No card by that name."
      />
      <NewCard form={newCard} words={words || searched.trim()} onMade={onPick} onCancel={close} />
    </Dialog>
  );
}

interface NewCardProps {
  form: RefObject<HTMLFormElement | null>;
  /** What it is called until another name is typed. */
  words: string;
  onMade: (cardId: string) => void;
  onCancel: () => void;
}

function NewCard({ form, words, onMade, onCancel }: NewCardProps) {
  const id = useId();
  const [type, setType] = useState<EntityType>('NPC');
  const [typed, setTyped] = useState<string | null>(null);
  const name = typed ?? words;

  const [make, isBusy] = useOnce(async () => {
    const { info } = useWindow.getState();
    if (!info || !name.trim()) return;
    const card = await act('entity:create', {
      boardId: info.globalBoardId,
      type,
      name: name.trim(),
    });
    if (card) onMade(card.id);
  });
  const onSubmit = (event: FormEvent) => {
    event.preventDefault();
    void make();
  };

  return (
    // Until a name is typed here, it repeats what was searched for: Esc loses nothing.
    <form ref={form} onSubmit={onSubmit} data-nothing-lost={typed === null || undefined}>
      <h3 className="section">Or make a new card</h3>
      <div className="new-card">
        <Select
          id={`${id}-type`}
          label="Type"
          value={type}
          options={TYPE_CHOICES}
          onChange={setType}
        />
        <Field id={`${id}-name`} label="New card name">
          <input
            id={`${id}-name`}
            className="input"
            maxLength={200}
            value={name}
            onChange={(event) => setTyped(event.target.value)}
          />
        </Field>
      </div>
      <DialogFoot>
        <Button onClick={onCancel}>Cancel</Button>
        <Button look="main" submit disabled={!name.trim() || isBusy}>
          Make card and link
        </Button>
      </DialogFoot>
    </form>
  );
}
