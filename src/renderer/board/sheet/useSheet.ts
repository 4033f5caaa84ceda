import { edit } from '@renderer/shell/edit';
import { type BoardState, useBoard } from '@renderer/shell/useBoard';
import type { CardPatch } from '@shared/board/cardRequests';
import type { Attributes } from '@shared/board/cards';
import type { SheetView } from '@shared/board/sheet';
import { createContext, useContext, useMemo } from 'react';

interface OpenSheet {
  sheet: SheetView;
  /** Begins the ids of its fields: several sheets can stand on one page. */
  id: string;
  /** Loads the sheet anew, where the window's own refresh does not. */
  reload?: () => Promise<void>;
}

export const SheetContext = createContext<OpenSheet | null>(null);

/** The sheet that stands around a panel, and the ways to change its card. */
export function useSheet() {
  const open = useContext(SheetContext)!;
  const { sheet, id, reload } = open;
  const cardId = sheet.entity.id;
  const changes = useMemo(() => makeChanges(cardId, reload), [cardId, reload]);
  return { sheet, card: sheet.entity, fieldId: (part: string) => `${id}-${part}`, ...changes };
}

function makeChanges(id: string, reload: OpenSheet['reload']) {
  /** As the window's `act`, but ends when this sheet shows the change. */
  const act: BoardState['act'] = async (channel, ...input) => {
    const answer = await useBoard.getState().act(channel, ...input);
    await reload?.();
    return answer;
  };
  const update = (patch: CardPatch) => act('entity:update', { id, patch });
  return {
    act,
    update,
    setAttributes: (attributes: Attributes) => update({ attributes }),
    /** For a change that is made of what the card holds: it gets the newest, after all earlier edits. */
    updateFromNewest: (change: (newest: SheetView['entity']) => CardPatch) =>
      edit(`card:${id}`, async () => {
        const newest = await useBoard.getState().query('sheet:view', { entityId: id });
        return newest && update(change(newest.entity));
      }),
  };
}
