import { briefColour, CardLinkPicker, useTypeColour } from '@renderer/kit';
import type { EntityType } from '@shared/store/cardTypes';
import { type CSSProperties, useState } from 'react';

/** A card that a link can join. */
export interface LinkableCard {
  id: string;
  type: EntityType;
  name: string;
  /** Its own colour, if it has one. */
  colour?: string;
  encounter?: boolean;
}

interface CardChipProps {
  cards: readonly LinkableCard[];
  /** Empty while none is picked. */
  cardId: string;
  onPick: (cardId: string) => void;
  autoFocus?: boolean;
}

/** One end of a link: says which card it is tied to, and ties it to another. */
export function CardChip({ cards, cardId, onPick, autoFocus }: CardChipProps) {
  const colourOf = useTypeColour();
  const [isPicking, setPicking] = useState(false);
  const card = cards.find(({ id }) => id === cardId);
  const close = () => setPicking(false);
  return (
    <>
      <button
        type="button"
        className={cardId ? 'card-chip' : 'card-chip is-empty'}
        title={card?.name}
        aria-haspopup="dialog"
        autoFocus={autoFocus}
        onClick={() => setPicking(true)}
      >
        {card && (
          <i className="dot" style={{ '--tc': briefColour(card, colourOf) } as CSSProperties} />
        )}
        <span>{card?.name ?? 'Pick a card…'}</span>
      </button>
      {isPicking && (
        <CardLinkPicker
          title="Pick a card"
          words=""
          cards={cards}
          onClose={close}
          onPick={(id) => {
            close();
            onPick(id);
          }}
        />
      )}
    </>
  );
}
