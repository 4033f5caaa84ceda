import { assetFileOperations } from './assetFiles';
import { blankThingOperations } from './blankThings';
import { campaignInfoOperations } from './campaignInfo';
import { historyOperations } from './history';
import { settingOperations } from './settings';

/** What this subsystem can do to the open campaign; `Campaign` gathers it. */
export const storeOperations = {
  ...settingOperations,
  ...campaignInfoOperations,
  ...historyOperations,
  ...blankThingOperations,
  ...assetFileOperations,
};
export type StoreOperations = typeof storeOperations;
