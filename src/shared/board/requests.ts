import type { RequestTable } from '@shared/shell/contract';
import { boardItemRequests } from './boardRequests';
import { cardRequests } from './cardRequests';
import { linkRequests } from './linkRequests';

export const boardRequests = {
  ...boardItemRequests,
  ...cardRequests,
  ...linkRequests,
} satisfies RequestTable;
