import type { HandlersFor } from '@main/shell/handlers';
import type { rulebooksRequests } from '@shared/rulebooks/requests';
import { SRD_SOURCE } from '@shared/rulebooks/srd';
import { bookHandlers } from './books/handlers';
import { bookReadHandlers } from './entries/handlers';
import { handbookHandlers } from './handbook/handlers';
import { importHandlers } from './import/handlers';
import { scanHandlers } from './scans/handlers';
import {
  allSrdItems,
  allSrdMonsters,
  monsterView,
  searchSrd,
  srdAttacks,
  srdCopy,
  srdRules,
} from './srdView';

export const rulebooksHandlers: HandlersFor<typeof rulebooksRequests> = {
  ...bookHandlers,
  ...bookReadHandlers,
  ...importHandlers,
  ...handbookHandlers,
  ...scanHandlers,

  'srd:search': (filters) => searchSrd(filters),
  'srd:monster': ({ key }) => monsterView(key),
  'srd:monsters': () => allSrdMonsters(),
  'srd:items': () => allSrdItems(),
  'srd:attacks': () => srdAttacks(),
  'rules:srd': () => srdRules(),
  'srd:addCopy': ({ key, boardId, position }, asked) => {
    const copy = srdCopy(key);
    const { campaign } = asked;
    const { name } = copy.attributes.source;
    return campaign.createEntity({
      ...copy,
      boardId,
      position: position ?? campaign.freeGlobalSpot(),
      label: `Added ${copy.name} from ${name === SRD_SOURCE ? 'the rules' : name}`,
    });
  },
};
