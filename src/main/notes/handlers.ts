import type { HandlersFor } from '@main/shell/handlers';
import type { notesRequests } from '@shared/notes/requests';

export const notesHandlers: HandlersFor<typeof notesRequests> = {
  // A campaign can't hold notes files yet, so none names a card.
  'notes:mentions': () => [],
};
