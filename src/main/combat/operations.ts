import { encounterOperations } from './encounters';
import { fightOperations } from './fights';

/** What this subsystem can do to the open campaign; `Campaign` gathers it. */
export const combatOperations = { ...encounterOperations, ...fightOperations };
export type CombatOperations = typeof combatOperations;
