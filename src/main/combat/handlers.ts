import type { HandlersFor } from '@main/shell/handlers';
import type { combatRequests } from '@shared/combat/requests';

export const combatHandlers: HandlersFor<typeof combatRequests> = {
  'encounters:view': (_, { campaign }) => campaign.encountersView(),
  'encounter:create': ({ name, locationId }, { campaign }) =>
    campaign.createEncounter(name, locationId),
  'encounter:toPrep': ({ id, prepId }, { campaign }) => campaign.encounterToPrep(id, prepId),
};
