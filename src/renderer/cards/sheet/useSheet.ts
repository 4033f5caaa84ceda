import { updateFromNewest } from '@renderer/store/editCard';
import { act } from '@renderer/store/useWindow';
import type { Attributes, EntityView } from '@shared/cards/cards';
import type { CardPatch } from '@shared/cards/requests';
import type { SheetView } from '@shared/cards/sheet';
import { createContext, useContext, useMemo } from 'react';

interface OpenSheet {
  sheet: SheetView;
  /** Begins the ids of its fields: several sheets can stand on one page. */
  id: string;
}

export const SheetContext = createContext<OpenSheet | null>(null);

/** Begins the ids of the fields on the screen of a card, so that Find can put the focus into one. */
export const sheetId = (cardId: string): string => `sheet-${cardId}`;

/** The sheet that stands around a panel, and the ways to change its card. */
export function useSheet() {
  const open = useContext(SheetContext)!;
  const { sheet, id } = open;
  const cardId = sheet.entity.id;
  const changes = useMemo(() => makeChanges(cardId), [cardId]);
  return { sheet, card: sheet.entity, fieldId: (part: string) => `${id}-${part}`, ...changes };
}

function makeChanges(id: string) {
  const update = (patch: CardPatch) => act('entity:update', { id, patch });
  return {
    act,
    update,
    setAttributes: (attributes: Attributes) => update({ attributes }),
    updateFromNewest: (change: (card: EntityView) => CardPatch | null) =>
      updateFromNewest(id, change),
  };
}
