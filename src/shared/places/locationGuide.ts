import type { Attributes } from '@shared/cards/cards';
import type { BuildingSecretKind } from './building';
import type { PlaceBanner } from './buildingBanner';
import type { MapInfo } from './maps';
import type { Polygon } from './polygon';

export type GuideCategory = 'shop' | 'tavern' | 'building' | 'sight' | 'person';

/** A place or a person of a location, in a few lines for the table. */
export interface GuideEntry {
  /** The card's id; for somebody of a building without a card "<building id>:<patron id>". */
  id: string;
  /** The card to open: its own, or the building of somebody without one. */
  cardId: string;
  cat: GuideCategory;
  name: string;
  /** A short line on its kind: "Tavern & inn", "Keeper · no card yet". */
  tag: string;
  line: string;
  /** The keeper of a building, the occupation of a person. */
  who: string;
  /** The party knows the card's name, or has met them. */
  known: boolean;
  facts: [label: string, value: string][];
  listTitle: string;
  list: string[];
  secret: string;
  /** Without one it is a plain secret. */
  secretKind?: BuildingSecretKind;
  /** Of a person: the building they are in, else the location. */
  where?: string;
  /** What its picture is drawn from: only the attributes that say which, and how it is framed. */
  picture: Attributes;
  /** The painted sign of a building or sight without a picture. */
  banner: PlaceBanner | null;
  /** The face beside a building's name. */
  keeperPicture?: Attributes;
  /** The card whose region shows where it is; null where no map has anything to show. */
  onMap: string | null;
}

export interface GuideRumour {
  /** What the players must roll to learn it. */
  score: number;
  kind: BuildingSecretKind;
  text: string;
  where: string;
}

/** What a game master needs to know when the party walks into a place. */
export interface LocationGuide {
  places: GuideEntry[];
  people: GuideEntry[];
  rumours: GuideRumour[];
}

/** A place's region, with the map that it is drawn on. */
export interface PlaceOnMap {
  map: MapInfo;
  polygon: Polygon;
  /** Whose region it is: the place's own, or that of the place around it. */
  placeId: string;
}
