import type { RequestTable } from '@shared/shell/contract';

export const calendarRequests = {} satisfies RequestTable;
