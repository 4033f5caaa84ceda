import { useBoard } from '@renderer/shell/useBoard';
import type { CardPatch } from '@shared/board/cardRequests';
import type { Attributes } from '@shared/board/cards';

/** Begins the ids of a card's fields in the panel, so that the board can put the focus into one. */
export const fieldId = (cardId: string, part: string): string => `entity-${cardId}-${part}`;

export const updateCard = (id: string, patch: CardPatch) =>
  useBoard.getState().act('entity:update', { id, patch });

/** Attributes that are left out stay as they are. */
export const setAttributes = (id: string, attributes: Attributes) => updateCard(id, { attributes });
