import { Button, CardPicture, pictureOf, TypeEmblem, useMenu } from '@renderer/kit';
import { pictureEntries } from '../../pictures/pictureEntries';
import { useSheet } from '../useSheet';

/** The card's picture, and what can be done with it. */
export function PicturePanel() {
  const { card } = useSheet();
  const { button, menu } = useMenu('Picture', () => pictureEntries(card));
  return (
    <figure className="portrait">
      {pictureOf(card) ? (
        <CardPicture card={card} width={1024} alt={`Picture of ${card.name}`} />
      ) : (
        <TypeEmblem type={card.type} size={64} />
      )}
      <Button {...button}>Picture</Button>
      {menu}
    </figure>
  );
}
