/** What this subsystem can do to the open campaign; `Campaign` gathers it. */
export const storeOperations = {};
export type StoreOperations = typeof storeOperations;
