import type { Campaign } from '@main/campaign';
import type { placeRequests, WindowWhereabouts } from '@shared/shell/placeRequests';
import type { HandlersFor } from './handlers';

/** Forgotten when the campaign is closed: it then opens on its desk. */
const whereabouts = new WeakMap<Campaign, WindowWhereabouts>();

export const placeHandlers: HandlersFor<typeof placeRequests> = {
  'window:isAt': (place, { campaign }) => void whereabouts.set(campaign, place),
  'window:wasAt': (_, { campaign }) => whereabouts.get(campaign) ?? null,
};
