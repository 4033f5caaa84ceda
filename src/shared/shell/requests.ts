import type { RequestTable } from '@shared/shell/contract';

export const shellRequests = {} satisfies RequestTable;
