import { act } from '@renderer/store/useWindow';
import type { DrawnPicture } from '@shared/pictures/drawn';

/** Gives a card the picture that was drawn for it. */
export const keepPicture = (entityId: string, { pendingId, source }: DrawnPicture) =>
  act('entity:keepPicture', { entityId, pendingId, source });
