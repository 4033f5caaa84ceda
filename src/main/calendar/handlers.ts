import type { HandlersFor } from '@main/shell/handlers';
import type { calendarRequests } from '@shared/calendar/requests';

export const calendarHandlers: HandlersFor<typeof calendarRequests> = {
  'calendar:view': (_, { campaign }) => campaign.calendarView(),
  'calendar:set': ({ calendar, label }, { campaign }) => campaign.setCalendar(calendar, label),
  'clock:set': ({ minutes }, { campaign }) => campaign.setClock(minutes),
  'clock:shift': ({ minutes }, { campaign }) => campaign.shiftClock(minutes),
};
