import { Button, GroupedPicker, groupCards, IconButton, ShortField } from '@renderer/kit';
import { useWindow } from '@renderer/store/useWindow';
import { newRowId } from '@shared/combat/encounterStory';
import type { EncountersView } from '@shared/combat/encounters';
import { X } from 'lucide-react';
import { useId } from 'react';
import type { MakeCard } from './StoryFolds';
import type { StoryEdits } from './useStory';

interface NpcsProps extends StoryEdits {
  view: EncountersView;
  onMakeCard: MakeCard;
}

const NO_CARD = 'none';

export function Npcs({ story, add, edit, remove, view, onMakeCard }: NpcsProps) {
  const id = useId();
  const cards = view.fighters.filter(({ type }) => type === 'NPC');
  const pick = (rowId: string, cardId: string) => {
    const card = cards.find((card) => card.id === cardId);
    void edit('npcs', rowId, card ? { entityId: card.id, name: card.name } : { entityId: null });
  };
  return (
    <>
      <ul className="story-rows">
        {story.npcs.map(({ id: rowId, name, entityId, notes }) => {
          const card = cards.find((card) => card.id === entityId);
          const groups = groupCards(cards, (card) => card.id);
          const none = { value: NO_CARD, label: 'One-time NPC (no card)' };
          return (
            <li key={rowId} data-story-row={rowId}>
              {!card && (
                <ShortField
                  label="NPC name"
                  className="input"
                  maxLength={200}
                  placeholder="Name, or pick a card →"
                  value={name}
                  onCommit={(name) => edit('npcs', rowId, { name })}
                />
              )}
              <GroupedPicker
                id={`${id}-${rowId}`}
                label={card ? 'NPC card' : 'Pick an NPC card'}
                button={card?.name ?? 'Card…'}
                value={card?.id}
                groups={card ? [{ title: '', items: [none] }, ...groups] : groups}
                onPick={(cardId) => pick(rowId, cardId)}
              />
              <ShortField
                label="Notes"
                className="input wide"
                maxLength={2000}
                placeholder="Hiding under the cart, wounded"
                value={notes}
                onCommit={(notes) => edit('npcs', rowId, { notes })}
              />
              {entityId ? (
                <Button
                  title="Open the NPC’s card"
                  onClick={() => void useWindow.getState().openSheet(entityId)}
                >
                  Sheet
                </Button>
              ) : (
                <Button
                  title="Make an NPC card for them"
                  disabled={!name.trim()}
                  onClick={() => void onMakeCard('npc', rowId, name)}
                >
                  Card
                </Button>
              )}
              <IconButton
                icon={X}
                label={`Remove ${name.trim() || 'this NPC'}`}
                onClick={() => remove('npcs', new Set([rowId]))}
              />
            </li>
          );
        })}
      </ul>
      <Button
        look="link"
        onClick={() => add('npcs', { id: newRowId(), name: '', entityId: null, notes: '' })}
      >
        + Add an NPC (a card or a one-time NPC)
      </Button>
    </>
  );
}
