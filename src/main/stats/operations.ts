import { appliedOperations } from './applied';
import { partyOperations } from './party';

/** What this subsystem can do to the open campaign; `Campaign` gathers it. */
export const statsOperations = { ...appliedOperations, ...partyOperations };
export type StatsOperations = typeof statsOperations;
