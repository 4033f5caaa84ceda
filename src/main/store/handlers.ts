import type { HandlersFor } from '@main/shell/handlers';
import type { storeRequests } from '@shared/store/requests';
import { storageHandlers } from './storageHandlers';

export const storeHandlers: HandlersFor<typeof storeRequests> = {
  'campaign:info': (_, { core }) => core.campaign?.info() ?? null,
  'campaign:update': (patch, { campaign, core }) => {
    campaign.updateCampaign(patch);
    const { folder } = campaign;
    if (patch.name) core.profile.renamed(folder, { folder, name: patch.name });
  },
  'guide:finish': (_, { campaign }) => campaign.finishGuide(),
  'find:index': (_, { campaign }) => campaign.findIndex(),

  'history:undo': (_, { campaign }) => campaign.log.undo(),
  'history:redo': (_, { campaign }) => campaign.log.redo(),
  'history:undoTo': ({ commandId, newestId }, { campaign }) =>
    campaign.log.undoTo(commandId, newestId),
  'history:bringBack': ({ stepId }, { campaign }) => campaign.bringBack(stepId),
  'history:view': (_, { campaign }) => campaign.history(),
  'history:forget': async ({ items, noteDocs }, { campaign }) => {
    const notes = noteDocs.filter((id) => campaign.row('note_doc', id)?.status === 'defunct');
    for (const id of notes) await campaign.trashNote(id);
    return campaign.forgetRemoved(items) + notes.length;
  },

  'blank:discard': ({ id }, { campaign }) => campaign.discardIfBlank(id),
  'blank:restore': ({ id }, { campaign }) => campaign.restoreDiscarded(id),

  ...storageHandlers,
};
