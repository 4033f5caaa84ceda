import { typeIntoNew } from '@renderer/kit/fields/typeIntoNew';
import { watchBlankCard } from '@renderer/store/blankWatch';
import { act, useWindow } from '@renderer/store/useWindow';
import type { Attributes, EntityView } from '@shared/cards/cards';
import type { EntityType } from '@shared/store/cardTypes';

/** Makes a card that is in this place, and opens its sheet with the name ready to be typed over. */
export const addHere = (
  place: EntityView,
  type: EntityType,
  name: string,
  attributes: Attributes = {},
): void =>
  void typeIntoNew(async () => {
    const { info, openSheet, windowScreen } = useWindow.getState();
    if (!info) return;
    const card = await act('entity:create', {
      boardId: info.globalBoardId,
      type,
      name,
      attributes: { ...attributes, location: place.name },
    });
    if (!card) return;
    await openSheet(card.id);
    if (windowScreen) return;
    watchBlankCard(card.id);
    return `sheet-${card.id}-name`;
  });
