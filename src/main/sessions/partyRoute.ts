import type { Campaign } from '@main/campaign';
import { toMapView } from '@main/places/maps';
import { IS_PARTY, NEWEST_FIRST } from '@main/places/travel/moves';
import type { TableRows } from '@main/store/tables';
import { countdownText } from '@shared/calendar/clock';
import { centroid, type Point } from '@shared/places/polygon';
import type { PartyNow } from '@shared/places/travel/travel';
import type { WhereView } from '@shared/sessions/live';

type Card = TableRows['entity'];

/** The party's last stop at another place, on the map where it moved last. */
export function lastStopElsewhere(
  campaign: Campaign,
  placeId: string | null,
): TableRows['party_position'] | undefined {
  const [stop] = campaign.rows(
    'party_position',
    `${IS_PARTY} AND (arrived OR at_min <= ?) AND location_id IS NOT ? AND map_id = ?
     ${NEWEST_FIRST} LIMIT 1`,
    campaign.clockMin(),
    placeId,
    campaign.partyMapId(),
  );
  return stop;
}

export function cameFrom(campaign: Campaign, placeId: string | null): WhereView['cameFrom'] {
  const stop = lastStopElsewhere(campaign, placeId);
  if (!stop) return null;
  const { location_id: from, at_min: atMin } = stop;
  return { name: from ? campaign.nameOf(from) : 'the road', atMin };
}

/** Where a trip under way leads, else where the game master said they are heading. */
export function headingTo(campaign: Campaign, party: PartyNow | null): WhereView['headingTo'] {
  const { road } = party ?? {};
  if (road?.toLocationId) {
    const left = Math.max(0, road.arriveMin - campaign.clockMin());
    const travel = `${countdownText(left)} to go`;
    return road.toName ? { locationId: road.toLocationId, name: road.toName, travel } : null;
  }
  const heading = plannedPlace(campaign);
  if (!heading || heading.id === party?.locationId) return null;
  const at = party && placeOn(campaign, party.mapId, heading.id);
  const minutes = at ? campaign.travelEstimate(party.mapId, at).minutes : null;
  const travel = minutes ? `about ${countdownText(minutes)}` : null;
  return { locationId: heading.id, name: heading.name, travel };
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
  const to = heading && placeOn(campaign, mapId, heading.locationId);
  const ahead = way.ahead.length === 0 && to ? [[x, y] as const, to] : way.ahead;
  const ends = [
    { name: way.from, at: way.behind[0] },
    { name: heading?.name, at: ahead.at(-1) },
  ];
  const places = ends.flatMap(({ name, at }) => (name && at ? [{ name, at }] : []));
  const map = { id, name, url, width, height };
  return { map, party: [x, y], behind: way.behind, ahead, places };
}
