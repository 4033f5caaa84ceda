import type { Campaign } from '@main/campaign';
import type { Writer } from '@main/store/writer';

export const fightOperations = {
  /** Within the step that makes a player character: they join every fight that is running. */
  joinFights(this: Campaign, _write: Writer, _entityId: string): void {
    // Corvane can't run fights yet, so there is none to join.
  },
};
