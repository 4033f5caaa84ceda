import type { typedRequests } from '@shared/shell/typedRequests';
import type { HandlersFor } from './handlers';

export const typedHandlers: HandlersFor<typeof typedRequests> = {
  'typed:keep': ({ place, text }, { core, windowId: window }) => {
    const campaign = core.campaign?.ownId();
    return text === null || !campaign
      ? core.typed.letGo(window, place)
      : core.typed.keep({ window, place, campaign, text });
  },
  'typed:lost': (_, { campaign, core }) => core.typed.lost(campaign.ownId()),
  'typed:take': ({ id }, { core, windowId }) => core.typed.take(id, windowId),
  'typed:forget': ({ id }, { core }) => core.typed.forget(id),
};
