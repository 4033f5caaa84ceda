import type { HandlersFor } from '@main/shell/handlers';
import type { storeRequests } from '@shared/store/requests';

export const storeHandlers: HandlersFor<typeof storeRequests> = {
  'campaign:info': (_, { core }) => core.campaign?.info() ?? null,
  'campaign:update': (patch, { campaign }) => campaign.updateCampaign(patch),
  'guide:finish': (_, { campaign }) => campaign.finishGuide(),
};
