import type { RequestTable } from '@shared/shell/contract';

export const deskRequests = {} satisfies RequestTable;
