/** What this subsystem can do to the open campaign; `Campaign` gathers it. */
export const deskOperations = {};
export type DeskOperations = typeof deskOperations;
