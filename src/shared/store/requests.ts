import type { RequestTable } from '@shared/shell/contract';

export const storeRequests = {} satisfies RequestTable;
