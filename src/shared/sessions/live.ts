import { request } from '@shared/basics/contract';
import { Id } from '@shared/basics/schemas';
import type { CardRef } from '@shared/cards/cards';
import type { EncounterRating } from '@shared/combat/budgets';
import type { MapInfo } from '@shared/places/maps';
import type { Point } from '@shared/places/polygon';
import type { PartyFace } from '@shared/places/travel/travel';
import type { PcHealth } from '@shared/stats/partyHealth';
import type { EntityType } from '@shared/store/cardTypes';
import { z } from 'zod';
import type { TakenBack } from './review';
import type { LogView, SessionView } from './sessionLog';

/** What an evening is counted by. */
export const TALLY_KINDS = ['fight', 'meeting', 'quest'] as const;
export type TallyKind = (typeof TALLY_KINDS)[number];

/** Something the game master may want to see to. */
export interface AdvisorNote {
  level: 'warn' | 'info';
  text: string;
  /** The act that has ended, which they can say more of. */
  actId?: string;
  /** The storyline that they can start. */
  storylineId?: string;
}

export interface LivePc extends PcHealth {
  portrait: { attributes: Record<string, unknown> };
}

/** What the live screen shows of the evening. */
export interface LiveView {
  session: SessionView | null;
  /** The number that a log started now gets. */
  nextNumber: number;
  /** The newest first. */
  sessions: Pick<SessionView, 'id' | 'number' | 'startMin' | 'endMin' | 'ended'>[];
  takenBack: TakenBack | null;
  /** The lines of the open log, the latest first. */
  log: LogView[];
  /** The campaign day so far: how many lines of each kind, and the latest of them. */
  today: Record<TallyKind, { count: number; last: string | null }>;
  party: LivePc[];
  /** All characters together; `percent` is null while nobody's hit points are known. */
  health: { hp: number; maxHp: number; percent: number | null };
  advisor: AdvisorNote[];
  /** Who can be met, by name. */
  people: { id: string; type: EntityType; name: string }[];
}

export interface PersonHere {
  id: string;
  /** Stays the same when they get a card. */
  key: string;
  /** The card to open: the building of somebody who has none. */
  cardId: string;
  /** Who only stands in a building's sheet gets a card when the party meets them. */
  written: { buildingId: string; patronId: string } | null;
  name: string;
  type: EntityType;
  met: boolean;
  /** On tonight's prep sheet. */
  keyNpc: boolean;
  notes: string;
  /** Armour class, hit points and challenge rating, where a stat block tells them. */
  stat: string;
  portrait: { attributes: Record<string, unknown> };
}

/** Where the party came from, is, and is heading to, on the map that they are on. */
export interface RouteView {
  map: Pick<MapInfo, 'id' | 'name' | 'url'> & { width: number; height: number };
  party: Point;
  face: PartyFace | null;
  /** The way that they went last, up to the party. */
  behind: Point[];
  /** The way on, from the party; a straight line while they only plan it. */
  ahead: Point[];
  /** At the ends of both. */
  places: { name: string; at: Point }[];
}

/** Where the party is heading, or wants to go. */
export interface Goal {
  /** null for a spot on the map. */
  locationId: string | null;
  name: string;
  /** How long it takes, or what is left of the way: "1 h 25 min to go". */
  travel: string | null;
  /** null until they set out. */
  arriveMin: number | null;
}

/** "They want to go to Quillmouth, about 21 h 40 min away." */
export function goalText(goal: Goal): string {
  const [before, after] = aroundGoal(goal);
  return before + goal.name + after;
}

/** What that says before the name and behind it. */
export function aroundGoal({ travel, arriveMin }: Goal): [before: string, after: string] {
  if (arriveMin !== null) return ['They are heading to ', `, ${travel}.`];
  return ['They want to go to ', travel ? `, ${travel} away.` : '.'];
}

/** Where the party is, and what could happen there. */
export interface WhereView {
  /** On the road, the land they walk through; null while they are nowhere in particular. */
  place: { locationId: string; name: string; notes: string; inside: string | null } | null;
  isOnRoad: boolean;
  /** Its token stands on a map; else the game master says where the party is. */
  isOnMap: boolean;
  /** There is a map of the world to put them on. */
  hasMap: boolean;
  /** When they left is null where the clock was set back behind it. */
  cameFrom: { name: string; locationId: string | null; leftMin: number | null } | null;
  headingTo: Goal | null;
  /** The map around them; null while they are on none. */
  route: RouteView | null;
  /** Where they could be or go, by name. */
  places: { id: string; name: string; type: 'LOCATION' | 'BUILDING' }[];
  people: PersonHere[];
  /** What else is here: cards of all other kinds, without its encounters. */
  things: CardRef[];
  /** The other places in the one that this lies in. */
  nearby: CardRef[];
  /** What could come out here. */
  secrets: { id: string; source: 'string' | 'card'; text: string }[];
  encounters: {
    id: string;
    name: string;
    rating: EncounterRating['rating'];
    runs: number;
    /** The round that its running fight is in. */
    round: number | null;
  }[];
  tips: string[];
}

export const liveRequests = {
  'live:view': request().answers<LiveView>(),
  'live:where': request().answers<WhereView>(),
  /** Where the party is, while it has no token on a map. */
  'live:setPlace': request(z.object({ locationId: Id.nullable() })),
  /** Where the party is heading; null: nowhere in particular. */
  'live:setHeading': request(z.object({ locationId: Id.nullable() })),
};
