import { typeIntoNew } from '@renderer/kit/fields/typeIntoNew';
import { watchBlankCard } from '@renderer/store/blankWatch';
import { act, useWindow } from '@renderer/store/useWindow';
import { TYPE_LABELS } from '@shared/cards/typeLooks';
import type { EntityType } from '@shared/store/cardTypes';
import { sheetId } from './sheet/useSheet';

/** Puts a new card on the board and opens its sheet, with the name ready to be typed over. */
export const newCardOnSheet = (type: EntityType, label = TYPE_LABELS[type]): Promise<void> =>
  typeIntoNew(async () => {
    const { info, openSheet, windowScreen } = useWindow.getState();
    if (!info) return;
    const name = `New ${label}`;
    const card = await act('entity:create', { boardId: info.globalBoardId, type, name });
    if (!card) return;
    await openSheet(card.id);
    // From a window of its own the sheet opens in the main one, where this window can't watch it.
    if (windowScreen) return;
    watchBlankCard(card.id);
    return `${sheetId(card.id)}-name`;
  });
