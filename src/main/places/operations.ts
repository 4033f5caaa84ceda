/** What this subsystem can do to the open campaign; `Campaign` gathers it. */
export const placesOperations = {};
export type PlacesOperations = typeof placesOperations;
