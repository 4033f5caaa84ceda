import { CardPicture, pictureOf, TypeEmblem } from '@renderer/kit';
import type { CombatantInfo } from '@shared/combat/fight/fightView';

/** Who it is, in a small picture. */
export function FighterFace({ card, width }: { card?: CombatantInfo; width: number }) {
  return (
    <span className="face" aria-hidden="true">
      {card && pictureOf(card) ? (
        <CardPicture card={card} width={width * 2} />
      ) : (
        <TypeEmblem type={card?.cardType ?? 'OTHER'} size={width} />
      )}
    </span>
  );
}
