import { findPath, listFolder, makeFolder } from '@main/basics/folders';
import { saveCopy, saveText } from '@main/basics/saveFile';
import { version } from '@main/basics/thisProgram';
import type { platformRequests } from '@shared/shell/platformRequests';
import { ASSET_URL_PREFIX } from '@shared/store/assets';
import type { HandlersFor } from './handlers';
import {
  closeCampaign,
  createCampaign,
  openCampaignIn,
  renameCampaign,
  showCampaignFolder,
  trashCampaign,
} from './platform/campaigns';

export const platformHandlers: HandlersFor<typeof platformRequests> = {
  'app:about': (_, { core }) => ({
    version,
    campaignFolder: core.campaign?.folder ?? null,
    dataFolder: core.userData,
    // Corvane runs where its files lie; nothing is spread over the computer that it could remove.
    installed: false,
  }),

  'app:restartToUpdate': (_, { core }) => core.restart(),

  'profile:recent': (_, { core }) => core.profile.recent(),
  'campaign:create': async ({ name, parent }, { core, platform }) => {
    const folder = parent ?? (await platform.chooseFolder(KEEP_HERE));
    return folder ? createCampaign(core, folder, name) : null;
  },
  'campaign:openDialog': async (_, { core, platform }) => {
    const folder = await platform.chooseFolder(OPEN_THIS);
    return folder ? openCampaignIn(core, folder) : null;
  },
  'campaign:openRecent': ({ folder }, { core }) => openCampaignIn(core, folder),
  'campaign:close': (_, { core }) => closeCampaign(core),
  'campaign:rename': ({ folder, name }, { core }) => renameCampaign(core, folder, name),
  'campaign:trash': ({ folder }, { core }) => trashCampaign(core, folder),
  'campaign:openFolder': ({ sub }, { campaign }) => showCampaignFolder(campaign, sub),

  'file:saveText': ({ name, content, ext }, { platform }) => saveText(platform, name, content, ext),
  'file:saveCopy': ({ asset, name }, { campaign, platform }) =>
    saveCopy(platform, campaign.assetFile(asset.slice(ASSET_URL_PREFIX.length)), name),

  'window:answer': ({ id, answer }, { core, windowId }) =>
    core.questions.answer(windowId, id, answer),
  'files:places': (_, { platform }) => platform.places(),
  'files:list': ({ folder }) => listFolder(folder),
  'files:find': ({ folder, typed }) => findPath(folder, typed),
  'files:newFolder': ({ folder, name }) => makeFolder(folder, name),
};

const KEEP_HERE = {
  title: 'Choose where to keep the campaign folder',
  buttonLabel: 'Create campaign here',
};
const OPEN_THIS = { title: 'Open a campaign folder', buttonLabel: 'Open campaign' };
