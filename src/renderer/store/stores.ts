import { create, type StoreApi, type UseBoundStore } from 'zustand';
import { onCampaignReset } from './campaignReset';

/*
 * Outside this folder every store is made with one of these: whoever makes one decides whether it goes with
 * its campaign. Lint refuses the library's own `create`.
 */

/**
 * What a window keeps of a campaign: half-done work, what is open or picked. It outlives dialogs and
 * screens, and the next campaign begins anew.
 *
 *   const useMade = campaignStore<{ made: MadeUp | null }>(() => ({ made: null }));
 */
export function campaignStore<State>(start: () => State): UseBoundStore<StoreApi<State>> {
  const store = create(start);
  onCampaignReset(() => store.setState(start(), true));
  return store;
}

/** What a window keeps whichever campaign is open: how lists are sorted, what is folded away. */
export const windowStore = create;
