import { Chip, Field, GroupedPicker, groupCards, ShortField, useTypeColour } from '@renderer/kit';
import type { EncountersView } from '@shared/combat/encounters';
import type { BuildAsk } from '@shared/combat/suggestRequests';
import { useId } from 'react';
import { wholeUpTo } from './wholeUpTo';

type Include = BuildAsk['include'];

/** An encounter is built around at most so many cards. */
const MOST = 20;

interface IncludedCardsProps {
  include: Include;
  fighters: EncountersView['fighters'];
  onChange: (include: Include) => void;
}

/** Cards of the game master's own that are to be in the encounter. */
export function IncludedCards({ include, fighters, onChange }: IncludedCardsProps) {
  const id = useId();
  const colourOf = useTypeColour();
  const isIn = (cardId: string) => include.some(({ entityId }) => entityId === cardId);
  const shown = include.flatMap(({ entityId, count }) => {
    const card = fighters.find((fighter) => fighter.id === entityId);
    return card ? [{ ...card, count }] : [];
  });
  const setCount = (cardId: string, count: number) =>
    onChange(include.map((one) => (one.entityId === cardId ? { ...one, count } : one)));
  return (
    <Field id={id} label="Include these cards">
      {shown.length > 0 && (
        <div className="btn-row">
          {shown.map(({ id: cardId, type, name, count }) => (
            <Chip
              key={cardId}
              colour={colourOf(type)}
              name={`${type === 'NPC' ? 'NPC' : 'Monster'} · ${name}`}
              removeLabel={`Leave out ${name}`}
              onRemove={() => onChange(include.filter(({ entityId }) => entityId !== cardId))}
            >
              <ShortField
                className="input n"
                label={`How many ${name}`}
                inputMode="numeric"
                value={String(count)}
                accept={wholeUpTo(100)}
                onCommit={(typed) => setCount(cardId, Number(typed))}
              />
            </Chip>
          ))}
        </div>
      )}
      <GroupedPicker
        id={id}
        label="Search cards"
        button="Add a card…"
        disabled={include.length >= MOST || fighters.length === 0}
        groups={groupCards(
          fighters.filter((card) => !isIn(card.id)),
          (card) => card.id,
          ({ cr }) => cr && `CR ${cr}`,
        )}
        onPick={(entityId) => onChange([...include, { entityId, count: 1 }])}
      />
    </Field>
  );
}
