import type { Campaign } from '@main/campaign';
import type { MapScreenView } from '@shared/places/mapScreen';
import { toMapView } from './maps';

export const mapScreenOperations = {
  mapScreen(this: Campaign, mapId: string): MapScreenView {
    const map = toMapView(this.mapRow(mapId));
    return this.whileUnchanged(`map ${mapId}`, () => ({ map, regions: this.regionViews(mapId) }));
  },
};
