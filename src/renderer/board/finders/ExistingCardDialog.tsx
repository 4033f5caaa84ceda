import { Button, Dialog, DialogFoot, PickList, Select } from '@renderer/kit';
import { useWindow } from '@renderer/store/useWindow';
import { byName } from '@shared/basics/byName';
import type { PlaceMode } from '@shared/board/boardItemRequests';
import { TYPE_CHOICES, TYPE_LABELS } from '@shared/cards/typeLooks';
import type { EntityType } from '@shared/store/cardTypes';
import { useMemo, useState } from 'react';

interface ExistingCardDialogProps {
  /** The type whose cards are listed first. */
  type: EntityType;
  onPick: (cardId: string, mode: PlaceMode) => void;
  onClose: () => void;
}

/** Finds a card of the campaign for this board. One that is here already can be copied or mirrored. */
export function ExistingCardDialog({ type: first, onPick, onClose }: ExistingCardDialogProps) {
  const [type, setType] = useState(first);
  const [twice, setTwice] = useState<{ id: string; name: string } | null>(null);
  const { groups, isHere } = useCardsOf(type);

  const pick = (id: string, mode: PlaceMode) => {
    onClose();
    onPick(id, mode);
  };
  const choose = (id: string) => {
    if (!isHere(id)) return pick(id, 'add');
    const { label } = groups[0]!.items.find(({ value }) => value === id)!;
    setTwice({ id, name: label });
  };
  const label = TYPE_LABELS[type];
  return (
    <Dialog open title="Existing card" kind="card-picker" onClose={onClose}>
      <Select
        id="existing-card-type"
        label="Card type"
        value={type}
        options={TYPE_CHOICES}
        onChange={setType}
      />
      <PickList
        key={type}
        label="Find a card"
        placeholder="Find a card…"
        groups={groups}
        onPick={choose}
        takesFirst
        none={
          groups[0]!.items.length > 0 ? `No ${label} card with that name.` : `No ${label} card yet.`
        }
      />
      <DialogFoot>
        <Button onClick={onClose}>Cancel</Button>
      </DialogFoot>
      {twice && (
        <Dialog
          open
          title={`${twice.name} is already on this board`}
          kind="ask-box"
          onClose={onClose}
        >
          <p>
            Copy it as a new card of its own, or mirror it: the same card shown twice, so a change
            to one changes both.
          </p>
          <DialogFoot left={<Button onClick={() => setTwice(null)}>Back</Button>}>
            <Button onClick={() => pick(twice.id, 'mirror')}>Mirror</Button>
            <Button look="main" autoFocus onClick={() => pick(twice.id, 'copy')}>
              Copy as a new card
            </Button>
          </DialogFoot>
        </Dialog>
      )}
    </Dialog>
  );
}

function useCardsOf(type: EntityType) {
  const cards = useWindow((s) => s.wordLinks?.cards);
  const placed = useWindow((s) => s.view!.items);
  return useMemo(() => {
    const here = new Set(placed.map(({ entityId }) => entityId));
    const items = (cards ?? [])
      .filter((card) => card.type === type)
      .sort(byName)
      .map(({ id, name }) => ({
        value: id,
        label: name,
        hint: here.has(id) ? 'on this board' : undefined,
      }));
    return { groups: [{ items }], isHere: (id: string) => here.has(id) };
  }, [cards, placed, type]);
}
