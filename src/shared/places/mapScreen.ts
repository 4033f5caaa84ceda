import type { CardRef } from '@shared/cards/cards';
import type { MapInfo } from './maps';
import type { RegionView } from './places';
import type { TravelsView } from './travel/travel';

/** A map with everything on it. */
export interface MapScreenView extends TravelsView {
  map: MapInfo;
  regions: RegionView[];
  /** The places that aren't drawn on this map, by name. */
  unplacedLocations: CardRef[];
}
