import type { Campaign } from '@main/campaign';
import type { CardRef } from '@shared/cards/cards';
import type { MapScreenView } from '@shared/places/mapScreen';
import type { TravelsView } from '@shared/places/travel/travel';
import { toMapView } from './maps';

const MAP_VIEW = Symbol('map');

export const mapScreenOperations = {
  mapScreen(this: Campaign, mapId: string): MapScreenView {
    return this.whileUnchanged([MAP_VIEW, mapId], () => ({
      map: toMapView(this.mapRow(mapId)),
      regions: this.regionViews(mapId),
      unplacedLocations: unplacedLocations(this, mapId),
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
    face: campaign.partyFace(),
    lastTripId: campaign.lastPartyTrip(mapId),
  };
}

function unplacedLocations(campaign: Campaign, mapId: string): CardRef[] {
  const placed = new Set(campaign.mapPlaces(mapId).map(({ locationId }) => locationId));
  return campaign.cardRefs().filter(({ id, type }) => type === 'LOCATION' && !placed.has(id));
}
