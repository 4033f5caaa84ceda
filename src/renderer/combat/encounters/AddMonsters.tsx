import { Button, GroupedPicker, groupCards } from '@renderer/kit';
import { act } from '@renderer/store/useWindow';
import { type FormEvent, useId, useState } from 'react';
import { BuildAi } from './BuildAi';
import type { EncounterProps } from './EncounterEditor';
import { EncounterSrdSearch } from './EncounterSrdSearch';
import { EncounterSrdSuggest } from './EncounterSrdSuggest';

/** The ways to bring somebody into the fight. */
export function AddMonsters({ encounter, view }: EncounterProps) {
  return (
    <section className="add" aria-label="Add monsters">
      <h3 className="section">Add monsters</h3>
      <AddCard encounterId={encounter.id} fighters={view.fighters} />
      <EncounterSrdSearch encounterId={encounter.id} />
      <EncounterSrdSuggest key={encounter.id} encounter={encounter} />
      <BuildAi encounterId={encounter.id} />
    </section>
  );
}

interface AddCardProps {
  encounterId: string;
  fighters: EncounterProps['view']['fighters'];
}

function AddCard({ encounterId, fighters }: AddCardProps) {
  const id = useId();
  const [cardId, setCardId] = useState<string | null>(null);
  const [typed, setTyped] = useState('1');
  const card = fighters.find((fighter) => fighter.id === cardId);
  const count = Math.max(1, Math.round(Number(typed)) || 1);
  const add = async (event: FormEvent) => {
    event.preventDefault();
    if (!card) return;
    const creature = { encounterId, entityId: card.id, count };
    if ((await act('encounter:addCreature', creature)) !== undefined) {
      setCardId(null);
    }
  };
  return (
    <form className="field" data-nothing-lost onSubmit={(event) => void add(event)}>
      <label htmlFor={id}>A card of yours</label>
      <div className="row">
        <GroupedPicker
          id={id}
          label="Choose a card"
          button={card?.name ?? 'Choose a card…'}
          value={cardId ?? undefined}
          groups={groupCards(
            fighters,
            (fighter) => fighter.id,
            ({ cr }) => cr && `CR ${cr}`,
          )}
          onPick={setCardId}
        />
        <input
          className="input n"
          aria-label="How many"
          inputMode="numeric"
          value={typed}
          onFocus={(event) => event.currentTarget.select()}
          onChange={(event) => setTyped(event.target.value)}
          onBlur={() => setTyped(String(count))}
        />
        <Button submit disabled={!card}>
          Add
        </Button>
      </div>
    </form>
  );
}
