import type { RequestTable } from '@shared/shell/contract';

export const combatRequests = {} satisfies RequestTable;
