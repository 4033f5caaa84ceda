import type { HandlersFor } from '@main/shell/handlers';
import type { deskRequests } from '@shared/desk/requests';

export const deskHandlers: HandlersFor<typeof deskRequests> = {
  'desk:view': (_, { campaign }) => campaign.deskView(),
};
