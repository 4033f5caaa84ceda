/** What this subsystem can do to the open campaign; `Campaign` gathers it. */
export const boardOperations = {};
export type BoardOperations = typeof boardOperations;
