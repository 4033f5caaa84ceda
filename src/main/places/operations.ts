import { arrivalOperations } from './arrivals';
import { mapScreenOperations } from './mapScreen';
import { mapOperations } from './maps';
import { regionOperations } from './regions';
import { regionTableOperations } from './regionTables';

/** What this subsystem can do to the open campaign; `Campaign` gathers it. */
export const placesOperations = {
  ...arrivalOperations,
  ...mapOperations,
  ...regionOperations,
  ...regionTableOperations,
  ...mapScreenOperations,
};
export type PlacesOperations = typeof placesOperations;
