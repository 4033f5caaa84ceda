import type { HandlersFor } from '@main/shell/handlers';
import type { rulebooksRequests } from '@shared/rulebooks/requests';
import {
  allSrdItems,
  allSrdMonsters,
  monsterView,
  searchSrd,
  srdAttacks,
  srdCopy,
} from './srdView';

export const rulebooksHandlers: HandlersFor<typeof rulebooksRequests> = {
  'srd:search': (filters) => searchSrd(filters),
  'srd:monster': ({ key }) => monsterView(key),
  'srd:monsters': () => allSrdMonsters(),
  'srd:items': () => allSrdItems(),
  'srd:attacks': () => srdAttacks(),
  'srd:addCopy': ({ key, boardId, position }, asked) => {
    const copy = srdCopy(key);
    const { campaign } = asked;
    return campaign.createEntity({
      ...copy,
      boardId,
      position: position ?? campaign.freeGlobalSpot(),
      label: `Added ${copy.name} from the SRD 5.2`,
    });
  },
};
