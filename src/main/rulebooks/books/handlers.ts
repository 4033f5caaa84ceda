import type { HandlersFor } from '@main/shell/handlers';
import type { bookRequests } from '@shared/rulebooks/bookRequests';
import { countInBooks } from '../srdView';

export const bookHandlers: HandlersFor<typeof bookRequests> = {
  'homebrew:packs': (_, { campaign }) =>
    campaign.homebrewPacks().map(({ spells, rules, cards, prefer: _, ...pack }) => ({
      ...pack,
      spells: spells.length,
      rules: rules.length,
      cards: cards.length,
      monsters: pack.monsters ?? 0,
      items: pack.items ?? 0,
    })),
  'homebrew:found': (search) => countInBooks(search),
  'homebrew:rename': ({ id, name }, { campaign }) => campaign.renameHomebrew(id, name),
  'homebrew:setStatus': ({ id, status }, { campaign }) => campaign.setHomebrewStatus(id, status),
  'homebrew:updateEntry': (patch, { campaign }) => campaign.updateHomebrewEntry(patch),
};
