import type { Campaign } from '@main/campaign';
import { toMapView } from '@main/places/maps';
import { IS_PARTY, NEWEST_FIRST, OLDEST_FIRST } from '@main/places/travel/moves';
import type { TableRows } from '@main/store/tables';
import { countdownText } from '@shared/calendar/clock';
import { centroid, type Point } from '@shared/places/polygon';
import type { PartyNow } from '@shared/places/travel/travel';
import type { WhereView } from '@shared/sessions/live';

type Card = TableRows['entity'];

/** Where the party was before, on the map where it moved last, and when it left. */
export function cameFrom(campaign: Campaign, party: PartyNow | null): WhereView['cameFrom'] {
  if (!party) return null;
  // On the road they are in no place, whatever region they walk through.
  const placeId = party.road ? null : party.locationId;
  const onMap = `${IS_PARTY} AND map_id = ?`;
  const [stop] = campaign.rows(
    'party_position',
    `${onMap} AND (arrived OR at_min <= ?) AND location_id IS NOT ? ${NEWEST_FIRST} LIMIT 1`,
    party.mapId,
    campaign.clockMin(),
    placeId,
  );
  if (!stop) return null;
  const isNext = `${onMap} AND created_at > ? ${OLDEST_FIRST} LIMIT 1`;
  const [next] = campaign.rows('party_position', isNext, party.mapId, stop.created_at);
  const leftMin = next ? next.at_min - next.minutes : stop.at_min;
  const { location_id: from } = stop;
  return {
    name: from ? campaign.nameOf(from) : 'the road',
    locationId: from,
    leftMin: leftMin <= campaign.clockMin() ? leftMin : null,
  };
}

/** Where a trip under way leads, else where they want to go, as the game master said. */
export function headingTo(campaign: Campaign, party: PartyNow | null): WhereView['headingTo'] {
  if (party?.road) {
    const { toLocationId: locationId, toName, arriveMin } = party.road;
    const travel = `${countdownText(Math.max(0, arriveMin - campaign.clockMin()))} to go`;
    return { locationId, name: toName ?? 'a spot on the map', travel, arriveMin };
  }
  const heading = plannedPlace(campaign);
  if (!heading || heading.id === party?.locationId) return null;
  const at = party && placeOn(campaign, party.mapId, heading.id);
  const minutes = at ? campaign.travelEstimate(party.mapId, at).minutes : null;
  const travel = minutes ? `about ${countdownText(minutes)}` : null;
  return { locationId: heading.id, name: heading.name, travel, arriveMin: null };
}

function plannedPlace(campaign: Campaign): Card | null {
  const id = campaign.setting('heading_location_id');
  const card = typeof id === 'string' ? campaign.row('entity', id) : null;
  const isShown = card?.type === 'LOCATION' && !['stashed', 'defunct'].includes(card.status);
  return isShown ? card : null;
}

/** The middle of a place on a map. */
function placeOn(campaign: Campaign, mapId: string, placeId: string): Point | null {
  const region = campaign.mapPlaces(mapId).find(({ locationId }) => locationId === placeId);
  return region ? centroid(region.polygon) : null;
}

/** The way that the party went last, and the way on. */
export function routeOf(
  campaign: Campaign,
  { mapId, x, y }: PartyNow,
  heading: WhereView['headingTo'],
): WhereView['route'] {
  const { id, name, url, width, height } = toMapView(campaign.mapRow(mapId));
  const way = campaign.partyWay();
  if (!width || !height || !way) return null;
  const to = heading?.locationId && placeOn(campaign, mapId, heading.locationId);
  const ahead = way.ahead.length === 0 && to ? [[x, y] as const, to] : way.ahead;
  const ends = [
    // Whoever goes back has one place before them.
    { name: way.from === heading?.name ? null : way.from, at: way.behind[0] },
    { name: heading?.name, at: ahead.at(-1) },
  ];
  const places = ends.flatMap(({ name, at }) => (name && at ? [{ name, at }] : []));
  const map = { id, name, url, width, height };
  return { map, party: [x, y], face: campaign.partyFace(), behind: way.behind, ahead, places };
}
