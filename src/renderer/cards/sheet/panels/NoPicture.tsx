import { cardColour, TypeEmblem, useTypeColour } from '@renderer/kit';
import type { CSSProperties } from 'react';
import { useSheet } from '../useSheet';

/** Stands where the card's picture will be. */
export function NoPicture() {
  const { card } = useSheet();
  const colourOf = useTypeColour();
  return (
    <span
      className="no-picture"
      style={{ '--tc': cardColour(card, colourOf) } as CSSProperties}
      title="No picture yet"
    >
      <TypeEmblem type={card.type} size={96} />
    </span>
  );
}
