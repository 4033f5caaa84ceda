import type { RequestTable } from '@shared/shell/contract';

export const placesRequests = {} satisfies RequestTable;
