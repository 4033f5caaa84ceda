import { edit } from '@renderer/shell/edit';
import { type BoardState, useBoard } from '@renderer/shell/useBoard';
import type { CardPatch } from '@shared/board/cardRequests';
import type { Attributes, EntityView } from '@shared/board/cards';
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
  /** The card with everything that was sent before, also what isn't on the screen yet. */
  const newest = async () =>
    (await useBoard.getState().query('sheet:view', { entityId: id }))?.entity;
  return {
    act,
    update,
    setAttributes: (attributes: Attributes) => update({ attributes }),
    newest,
    /** For a change that is made of what the card holds. Several wait for each other. */
    updateFromNewest: (change: (card: EntityView) => CardPatch) =>
      edit(`card:${id}`, async () => {
        const card = await newest();
        return card && update(change(card));
      }),
  };
}
