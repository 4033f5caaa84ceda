import type { RequestTable } from '@shared/shell/contract';

export const boardRequests = {} satisfies RequestTable;
