import type { Attributes, EntityView } from '@shared/cards/cards';
import type { CardPatch } from '@shared/cards/requests';
import { edit } from './edit';
import { act, query } from './useWindow';

/** Begins the ids of a card's fields in the panel, so that the board can put the focus into one. */
export const fieldId = (cardId: string, part: string): string => `entity-${cardId}-${part}`;

export const updateCard = (id: string, patch: CardPatch) => act('entity:update', { id, patch });

/** Attributes that are left out stay as they are. */
export const setAttributes = (id: string, attributes: Attributes) => updateCard(id, { attributes });

/** The card with everything that was sent before, also what isn't on the screen yet. */
export const newestCard = async (id: string): Promise<EntityView | undefined> =>
  (await query('sheet:view', { entityId: id }))?.entity;

/**
 * For a change that is made of what the card holds. Several wait for each other. A change that turns
 * out to be none is null, and so is the answer.
 */
export const updateFromNewest = (id: string, change: (card: EntityView) => CardPatch | null) =>
  edit(`card:${id}`, async () => {
    const card = await newestCard(id);
    if (!card) return undefined;
    const patch = change(card);
    return patch && updateCard(id, patch);
  });
