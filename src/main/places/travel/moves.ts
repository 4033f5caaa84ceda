import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';
import type { Point, Polygon } from '@shared/places/polygon';
import { finder } from '@shared/places/regionAt';

const PLACES_UNDER_POINTS = Symbol('places under points of');

/** A move of the party, or of another group. */
export type Move = TableRows['party_position'] | TableRows['travel_leg'];

export const IS_PARTY = "entity_id IS NULL AND status = 'active'";
/** The newest move first. When it was made counts, not what the campaign's clock said. */
export const NEWEST_FIRST = 'ORDER BY created_at DESC, at_min DESC';
export const OLDEST_FIRST = 'ORDER BY created_at, at_min';

/** When a row is written: always later than the last one, whatever the computer's clock says. */
export function stampFor(
  { db }: Campaign,
  table: 'party_position' | 'travel_group' | 'travel_leg' | 'travel_trip',
): string {
  const last = db.prepare<[], string | null>(`SELECT max(created_at) FROM ${table}`).pluck().get();
  const after = (last && Date.parse(last) + 1) || 0;
  return new Date(Math.max(Date.now(), after)).toISOString();
}

export interface PlaceUnder {
  id: string;
  locationId: string;
  name: string;
  polygon: Polygon;
}

/** The region of a map under a point. */
export function placeUnder(campaign: Campaign, mapId: string, point: Point): PlaceUnder | null {
  const { places, find } = campaign.whileUnchanged([PLACES_UNDER_POINTS, mapId], () => {
    const { width, height } = campaign.mapRow(mapId);
    const places = campaign.mapPlaces(mapId);
    return { places, find: finder(places, width && height ? [width, height] : null) };
  });
  return places[find(point)] ?? null;
}

/** What to call the place where somebody stands; null for none, and for one in History. */
export function placeName(campaign: Campaign, locationId: string | null): string | null {
  const place = locationId ? campaign.row('entity', locationId) : null;
  return place && place.status !== 'defunct' ? place.name : null;
}
