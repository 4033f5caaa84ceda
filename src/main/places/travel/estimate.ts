import type { Campaign } from '@main/campaign';
import type { Point } from '@shared/places/polygon';
import { pathKm } from '@shared/places/travel/road';
import type { TravelEstimate } from '@shared/places/travel/travel';
import { placeUnder } from './moves';
import { scaleOf } from './party';

/** Travel times are told in steps of ten minutes. */
export function minutesFor(km: number, kmh: number): number {
  return Math.max(10, Math.round(((km / kmh) * 60) / 10) * 10);
}

export const estimateOperations = {
  /** How far a point is in a straight line, and how long that takes at the map's pace. */
  travelEstimate(this: Campaign, mapId: string, to: Point, groupId?: string): TravelEstimate {
    const map = this.mapRow(mapId);
    const place = placeUnder(this, mapId, to);
    const target = { toName: place?.name ?? null, toLocationId: place?.locationId ?? null };
    const from = groupId ? groupStart(this, groupId, to) : this.partyAt(mapId, this.clockMin());
    if (!from) return { minutes: 0, km: null, fromName: null, ...target };

    const km = pathKm([[from.x, from.y], to], scaleOf(map));
    const hasPace = km !== null && map.travel_kmh > 0;
    return {
      minutes: hasPace ? minutesFor(km, map.travel_kmh) : null,
      km: hasPace ? km : null,
      fromName: from.locationName,
      ...target,
    };
  },
};

function groupStart(
  campaign: Campaign,
  groupId: string,
  to: Point,
): { x: number; y: number; locationName: string | null } {
  const at = campaign.groupAt(groupId);
  if (!at) return { x: to[0], y: to[1], locationName: null };
  return { x: at.x, y: at.y, locationName: at.location_id && campaign.nameOf(at.location_id) };
}
