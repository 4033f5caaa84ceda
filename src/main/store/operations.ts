import { campaignInfoOperations } from './campaignInfo';
import { settingOperations } from './settings';

/** What this subsystem can do to the open campaign; `Campaign` gathers it. */
export const storeOperations = { ...settingOperations, ...campaignInfoOperations };
export type StoreOperations = typeof storeOperations;
