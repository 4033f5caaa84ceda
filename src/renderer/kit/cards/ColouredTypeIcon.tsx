import type { EntityType } from '@shared/store/cardTypes';
import { CardTypeIcon } from '../icons/CardTypeIcon';
import { useTypeColour } from './cardColour';

/** The sign of a card's type in its colour, for the rows of a menu. */
export function ColouredTypeIcon({ type }: { type: EntityType }) {
  const colourOf = useTypeColour();
  return (
    <span className="type-icon" style={{ color: colourOf(type) }}>
      <CardTypeIcon type={type} />
    </span>
  );
}
