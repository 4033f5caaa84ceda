import type { HandlersFor } from '@main/shell/handlers';
import type { travelRequests } from '@shared/places/travel/requests';

export const travelHandlers: HandlersFor<typeof travelRequests> = {
  'party:estimate': ({ mapId, x, y, groupId }, { campaign }) =>
    campaign.travelEstimate(mapId, [x, y], groupId),
  'party:move': (move, { campaign }) => campaign.moveParty(move),
  'party:toMap': ({ mapId, x, y }, { campaign }) =>
    campaign.movePartyToMap(mapId, x === undefined || y === undefined ? undefined : [x, y]),
  'party:stop': ({ mapId }, { campaign }) => campaign.stopParty(mapId),
  'pc:move': (move, { campaign }) => campaign.movePc(move),

  'group:add': (group, { campaign }) => campaign.addGroup(group),
  'group:update': ({ groupId, ...patch }, { campaign }) => campaign.updateGroup(groupId, patch),
  'group:move': ({ groupId, x, y, minutes }, { campaign }) =>
    campaign.moveGroup(groupId, { x, y }, minutes),

  'trips:view': ({ mapId }, { campaign }) => campaign.travelTrips(mapId),
  'trip:update': ({ tripId, name }, { campaign }) => campaign.renameTrip(tripId, name),
  'trip:remove': ({ tripIds, removed }, { campaign }) => campaign.removeTrips(tripIds, removed),
  'trip:movePoint': ({ tripId, index, x, y }, { campaign }) =>
    campaign.moveTripPoint(tripId, index, [x, y]),
};
