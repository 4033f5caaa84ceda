import type { HandlersFor } from '@main/shell/handlers';
import type { calendarRequests } from '@shared/calendar/requests';

export const calendarHandlers: HandlersFor<typeof calendarRequests> = {
  'calendar:view': (_, { campaign }) => campaign.calendarView(),
  'calendar:set': ({ calendar, label }, { campaign }) => campaign.setCalendar(calendar, label),
  'calendar:moveStart': (move, { campaign }) => campaign.moveCampaignStart(move),
  'calendar:saveEvent': (event, { campaign }) => campaign.saveEvent(event),
  'calendar:setEventRemoved': ({ id, removed }, { campaign }) =>
    campaign.setEventRemoved(id, removed),
  'calendar:setMoonRemoved': ({ index, removed }, { campaign }) =>
    campaign.setMoonRemoved(index, removed),
  'calendar:setWeather': ({ day, kind }, { campaign }) => campaign.setWeather(day, kind),
  'calendar:setWeatherSpans': ({ day, spans }, { campaign }) =>
    campaign.setWeatherSpans(day, spans),
  'calendar:dateWordOff': ({ entityId, phrase }, { campaign }) =>
    campaign.setDateWordOff(entityId, phrase),
  'calendar:noticesRead': ({ clockMin }, { core, windowId }) =>
    core.send('notices-read', clockMin, { except: windowId }),
  'clock:set': ({ minutes }, { campaign }) => campaign.setClock(minutes),
  'clock:shift': ({ minutes }, { campaign }) => campaign.shiftClock(minutes),
};
