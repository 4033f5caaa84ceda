import type { HandlersFor } from '@main/shell/handlers';
import type { shellRequests } from '@shared/shell/requests';
import { platformHandlers } from './platformHandlers';

export const shellHandlers: HandlersFor<typeof shellRequests> = { ...platformHandlers };
