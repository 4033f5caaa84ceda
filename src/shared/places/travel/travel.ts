import type { Point } from '../polygon';

/** While they lie down, nobody walks. */
export interface RestOnRoad {
  fromMin: number;
  minutes: number;
}

/** A trip under way, from where it set out to where it ends. */
export interface Road {
  departMin: number;
  arriveMin: number;
  rests: readonly RestOnRoad[];
  /** The start, the points drawn between, the destination. */
  path: Point[];
  toName: string | null;
  toLocationId: string | null;
}

/** Where the party is on a map. On the road `atMin` is when it set out, else since when it stands there. */
export interface PartyPlace {
  x: number;
  y: number;
  locationId: string | null;
  locationName: string | null;
  atMin: number;
  road: Road | null;
}

/** Where the party is, on whatever map. */
export interface PartyNow extends PartyPlace {
  mapId: string;
}

/** A player character, and where it is on its own; `split` is null while it is with the party. */
export interface PcTokenView {
  entityId: string;
  name: string;
  split: {
    mapId: string;
    /** Null while that map is in History. */
    mapName: string | null;
    x: number;
    y: number;
    locationId: string | null;
    locationName: string | null;
    atMin: number;
  } | null;
}

/** What the party's token shows: one of those who walk together, and how many they are. */
export interface PartyFace {
  portrait: { attributes: Record<string, unknown> };
  count: number;
}

/** Others who travel: a caravan, a rival party, a second token of the party. */
export interface TravelGroupView {
  id: string;
  name: string;
  x: number;
  y: number;
  locationName: string | null;
  /** Null: one by its place in the list. */
  colour: string | null;
}

/** One move within a trip. */
export interface LegView {
  departMin: number;
  arriveMin: number;
  /** How long they travelled, without their rests on the way. */
  minutes: number;
  km: number | null;
  toName: string | null;
  x: number;
  y: number;
  path: readonly Point[] | null;
}

export interface TripView {
  id: string;
  /** Null for the party. */
  groupId: string | null;
  name: string;
  /** In History. */
  removed: boolean;
  legs: LegView[];
  from: Point | null;
  minutes: number;
  km: number | null;
  startMin: number | null;
}

/** How far and how long a straight way is. */
export interface TravelEstimate {
  /** Null without a scale. */
  minutes: number | null;
  km: number | null;
  fromName: string | null;
  toName: string | null;
  toLocationId: string | null;
}

/** Who and what is on the way, on one map. */
export interface TravelsView {
  /** Null while the party is on another map, or on none. */
  party: PartyPlace | null;
  /** The map that the party is on when it is another one. */
  partyMap: { id: string; name: string; inHistory: boolean } | null;
  pcs: PcTokenView[];
  /** The oldest first. */
  groups: TravelGroupView[];
  /** Null while nobody is with the party. */
  face: PartyFace | null;
  /** The party's newest trip on this map; null while it has made none. */
  lastTripId: string | null;
}

const LONGEST_TRIP_MIN = 525_600;

/** A travel time as it is stored: whole minutes, a year at most. */
export function tripMinutes(minutes: number): number {
  return Math.min(LONGEST_TRIP_MIN, Math.max(0, Math.round(minutes)));
}
