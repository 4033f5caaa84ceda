import { typeIntoNew } from '@renderer/kit/fields/typeIntoNew';
import { watchBlankCard } from '@renderer/store/blankWatch';
import { act, useWindow } from '@renderer/store/useWindow';
import type { Position } from '@shared/basics/schemas';
import { TYPE_LABELS } from '@shared/cards/typeLooks';
import type { EntityType } from '@shared/store/cardTypes';
import { sheetId } from './sheet/useSheet';

/**
 * Opens the sheet of a new card, with the name ready to be typed over. Without a place the card looks
 * for room on the board.
 */
export const newCardOnSheet = (
  type: EntityType,
  label = TYPE_LABELS[type],
  place?: { boardId: string; position: Position },
): Promise<void> =>
  typeIntoNew(async () => {
    const { info, openSheet, windowScreen } = useWindow.getState();
    if (!info) return;
    const name = `New ${label}`;
    const at = place ?? { boardId: info.globalBoardId };
    const card = await act('entity:create', { ...at, type, name });
    if (!card) return;
    await openSheet(card.id);
    // From a window of its own the sheet opens in the main one, where this window can't watch it.
    if (windowScreen) return;
    watchBlankCard(card.id);
    return `${sheetId(card.id)}-name`;
  });
