import type { HandlersFor } from '@main/shell/handlers';
import type { boardRequests } from '@shared/board/requests';

export const boardHandlers: HandlersFor<typeof boardRequests> = {};
