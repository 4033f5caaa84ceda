import type { StorylineEmblem as StorylineEmblemKey } from '@shared/board/storylineLooks';
import type { EntityType } from '@shared/store/cardTypes';
import { Icon } from '../icons/Icon';

/** The small picture of a card type; below 34 pixels, CardTypeIcon reads better. */
export function TypeEmblem({ type, size = 34 }: { type: EntityType; size?: number }) {
  const drawn = type.toLowerCase() as Lowercase<EntityType>;
  return <Icon icon={`emblem-${drawn}`} size={size} className="emblem" />;
}

export function StorylineEmblem({
  emblem,
  size = 34,
}: {
  emblem: StorylineEmblemKey;
  size?: number;
}) {
  return <Icon icon={`story-${emblem}`} size={size} className="emblem" />;
}
