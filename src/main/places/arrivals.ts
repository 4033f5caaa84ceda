import type { Campaign } from '@main/campaign';
import type { Writer } from '@main/store/writer';

export const arrivalOperations = {
  /** The clock was set within this step: the party's trips that end by then have arrived. */
  markArrivals(this: Campaign, write: Writer, clockMin: number): void {
    const onTheRoad = "entity_id IS NULL AND status = 'active' AND arrived = 0 AND at_min <= ?";
    for (const { id } of this.rows('party_position', onTheRoad, clockMin)) {
      write.update('party_position', id, { arrived: true });
    }
  },
};
