import type { HandlersFor } from '@main/shell/handlers';
import type { storeRequests } from '@shared/store/requests';

export const storeHandlers: HandlersFor<typeof storeRequests> = {
  'campaign:info': () => null,
};
