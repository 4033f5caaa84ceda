import type { MapInfo } from './maps';
import type { RegionView } from './places';
import type { TravelsView } from './travel/travel';

/** A map with everything on it. */
export interface MapScreenView extends TravelsView {
  map: MapInfo;
  regions: RegionView[];
}
