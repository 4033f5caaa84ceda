import { randomUUID } from 'node:crypto';
import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';
import type { Writer } from '@main/store/writer';
import { durationText } from '@shared/calendar/clock';
import type { Point } from '@shared/places/polygon';
import type { PartyMove } from '@shared/places/travel/requests';
import { pointAlong, restedBy, walkedShare } from '@shared/places/travel/road';
import {
  type PartyNow,
  type PartyPlace,
  type Road,
  tripMinutes,
} from '@shared/places/travel/travel';
import { IS_PARTY, NEWEST_FIRST, type PlaceUnder, placeUnder, stampFor } from './moves';

type Stop = TableRows['party_position'];
type Map = TableRows['map'];

export const partyOperations = {
  /** The map that the party moved on last. */
  partyMapId(this: Campaign): string | null {
    const [stop] = this.rows('party_position', `${IS_PARTY} ${NEWEST_FIRST} LIMIT 1`);
    return stop?.map_id ?? null;
  },

  /** Where the party is at a minute; null when that is not on this map. */
  partyAt(this: Campaign, mapId: string, atMin: number): PartyPlace | null {
    if (this.partyMapId() !== mapId) return null;
    const { last, road } = lastMove(this, mapId, atMin);
    if (!road) {
      // A region that was drawn around the party later counts, too.
      const place = last.location_id ?? placeUnder(this, mapId, [last.x, last.y])?.locationId;
      return {
        x: last.x,
        y: last.y,
        atMin: last.at_min,
        road,
        locationId: place ?? null,
        locationName: place ? this.nameOf(place) : null,
      };
    }
    const { point } = pointAlong(road.path, walkedShare(road, atMin));
    const place = placeUnder(this, mapId, point);
    return {
      x: point[0],
      y: point[1],
      atMin: road.departMin,
      road,
      locationId: place?.locationId ?? null,
      locationName: place?.name ?? null,
    };
  },

  /** Where the party is now, on whatever map; null before it was ever placed, and while its map is in History. */
  partyNow(this: Campaign): PartyNow | null {
    const mapId = this.partyMapId();
    const isThere = mapId && this.mapRow(mapId).status !== 'defunct';
    const place = isThere && this.partyAt(mapId, this.clockMin());
    return place ? { ...place, mapId } : null;
  },

  /** The place that the party is at: on its map, else the place it was said to be. */
  partyPlaceId(this: Campaign): string | null {
    const party = this.partyNow();
    if (party) return party.locationId;
    const id = this.setting('party_location_id');
    const card = typeof id === 'string' ? this.row('entity', id) : null;
    return card && card.status !== 'defunct' ? card.id : null;
  },

  /** Says where the party is while it has no token on a map. */
  sayPartyPlace(this: Campaign, locationId: string | null): void {
    if (this.partyNow()) throw new Error('The party stands on the map: move its token there');
    const before = this.partyPlaceId();
    if (locationId === before) return;
    const name = locationId && this.entityRow(locationId).name;
    const label = name ? `The party is at ${name}` : 'The party is at no place';
    this.log.run(label, (write) => {
      this.setSetting('party_location_id', locationId, label);
      forgetGoal(this, locationId);
      if (!name) return;
      const from = before ? ` from ${this.nameOf(before)}` : '';
      this.logLine(write, {
        kind: 'travel',
        text: `Party travelled${from} to ${name}`,
        entityId: locationId,
      });
    });
  },

  /**
   * The last way that the party went on its map, and the rest of it while it is on the road. Each begins
   * or ends where the party is.
   */
  partyWay(this: Campaign): { from: string | null; behind: Point[]; ahead: Point[] } | null {
    const party = this.partyNow();
    if (!party) return null;
    const { last, before, road } = lastMove(this, party.mapId, this.clockMin());
    const at: Point = [party.x, party.y];
    const from = before?.location_id ? this.nameOf(before.location_id) : null;
    if (road) {
      const { next } = pointAlong(road.path, walkedShare(road, this.clockMin()));
      const behind = [...road.path.slice(0, next), at];
      return { from, behind, ahead: [at, ...road.path.slice(next)] };
    }
    const hasWay = before && last.trip_id;
    const behind: Point[] = hasWay ? [[before.x, before.y], ...(last.path ?? []), at] : [];
    return { from: hasWay ? from : null, behind, ahead: [] };
  },

  /** The party sets out, or is placed. The clock stays: it walks as the clock moves on. */
  moveParty(this: Campaign, input: PartyMove): void {
    const { mapId, x, y, teleport } = input;
    worldMap(this, mapId);
    const partyMapId = this.partyMapId();
    if (partyMapId && partyMapId !== mapId) {
      this.movePartyToMap(mapId, [x, y]);
      return;
    }

    const now = this.clockMin();
    const to = placeUnder(this, mapId, [x, y]);
    const from = this.partyAt(mapId, now);
    const isTrip = from !== null && !teleport;
    const minutes = isTrip ? tripMinutes(input.minutes) : 0;
    const path = isTrip && input.path?.length ? input.path : null;
    const verb = teleport ? 'teleported' : 'travelled';
    const place = to?.name ?? 'a new spot';
    const isUnderWay = minutes > 0;
    const label = isUnderWay
      ? `Party set out for ${place}${inSpan(minutes)}`
      : `Party ${verb} to ${place}`;

    this.log.run(label, (write) => {
      if (from?.road) stopOnRoad(this, write, mapId);
      const stop = { x, y, location_id: to?.locationId ?? null, at_min: now + minutes };
      if (!from) {
        insertStop(this, write, mapId, stop);
        return;
      }

      const origin = from.locationName ?? 'the road';
      const log_id = this.logLine(write, {
        kind: 'travel',
        text: isUnderWay
          ? `${SET_OUT}${origin} for ${place}${inSpan(minutes)}`
          : `Party ${verb} from ${origin} to ${place}`,
        entityId: to?.locationId,
        atMin: now,
      });
      insertStop(this, write, mapId, {
        ...stop,
        minutes,
        log_id,
        path,
        arrived: !isUnderWay,
        trip_id: insertTrip(this, write, { map_id: mapId, group_id: null }, to),
      });
    });
  },

  /** Takes the party's token to another map, to its middle without a point. No time passes. */
  movePartyToMap(this: Campaign, mapId: string, at?: Point): void {
    const map = worldMap(this, mapId);
    const party = this.partyNow();
    if (party?.mapId === mapId && !at) return;
    const [x, y] = at ?? [(map.width ?? 1000) / 2, (map.height ?? 800) / 2];
    this.log.run(`Moved the party token to ${map.name}`, (write) => {
      if (party?.road) stopOnRoad(this, write, party.mapId);
      const location_id = placeUnder(this, mapId, [x, y])?.locationId ?? null;
      insertStop(this, write, mapId, { x, y, location_id, at_min: this.clockMin() });
    });
  },

  /** Ends the trip under way where the party is now. */
  stopParty(this: Campaign, mapId: string): void {
    const party = this.partyAt(mapId, this.clockMin());
    if (!party?.road) throw new Error('The party is not on the road on this map');
    const at = party.locationName ? ` in ${party.locationName}` : '';
    this.log.run(`Party stopped on the road${at}`, (write) => stopOnRoad(this, write, mapId));
  },

  /** The clock was set within this step: the party's trips that end by then have arrived. */
  markArrivals(this: Campaign, write: Writer, clockMin: number): void {
    const hasArrived = `${IS_PARTY} AND arrived = 0 AND at_min <= ?`;
    for (const stop of this.rows('party_position', hasArrived, clockMin)) {
      write.update('party_position', stop.id, { arrived: true });
      const { location_id, minutes, rests } = stop;
      const place = location_id ? this.nameOf(location_id) : 'a new spot';
      retell(this, write, stop, { place, location_id, minutes: minutes - restedBy(rests ?? []) });
      forgetGoal(this, location_id);
    }
  },

  /** A party on the road lies down where it is, within the rest's own step: it arrives later. */
  restOnRoad(this: Campaign, write: Writer, minutes: number): void {
    const party = this.partyNow();
    if (!party?.road) return;
    const { last, road } = lastMove(this, party.mapId, this.clockMin());
    const fromMin = Math.max(this.clockMin(), party.road.departMin);
    write.update('party_position', last.id, {
      at_min: last.at_min + minutes,
      minutes: last.minutes + minutes,
      rests: [...road!.rests, { fromMin, minutes }],
    });
  },

  /** Until when the log's line on the trip under way tells that time passes; null without one. */
  tripToldUntil(this: Campaign): number | null {
    const party = this.partyNow();
    if (!party?.road) return null;
    const { last } = lastMove(this, party.mapId, this.clockMin());
    const line = last.log_id ? this.row('log_entry', last.log_id) : null;
    const isTold = line?.status === 'active' && line.session_id === this.recording()?.id;
    return isTold ? last.at_min : null;
  },
};

export const scaleOf = ({ width, width_km }: Map) => ({ width, widthKm: width_km });

/** Every move of a token is a trip in its log. */
export function insertTrip(
  campaign: Campaign,
  write: Writer,
  token: { map_id: string; group_id: string | null },
  to: PlaceUnder | null,
): string {
  const id = randomUUID();
  const name = `To ${to?.name ?? 'a spot on the map'}`;
  const created_at = stampFor(campaign, 'travel_trip');
  write.insert('travel_trip', { id, ...token, name, ended: true, created_at });
  return id;
}

function insertStop(
  campaign: Campaign,
  write: Writer,
  map_id: string,
  stop: Partial<Stop> & Pick<Stop, 'x' | 'y' | 'at_min'>,
): void {
  if (stop.arrived !== false) forgetGoal(campaign, stop.location_id);
  write.insert('party_position', {
    id: randomUUID(),
    map_id,
    ...stop,
    session_id: campaign.openSession()?.id ?? null,
    created_at: stampFor(campaign, 'party_position'),
  });
}

/** Who came to where they wanted to go is heading nowhere any more. */
function forgetGoal(campaign: Campaign, reachedId: string | null | undefined): void {
  if (reachedId && campaign.setting('heading_location_id') === reachedId) campaign.setHeading(null);
}

function worldMap(campaign: Campaign, mapId: string): Map {
  const map = campaign.mapRow(mapId);
  if (map.kind === 'battle') throw new Error('The party token goes on world maps, not battle maps');
  return map;
}

/** " (2 h 30 min)"; nothing for a move that took no time */
const inSpan = (minutes: number): string => (minutes > 0 ? ` (${durationText(minutes)})` : '');

/** The party's last move on the map it is on, and its road while it is under way. */
function lastMove(
  campaign: Campaign,
  mapId: string,
  atMin: number,
): { last: Stop; before: Stop | undefined; road: Road | null } {
  const onMap = `${IS_PARTY} AND map_id = ? ${NEWEST_FIRST} LIMIT 2`;
  const [last, before] = campaign.rows('party_position', onMap, mapId) as [Stop, Stop?];
  const { arrived, minutes, at_min: arriveMin, location_id: toLocationId } = last;
  if (arrived || minutes <= 0 || atMin >= arriveMin || !before) return { last, before, road: null };
  const path: Point[] = [[before.x, before.y], ...(last.path ?? []), [last.x, last.y]];
  const toName = toLocationId && campaign.nameOf(toLocationId);
  const departMin = arriveMin - minutes;
  const rests = last.rests ?? [];
  return { last, before, road: { departMin, arriveMin, rests, path, toName, toLocationId } };
}

/** The trip under way ends where the party is now; the rest of its way is dropped. */
function stopOnRoad(campaign: Campaign, write: Writer, mapId: string): void {
  const now = campaign.clockMin();
  const { last, road } = lastMove(campaign, mapId, now);
  if (!road) return;
  const { point, next } = pointAlong(road.path, walkedShare(road, now));
  const walked = [...road.path.slice(0, next), point];
  const under = placeUnder(campaign, mapId, point);
  const location_id = under?.locationId ?? null;
  // The clock may have been turned back to before they set out.
  const minutes = Math.max(0, now - road.departMin);
  const rests = road.rests.map((rest) => ({ ...rest, minutes: restedBy([rest], now) }));
  write.update('party_position', last.id, {
    x: point[0],
    y: point[1],
    location_id,
    at_min: now,
    minutes,
    rests: last.rests && rests,
    arrived: true,
    path: walked.length > 2 ? walked.slice(1, -1) : null,
  });
  const place = under?.name ?? 'a spot on the road';
  retell(campaign, write, last, { place, location_id, minutes: minutes - restedBy(rests) });
}

const SET_OUT = 'Party set out from ';

/**
 * A trip is over: its line in the session log tells where it led. A line that the game master has written
 * anew keeps its text.
 */
function retell(
  campaign: Campaign,
  write: Writer,
  { log_id, trip_id, location_id: toId }: Stop,
  { place, location_id, minutes }: { place: string; location_id: string | null; minutes: number },
): void {
  const line = log_id && write.get('log_entry', log_id);
  if (!line) return;
  // Places and trips can be renamed on the way, and their times changed.
  const trip = trip_id ? write.get('travel_trip', trip_id) : null;
  const names = [toId && campaign.nameOf(toId), trip?.name.replace(/^To /, ''), 'a new spot'];
  const told = line.text.replace(/ \([^()]*\)$/, '');
  const ending = names.map((name) => ` for ${name}`).find((ending) => told.endsWith(ending));
  const isOwn = ending && told.startsWith(SET_OUT);
  const from = isOwn && told.slice(SET_OUT.length, -ending.length);
  write.update('log_entry', line.id, {
    entity_id: location_id,
    text: from ? `Party travelled from ${from} to ${place}${inSpan(minutes)}` : undefined,
  });
}
