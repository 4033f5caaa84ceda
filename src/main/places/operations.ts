import { gather } from '@shared/basics/gather';
import { buildingOperations } from './buildings';
import { mapScreenOperations } from './mapScreen';
import { mapOperations } from './maps';
import { peopleOperations } from './people';
import { regionDetailOperations } from './regionDetail';
import { regionOperations } from './regions';
import { regionTableOperations } from './regionTables';
import { sceneContextOperations } from './sceneContext';
import { travelOperations } from './travel/operations';

/** What this subsystem can do to the open campaign; `Campaign` gathers it. */
export const placesOperations = gather(
  mapOperations,
  regionOperations,
  peopleOperations,
  regionDetailOperations,
  regionTableOperations,
  buildingOperations,
  mapScreenOperations,
  sceneContextOperations,
  travelOperations,
);
