import type { RequestTable } from '@shared/shell/contract';

export const sessionsRequests = {} satisfies RequestTable;
