import { type RequestTable, request } from '@shared/shell/contract';

export const storeRequests = {
  'campaign:info': request().answers<{ globalBoardId: string } | null>(),
} satisfies RequestTable;
