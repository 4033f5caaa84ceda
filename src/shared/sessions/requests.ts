import type { RequestTable } from '@shared/shell/contract';
import { logRequests } from './logRequests';
import { prepRequests } from './prepRequests';
import { wordLinkRequests } from './wordLinks';

export const sessionsRequests = {
  ...logRequests,
  ...prepRequests,
  ...wordLinkRequests,
} satisfies RequestTable;
