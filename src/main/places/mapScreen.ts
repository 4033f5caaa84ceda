import type { Campaign } from '@main/campaign';
import type { MapScreenView } from '@shared/places/mapScreen';
import { toMapView } from './maps';

export const mapScreenOperations = {
  mapScreen(this: Campaign, mapId: string): MapScreenView {
    const map = toMapView(this.mapRow(mapId));
    return this.whileUnchanged(`map ${mapId}`, () => ({ map, regions: this.regionViews(mapId) }));
  },

  /** Where the party last came to, or undefined before its first move on a map. */
  partyStop(this: Campaign): { locationId: string | null; atMin: number } | undefined {
    const isParty = "entity_id IS NULL AND status = 'active' ORDER BY created_at DESC, at_min DESC";
    const [stop] = this.rows('party_position', `${isParty} LIMIT 1`);
    return stop && { locationId: stop.location_id, atMin: stop.at_min };
  },
};
