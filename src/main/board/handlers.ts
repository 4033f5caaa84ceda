import type { HandlersFor } from '@main/shell/handlers';
import type { boardRequests } from '@shared/board/requests';
import { boardItemHandlers } from './boardHandlers';
import { cardHandlers } from './cardHandlers';
import { linkHandlers } from './linkHandlers';
import { timelineHandlers } from './timeline/handlers';

export const boardHandlers: HandlersFor<typeof boardRequests> = {
  ...boardItemHandlers,
  ...cardHandlers,
  ...linkHandlers,
  ...timelineHandlers,
};
