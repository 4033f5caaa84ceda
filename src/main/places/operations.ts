import { arrivalOperations } from './arrivals';

/** What this subsystem can do to the open campaign; `Campaign` gathers it. */
export const placesOperations = { ...arrivalOperations };
export type PlacesOperations = typeof placesOperations;
