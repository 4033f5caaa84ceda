import { CardPicture, pictureOf, TypeEmblem } from '@renderer/kit';
import type { ReviewCard } from '@shared/sessions/review';

/** Who or what a row of the review is about. */
export function ReviewFace({ card }: { card: ReviewCard }) {
  if (!pictureOf(card)) return <TypeEmblem type={card.type} size={48} />;
  return <CardPicture card={card} width={96} className="face" />;
}
