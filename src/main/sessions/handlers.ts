import type { HandlersFor } from '@main/shell/handlers';
import type { sessionsRequests } from '@shared/sessions/requests';

export const sessionsHandlers: HandlersFor<typeof sessionsRequests> = {};
