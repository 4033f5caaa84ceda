import { encounterOperations } from './encounters';

/** What this subsystem can do to the open campaign; `Campaign` gathers it. */
export const combatOperations = { ...encounterOperations };
export type CombatOperations = typeof combatOperations;
