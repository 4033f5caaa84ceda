import type { Campaign } from '@main/campaign';
import type { MapScreenView } from '@shared/places/mapScreen';
import type { TravelsView } from '@shared/places/travel/travel';
import { toMapView } from './maps';

export const mapScreenOperations = {
  mapScreen(this: Campaign, mapId: string): MapScreenView {
    return this.whileUnchanged(`map ${mapId}`, () => ({
      map: toMapView(this.mapRow(mapId)),
      regions: this.regionViews(mapId),
      ...travelsOn(this, mapId),
    }));
  },
};

function travelsOn(campaign: Campaign, mapId: string): TravelsView {
  const now = campaign.clockMin();
  const partyMapId = campaign.partyMapId();
  const isElsewhere = partyMapId !== null && partyMapId !== mapId;
  const partyMap = isElsewhere ? campaign.mapRow(partyMapId) : null;
  return {
    party: isElsewhere ? null : campaign.partyAt(mapId, now),
    partyMap: partyMap && {
      id: partyMap.id,
      name: partyMap.name,
      inHistory: partyMap.status === 'defunct',
    },
    pcs: campaign.pcTokens(now),
    groups: campaign.travelGroups(mapId),
    lastTripId: campaign.lastPartyTrip(mapId),
  };
}
