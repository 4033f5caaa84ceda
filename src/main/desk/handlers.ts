import type { HandlersFor } from '@main/shell/handlers';
import type { deskRequests } from '@shared/desk/requests';

import { partyPlace } from './partyPlace';

export const deskHandlers: HandlersFor<typeof deskRequests> = {
  'desk:view': (_, { campaign }) => campaign.deskView(),
  'desk:partyPlace': (_, { campaign }) => partyPlace(campaign),
};
