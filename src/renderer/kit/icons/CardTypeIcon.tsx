import type { SpriteIcon } from '@shared/shell/spriteIcon';
import type { EntityType } from '@shared/store/cardTypes';
import { Icon } from './Icon';

/** The small line drawing of a card's type. */
export function CardTypeIcon({ type }: { type: EntityType }) {
  return (
    <Icon
      icon={`type-${type.toLowerCase() as Lowercase<EntityType>}` satisfies SpriteIcon}
      size={15}
    />
  );
}
