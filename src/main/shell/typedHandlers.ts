import type { typedRequests } from '@shared/shell/typedRequests';
import type { HandlersFor } from './handlers';

export const typedHandlers: HandlersFor<typeof typedRequests> = {
  'typed:keep': ({ place, text }, { campaign, core, windowId }) =>
    core.typed.keep(windowId, campaign.ownId(), place, text),
  'typed:lost': (_, { campaign, core }) => core.typed.lost(campaign.ownId()),
  'typed:take': ({ id }, { core, windowId }) => core.typed.take(id, windowId),
  'typed:forget': ({ id }, { core }) => core.typed.forget(id),
};
