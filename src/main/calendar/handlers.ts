import type { HandlersFor } from '@main/shell/handlers';
import type { calendarRequests } from '@shared/calendar/requests';

export const calendarHandlers: HandlersFor<typeof calendarRequests> = {};
