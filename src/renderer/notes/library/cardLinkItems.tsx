import { CardLinkPicker, type MenuItem, openDialog } from '@renderer/kit';
import { useWindow } from '@renderer/store/useWindow';

interface CardLinkOptions {
  /** What is linked: a note's title or a folder's name. */
  name: string;
  cardId: string | undefined;
  /** Null unlinks it. */
  onLink: (cardId: string | null) => void;
}

export const cardNamed = (id: string | undefined) =>
  id ? useWindow.getState().wordLinks?.cards.find((card) => card.id === id) : undefined;

/** The rows of a menu that say what card something is about. */
export function cardLinkItems({ name, cardId, onLink }: CardLinkOptions): MenuItem[] {
  const card = cardNamed(cardId);
  const ask = () =>
    openDialog((onClose) => (
      <CardLinkPicker
        title="Link to a card"
        words={name}
        cards={useWindow.getState().wordLinks?.cards ?? []}
        onClose={onClose}
        onPick={(id) => {
          onClose();
          onLink(id);
        }}
      />
    ));
  return [
    {
      label: card ? `Linked to ${card.name} · Change…` : 'Link to a card…',
      hint: 'Shows the card’s icon here; the card’s sheet lists it under Notes',
      onClick: ask,
    },
    {
      label: `Open ${card?.name}’s sheet`,
      hidden: !card,
      onClick: () => void useWindow.getState().openSheet(card!.id),
    },
    { label: 'Unlink from the card', hidden: !card, onClick: () => onLink(null) },
  ];
}
