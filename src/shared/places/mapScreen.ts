import type { MapInfo } from './maps';
import type { RegionView } from './places';

/** A map with everything on it. */
export interface MapScreenView {
  map: MapInfo;
  regions: RegionView[];
}
