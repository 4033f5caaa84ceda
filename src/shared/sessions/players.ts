import { request } from '@shared/basics/contract';
import type { WeatherKind } from '@shared/calendar/climate';
import type { MoonLook } from '@shared/calendar/definition';
import type { MapInfo } from '@shared/places/maps';
import type { PlaceKind } from '@shared/places/places';
import type { Point, Polygon } from '@shared/places/polygon';
import type { PartyFace } from '@shared/places/travel/travel';
import type { EntityType } from '@shared/store/cardTypes';

/** A place on the players' map. */
export interface PlayersRegion {
  id: string;
  name: string;
  kind: PlaceKind | null;
  polygon: Polygon;
  /** What the players noted about it. */
  note: string;
}

export interface PlayersMap extends Pick<MapInfo, 'id' | 'name' | 'url' | 'width' | 'height'> {
  /** Where the party has been. */
  regions: PlayersRegion[];
  /** `way`: how it came to where it stands; empty when it never walked. null while they are on the road. */
  party: {
    name: string;
    colour: string;
    face: PartyFace | null;
    x: number;
    y: number;
    way: Point[];
  } | null;
}

/** Somebody the party has met or heard of. */
export interface PlayersPerson {
  id: string;
  /** "A stranger" while the party can't name them. */
  name: string;
  type: EntityType;
  facts: { label: string; value: string }[];
}

/**
 * Everything that the players' screen shows: what the party has seen or found out by now, and nothing
 * else. It is put together from what may be known; nothing of the game master's own is ever in it.
 */
export interface PlayersView {
  campaignName: string;
  when: string;
  sky: { minutes: number; weather: WeatherKind; moonPhase: number; moonLook?: MoonLook };
  /** How the latest session that has one was told, and on which date it ended. */
  recap: { number: number; when: string; text: string } | null;
  /** null while they are on the road. */
  place: { name: string; inside: string | null; notes: string } | null;
  cameFrom: string | null;
  headingTo: { name: string; isUnderWay: boolean } | null;
  /** By name. */
  people: PlayersPerson[];
  /** In the order in which they came out; `session` is the prep sheet that one stood on. */
  discoveries: { id: string; title: string; text: string; session: number | null }[];
  connections: string[];
  map: PlayersMap | null;
  dates: { when: string; title: string; notes: string }[];
}

export const playersRequests = {
  'players:view': request().answers<PlayersView>(),
};
