import type { EntityType } from '@shared/store/cardTypes';
import { Icon } from './Icon';
import type { SpriteIcon } from './spriteIcon';

interface CardTypeIconProps {
  type: EntityType;
  /** An encounter shows as one, whatever type its card has. */
  encounter?: boolean;
}

/** The small line drawing of a card's type. */
export function CardTypeIcon({ type, encounter = false }: CardTypeIconProps) {
  const drawn = encounter ? 'ENCOUNTER' : type;
  return (
    <Icon
      icon={`type-${drawn.toLowerCase() as Lowercase<EntityType>}` satisfies SpriteIcon}
      size={15}
    />
  );
}
