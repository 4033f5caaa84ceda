import type { Campaign } from '@main/campaign';
import type { Writer } from '@main/store/writer';

export const arrivalOperations = {
  /** Where the party is, and since when: nowhere while on the road; undefined before its first move. */
  partyStop(this: Campaign): { locationId: string | null; atMin: number } | undefined {
    const isParty = "entity_id IS NULL AND status = 'active' ORDER BY created_at DESC, at_min DESC";
    const [stop] = this.rows('party_position', `${isParty} LIMIT 1`);
    if (!stop) return undefined;
    const { location_id: locationId, at_min: atMin, minutes, arrived } = stop;
    const isOnTheRoad = !arrived && this.clockMin() < atMin;
    return isOnTheRoad ? { locationId: null, atMin: atMin - minutes } : { locationId, atMin };
  },

  /** The clock was set within this step: the party's trips that end by then have arrived. */
  markArrivals(this: Campaign, write: Writer, clockMin: number): void {
    const onTheRoad = "entity_id IS NULL AND status = 'active' AND arrived = 0 AND at_min <= ?";
    for (const { id } of this.rows('party_position', onTheRoad, clockMin)) {
      write.update('party_position', id, { arrived: true });
    }
  },
};
