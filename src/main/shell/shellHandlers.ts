import type { HandlersFor } from '@main/shell/handlers';
import type { shellRequests } from '@shared/shell/requests';

export const shellHandlers: HandlersFor<typeof shellRequests> = {};
