import { CardPicture, pictureOf, TypeEmblem } from '@renderer/kit';
import type { Portrait } from '@shared/combat/encounters';
import type { EntityType } from '@shared/store/cardTypes';

/** Who it is, in a small picture: round for the party, square for those they meet. */
export function PlannedFace({ type, attributes }: Portrait & { type: EntityType }) {
  const card = { attributes };
  return (
    <span className="enc-face" data-type={type} aria-hidden="true">
      {pictureOf(card) ? (
        <CardPicture card={card} width={96} />
      ) : (
        <TypeEmblem type={type} size={30} />
      )}
    </span>
  );
}
