import type { RequestTable } from '@shared/shell/contract';
import { boardItemRequests } from './boardItemRequests';
import { linkRequests } from './linkRequests';

export const boardRequests = {
  ...boardItemRequests,
  ...linkRequests,
} satisfies RequestTable;
