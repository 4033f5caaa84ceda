/** What this subsystem can do to the open campaign; `Campaign` gathers it. */
export const combatOperations = {};
export type CombatOperations = typeof combatOperations;
