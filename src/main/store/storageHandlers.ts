import { mkdir } from 'node:fs/promises';
import { basename } from 'node:path';
import { errorLogFolder } from '@main/shell/errorLog';
import type { HandlersFor } from '@main/shell/handlers';
import { openCampaignIn } from '@main/shell/platform/campaigns';
import { openOrFail, orFail } from '@main/shell/platform/openPath';
import type { storageRequests } from '@shared/store/storageRequests';
import { trashStored } from './storageTrash';

export const storageHandlers: HandlersFor<typeof storageRequests> = {
  'campaign:save': (_, { campaign }) => campaign.save(),
  'campaign:saveCopy': async (_, { campaign, platform }) => {
    const parent = await platform.chooseFolder(COPY_HERE);
    return parent && campaign.copyBeside(parent);
  },
  'campaign:zip': async (_, { campaign }) => basename(await campaign.zip()),
  'campaign:backUp': async (_, { campaign }) => {
    await campaign.backup();
    return campaign.backups().backups[0]!;
  },
  'campaign:openBackup': ({ name }, { campaign, core }) =>
    openCampaignIn(core, campaign.storedThing('backups', name)),

  'storage:files': (_, { campaign }) => campaign.storedFiles(),
  'storage:backups': (_, { campaign }) => campaign.backups(),
  'storage:exports': (_, { campaign }) => campaign.exportedFiles(),
  'storage:sizes': (_, { campaign }) => campaign.sizes(),
  'storage:open': ({ place, path }, { campaign }) => openOrFail(campaign.storedThing(place, path)),
  'storage:showInFolder': ({ place, path }, { campaign, platform }) =>
    orFail(platform.showItemInFolder(campaign.storedThing(place, path))),
  'storage:trash': ({ place, paths }, { campaign }) => trashStored(campaign, place, paths),
  'storage:openLogs': async () => {
    const logs = errorLogFolder()!;
    await mkdir(logs, { recursive: true }); // so far nothing may have failed
    await openOrFail(logs);
  },
};

const COPY_HERE = { title: 'Choose where to keep the copy', buttonLabel: 'Save the copy here' };
