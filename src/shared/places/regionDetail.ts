import type { Attributes, CardRef, EntityView } from '@shared/cards/cards';
import type { RegionView } from './places';

export interface PersonOnMap extends CardRef {
  /** The card to open: the building of somebody who has none. */
  cardId: string;
  portrait?: { attributes: Attributes };
}

/** What the panel beside the map tells of a place. */
export interface RegionDetail {
  region: RegionView;
  /** Its card. */
  location: EntityView;
  partyHere: boolean;
  /** People, monsters and factions; characters who left the party come last. */
  hereNow: PersonOnMap[];
  encounters: CardRef[];
  plotPoints: CardRef[];
  /** What its card describes and notes. */
  notes: string;
  subRegions: { locationId: string; name: string }[];
  /** The other maps that show it. */
  otherMaps: { id: string; name: string }[];
}
