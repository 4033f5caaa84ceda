import type { HandlersFor } from '@main/shell/handlers';
import type { placesRequests } from '@shared/places/requests';

export const placesHandlers: HandlersFor<typeof placesRequests> = {};
