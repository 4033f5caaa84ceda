import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';
import type { Writer } from '@main/store/writer';
import { counted } from '@shared/basics/counted';
import { addToGroup } from '@shared/basics/groupBy';
import type { Position } from '@shared/basics/schemas';
import type { Point } from '@shared/places/polygon';
import { pathKm, restedBy } from '@shared/places/travel/road';
import type { LegView, TripView } from '@shared/places/travel/travel';
import { minutesFor } from './estimate';
import { IS_PARTY, type Move, OLDEST_FIRST, placeUnder } from './moves';
import { scaleOf } from './party';

type Trip = TableRows['travel_trip'];

export const tripOperations = {
  /** Every trip on a map, the oldest first, those in History too. */
  travelTrips(this: Campaign, mapId: string): TripView[] {
    const tracks = tracksOn(this, mapId);
    const legs = new Map<string, { move: Move; before: Position | null }[]>();
    for (const track of tracks.values()) {
      let before: Position | null = null;
      for (const move of track) {
        if (move.trip_id) addToGroup(legs, move.trip_id, { move, before });
        if (move.status === 'active') before = move;
      }
    }
    const scale = scaleOf(this.mapRow(mapId));
    return this.rows('travel_trip', 'map_id = ? ORDER BY created_at', mapId).map((trip) => {
      const all = legs.get(trip.id) ?? [];
      const active = all.filter(({ move }) => move.status === 'active');
      // A cancelled trip that was brought back after the party went elsewhere still tells its way.
      const shown = trip.status === 'active' && active.length > 0 ? active : all;
      return toTripView(this, trip, shown, scale);
    });
  },

  /** The newest trip of the party on a map. */
  lastPartyTrip(this: Campaign, mapId: string): string | null {
    const isShown = "map_id = ? AND group_id IS NULL AND status = 'active'";
    const newest = `${isShown} ORDER BY created_at DESC LIMIT 1`;
    return this.rows('travel_trip', newest, mapId)[0]?.id ?? null;
  },

  renameTrip(this: Campaign, id: string, name: string): void {
    const trip = tripRow(this, id);
    this.log.run(`Renamed the trip ${trip.name} to ${name}`, (write) => {
      write.update('travel_trip', id, { name });
    });
  },

  /**
   * Moves a stop of a trip. The way to it and the way on from there are timed anew, at the speed they were
   * travelled; each keeps the minute it set out, and drawn points stay.
   */
  moveTripPoint(this: Campaign, id: string, index: number, [x, y]: Point): void {
    const trip = tripRow(this, id);
    if (trip.status !== 'active') throw new Error('That trip is gone');
    const table = trip.group_id ? 'travel_leg' : 'party_position';
    const track = trackOf(this, trip);
    const leg = track.filter(({ trip_id }) => trip_id === id)[index];
    if (!leg) throw new Error('That stop is gone');
    const at = track.indexOf(leg);
    const before = track[at - 1];
    const next = track[at + 1];

    this.log.run(`Moved a stop of ${trip.name}`, (write) => {
      const location_id = placeUnder(this, trip.map_id, [x, y])?.locationId ?? null;
      const time = before && timed(this, leg, wayOf(before, leg), wayOf(before, { ...leg, x, y }));
      write.update(table, leg.id, { x, y, location_id, ...time });
      if (!next) return;
      write.update(table, next.id, timed(this, next, wayOf(leg, next), wayOf({ x, y }, next)));
    });
  },

  /**
   * Trips go to History, or come back. That moves nobody but the party on its way: a trip under way is
   * cancelled, and taken up again unless they went elsewhere meanwhile.
   */
  removeTrips(this: Campaign, ids: string[], removed: boolean): void {
    const trips = ids.map((id) => this.row('travel_trip', id));
    if (trips.includes(null)) throw new Error('A trip is gone');
    const what = ids.length === 1 ? `the trip ${trips[0]!.name}` : counted(ids.length, 'trip');
    const label = removed ? `Moved ${what} to History` : `Brought back ${what}`;
    this.log.run(label, (write) => {
      for (const id of ids) {
        write.update('travel_trip', id, { status: removed ? 'defunct' : 'active' });
        if (removed) cancel(this, write, id);
        else takeUp(this, write, id);
      }
    });
  },
};

function tripRow(campaign: Campaign, id: string): Trip {
  const trip = campaign.row('travel_trip', id);
  if (!trip) throw new Error('That trip is gone');
  return trip;
}

/** All moves on a map in their order, by group; the party's under null. */
function tracksOn(campaign: Campaign, mapId: string): Map<string | null, Move[]> {
  const tracks = new Map<string | null, Move[]>();
  const onMap = `map_id = ? ${OLDEST_FIRST}`;
  tracks.set(null, campaign.rows('party_position', `entity_id IS NULL AND ${onMap}`, mapId));
  for (const leg of campaign.rows('travel_leg', onMap, mapId))
    addToGroup(tracks, leg.group_id, leg);
  return tracks;
}

/** The moves that count, of the token that made a trip. */
const trackOf = (campaign: Campaign, { group_id, map_id }: Trip): Move[] =>
  group_id
    ? campaign.rows('travel_leg', `group_id = ? AND status = 'active' ${OLDEST_FIRST}`, group_id)
    : campaign.rows('party_position', `${IS_PARTY} AND map_id = ? ${OLDEST_FIRST}`, map_id);

/** From where it began along the points that were drawn for it. */
const wayOf = (from: Position, move: Move): Point[] => {
  const drawn = 'path' in move ? (move.path ?? []) : [];
  return [[from.x, from.y], ...drawn, [move.x, move.y]];
};

/** How long a move takes along another way: whoever rode still rides. What took no time still takes none. */
function timed(
  campaign: Campaign,
  move: Move,
  was: readonly Point[],
  way: readonly Point[],
): { minutes: number; at_min: number; arrived?: true } {
  const map = campaign.mapRow(move.map_id);
  const [kmBefore, km] = [was, way].map((points) => pathKm(points, scaleOf(map)));
  const rested = restedBy(('rests' in move && move.rests) || []);
  const onFoot = move.minutes - rested;
  const kmh = kmBefore && onFoot > 0 ? (kmBefore / onFoot) * 60 : map.travel_kmh;
  const isTimed = typeof km === 'number' && move.minutes > 0 && kmh > 0;
  const minutes = isTimed ? minutesFor(km, kmh) + rested : move.minutes;
  const at_min = move.at_min - move.minutes + minutes;
  const hasArrived = 'arrived' in move && !move.arrived && at_min <= campaign.clockMin();
  return { minutes, at_min, ...(hasArrived && { arrived: true }) };
}

function cancel(campaign: Campaign, write: Writer, tripId: string): void {
  const isUnderWay = `${IS_PARTY} AND trip_id = ? AND arrived = 0`;
  for (const stop of campaign.rows('party_position', isUnderWay, tripId))
    setStop(write, stop, 'defunct');
}

function takeUp(campaign: Campaign, write: Writer, tripId: string): void {
  const isCancelled = `entity_id IS NULL AND status = 'defunct' AND trip_id = ?
    AND created_at > (SELECT coalesce(max(created_at), '') FROM party_position WHERE ${IS_PARTY})`;
  for (const stop of campaign.rows('party_position', isCancelled, tripId))
    setStop(write, stop, 'active');
}

function setStop(
  write: Writer,
  { id, log_id }: TableRows['party_position'],
  status: 'active' | 'defunct',
): void {
  write.update('party_position', id, { status });
  if (log_id && write.get('log_entry', log_id)) write.update('log_entry', log_id, { status });
}

function toTripView(
  campaign: Campaign,
  trip: Trip,
  shown: { move: Move; before: Position | null }[],
  scale: ReturnType<typeof scaleOf>,
): TripView {
  const legs = shown.map(({ move, before }): LegView => {
    const { at_min: arriveMin, x, y, location_id } = move;
    const departMin = arriveMin - move.minutes;
    const minutes = move.minutes - restedBy(('rests' in move && move.rests) || []);
    // Measured now: the map may have been given another scale since.
    const km = before && pathKm(wayOf(before, move), scale);
    const toName = location_id && campaign.nameOf(location_id);
    return {
      departMin,
      arriveMin,
      minutes,
      km,
      toName,
      x,
      y,
      path: 'path' in move ? move.path : null,
    };
  });
  const from = shown[0]?.before;
  const known = legs.flatMap(({ km }) => (km === null ? [] : [km]));
  return {
    id: trip.id,
    groupId: trip.group_id,
    name: trip.name,
    removed: trip.status === 'defunct',
    legs,
    from: from ? [from.x, from.y] : null,
    minutes: legs.reduce((sum, leg) => sum + leg.minutes, 0),
    km: known.length > 0 ? Math.round(known.reduce((a, b) => a + b) * 1000) / 1000 : null,
    startMin: legs[0]?.departMin ?? null,
  };
}
