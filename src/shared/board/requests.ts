import type { RequestTable } from '@shared/shell/contract';
import { boardItemRequests } from './boardRequests';
import { cardRequests } from './cardRequests';
import { linkRequests } from './linkRequests';
import { timelineRequests } from './timeline/requests';

export const boardRequests = {
  ...boardItemRequests,
  ...cardRequests,
  ...linkRequests,
  ...timelineRequests,
} satisfies RequestTable;
